import { type Memory, PretendPhone } from './PretendPhone';

/*
 * The demonstration server puts this script at the top of the page for "?phone=android" and "?phone=ios" ("&version=10"
 * chooses the version of the system). It first makes the browser pass for a phone's web view, so that the page asks for
 * the shell's bridge, "cordova.js". The server answers with an empty script: once that has loaded, the plugins appear, and
 * the device-ready event follows when the page is read. What the phone stores survives a reload.
 *
 * In the console:
 *   pretendPhone.calls                                              every call with its values
 *   pretendPhone.answers['mobilePlugin.isSupportNfc'] = { value: 'false' }, { error: '502' }, { late: 5000 } or 'never'
 *   pretendPhone.files.diskFull = true                              also nextWrite = 'fails' or 'stops halfway'
 *   pretendPhone.connection.type = 'none'
 *   pretendPhone.holdCard({ initialised: true, token: { tokenTypeId: '1', tokenValue: '42' } }), removeCard()
 *   pretendPhone.pressBack(), pause(), resume(), showKeyboard(300), hideKeyboard(), openLink('tesmar://…')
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
    const ready = () => phone.raise('deviceready');
    if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', ready);
    else ready();
  };
  document.addEventListener('load', connect, true);
}

start();
