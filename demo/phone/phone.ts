import { showCodesToOthers } from './nearbyCodes';
import { type Memory, PretendPhone, TAG_EVENT } from './PretendPhone';
import { openDrawer } from './screen/openDrawer';
import { PhoneScreen } from './screen/PhoneScreen';
import { takeLinksFromBrowser } from './takeLinksFromBrowser';

/*
 * The demonstration server puts this script at the top of the page for "?phone=android" and "?phone=ios" ("&version=10"
 * chooses the version of the system). The script first makes the browser pass for a phone's web view, so that the page
 * asks for the shell's bridge, "cordova.js". The server sends an empty bridge. Once that has loaded, the plugins are
 * connected, and the device-ready event follows when the page has loaded. What the phone stores survives a reload.
 *
 * The phone shows dialogs of its own, such as for scanning a code or touching the sensor. The handle at the right edge
 * opens its cards and settings. In the console:
 *   pretendPhone.calls                                              every call with its values
 *   pretendPhone.answers['mobilePlugin.isSupportNfc'] = { value: 'false' }, { error: '502' }, { late: 5000 } or 'never'
 *   pretendPhone.files.diskFull = true                              also nextWrite = 'fails' or 'stops halfway'
 *   pretendPhone.secretStore.setScreenLock(false)                   also loseKeys(), as after another phone's backup
 *   pretendPhone.connection.type = 'none'
 *   pretendPhone.codes.push('ben')                                  the next scan finds this without asking
 *   pretendPhone.holdCard('ben'), removeCard(), startWithCard('ben')   also 'demo', 'blank' and 'foreign'
 *   pretendPhone.holdCard('blank', 1)                               taken away after one command
 *   pretendPhone.reader.isOn = false                                also printer.isBluetoothOn and isLocationAllowed
 *   pretendPhone.printer.state = 'out of reach'                     printer.lines and printer.bytes are the last print
 *   pretendPhone.pressBack(), pause(), resume(), showKeyboard(300), hideKeyboard(), openLink('tesmar://…')
 *   pretendPhone.showKeyboard(300, true)                            shrinks the window too, as newer shells do
 *   pretendPhone.receivePush({ customUrl: 'tesmar://…', userId: '1' })
 */

const STORAGE_KEY = 'pretendPhone';

function start(): void {
  const query = new URLSearchParams(location.search);
  const platform = query.get('phone');
  if (platform !== 'android' && platform !== 'ios') return;
  const memory: Memory = {
    files: {},
    keychain: {},
    secrets: {},
    ...JSON.parse(sessionStorage.getItem(STORAGE_KEY) ?? '{}'),
  };
  const phone = new PretendPhone(platform, memory, {
    ...(query.has('version') ? { version: query.get('version') ?? '' } : {}),
    save: () => sessionStorage.setItem(STORAGE_KEY, JSON.stringify(memory)),
  });
  phone.disguise();
  Object.assign(window, { pretendPhone: phone });

  const connect = (event: Event) => {
    if (!(event.target instanceof HTMLScriptElement) || !/\bcordova\.js$/.test(event.target.src)) return;
    phone.connect();
    addScreen(phone);
    const ready = () => phone.beReady();
    if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', ready);
    else ready();
  };
  document.addEventListener('load', connect, true);
}

function addScreen(phone: PretendPhone): void {
  const screen = new PhoneScreen();
  screen.onHandle = () => openDrawer(phone, screen);
  phone.screen = screen;
  showCodesToOthers();
  takeLinksFromBrowser(phone);
  // Watches the document's listeners, as the application stops listening for cards without calling the plugin.
  for (const operation of ['addEventListener', 'removeEventListener'] as const) {
    const original = document[operation].bind(document);
    document[operation] = (...values: Parameters<EventTarget['addEventListener']>) => {
      if (values[0] === TAG_EVENT) screen.showListening(operation === 'addEventListener');
      Reflect.apply(original, document, values);
    };
  }
}

start();
