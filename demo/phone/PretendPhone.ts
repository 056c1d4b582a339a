import type { BluetoothPlugin, MobilePlugin } from '@/host/HostLibrary';
import { TOWN_CENTRE } from '../server/town/people';
import { MODELS, type Model } from './models';
import {
  type Card,
  type CardName,
  createCard,
  createWallet,
  PretendCardReader,
  toHex,
  type Wallet,
} from './PretendCardReader';
import { type Platform, PretendFileSystem } from './PretendFileSystem';
import { PretendPrinter } from './PretendPrinter';
import { PretendSecretStore, type SecretMemory } from './PretendSecretStore';
import { PHOTO } from './photo';
import { ScriptedPlugins } from './ScriptedPlugins';
import type { PhoneScreen } from './screen/PhoneScreen';

/** What the phone keeps when the application is closed. */
export interface Memory extends SecretMemory {
  files: Record<string, string>;
  /** Secrets that can be read only after the phone has recognised the user's face or finger. */
  keychain: Record<string, string>;
  wallet?: Wallet;
  /** The card that starts the application. The card's event is raised when the application is ready. */
  startCard?: CardName;
}

export const TAG_EVENT = 'ndef-formatable';

/** How long after the device-ready event a card that started the application is reported, in ms. */
const START_CARD_DELAY = 10;

/** Takes the place of the plugins of a phone's shell, and does what a user does with the phone. */
export class PretendPhone extends ScriptedPlugins {
  readonly connection = { type: 'wifi' };
  readonly files: PretendFileSystem;
  readonly secretStore: PretendSecretStore;
  readonly reader = new PretendCardReader(() => this.save());
  readonly printer = new PretendPrinter((paper) => this.screen?.showPaper(paper));
  /** Without a screen, every question to the user counts as accepted, and a scan finds nothing. */
  screen: PhoneScreen | null = null;
  /** The texts of the codes that the next scans read. When none is left, a scan asks the user for a text. */
  readonly codes: string[] = [];
  isLocationAllowed = true;
  private readonly model: Model;
  /** The original `innerHeight` of the window, while the open keyboard shrinks the window. */
  private fullHeight: PropertyDescriptor | null = null;

  constructor(
    readonly platform: Platform,
    private readonly memory: Memory = { files: {}, keychain: {}, secrets: {} },
    private readonly options: { readonly version?: string; readonly save?: () => void } = {},
  ) {
    super();
    this.model = MODELS[platform](options.version);
    this.secretStore = new PretendSecretStore(platform, memory, () => this.save());
    this.files = new PretendFileSystem(platform, memory.files, this.ask, () => this.save());
  }

  /** Makes the browser identify itself as the phone's web view. */
  disguise(): void {
    define(navigator, { userAgent: this.model.userAgent, platform: this.model.navigatorPlatform });
  }

  /** Adds the pretended plugins to `navigator` and `window`, where a phone's shell adds the real ones. */
  connect(): void {
    const { manufacturer, model, platform, uuid, version } = this.model;
    define(navigator, {
      connection: this.connection,
      splashscreen: this.script('splashscreen', { hide: () => {} }),
      geolocation: this.geolocation(),
      camera: this.script('camera', { getPicture: () => this.photograph() }),
      app:
        this.platform === 'android'
          ? this.script('app', { exitApp: () => {}, loadUrl: (url: string) => location.assign(url) })
          : undefined,
    });
    define(window, {
      ...this.files.plugin,
      device: {
        manufacturer,
        model,
        platform,
        uuid,
        version,
      },
      mobilePlugin: this.mobilePlugin(),
      nfc: this.platform === 'android' ? this.nfc() : undefined,
      bluetoothSerial: this.bluetooth(),
      plugins: { touchid: this.keychain(), socialsharing: this.sharing() },
      cordova: {
        platformId: this.platform,
        file: this.files.locations,
        InAppBrowser: this.script('InAppBrowser', {
          open: (url: string) => void window.open(url, '_blank', 'noopener'),
        }),
        plugins: {
          pdf: this.pdf(),
          SecureStorage: this.secureStorage(),
          firebase: this.firebase(),
          barcodeScanner: this.scanner(),
        },
      },
    });
  }

  // What the user does with the phone

  pressBack(): void {
    this.raise('backbutton');
  }

  pause(): void {
    this.raise('pause');
  }

  resume(): void {
    this.raise('resume');
  }

  /** Newer Android shells shrink the window when the keyboard opens: `shrinksWindow` does the same. */
  showKeyboard(keyboardHeight = 300, shrinksWindow = false): void {
    if (shrinksWindow && !this.fullHeight) {
      this.fullHeight = Object.getOwnPropertyDescriptor(window, 'innerHeight') ?? null;
      this.setWindowHeight({ value: innerHeight - keyboardHeight, configurable: true });
    }
    this.raiseOnWindow('keyboardWillShow', { keyboardHeight });
  }

  hideKeyboard(): void {
    this.raiseOnWindow('keyboardWillHide');
    if (this.fullHeight) this.setWindowHeight(this.fullHeight);
    this.fullHeight = null;
    (window as { onHideKeyBoard?(): void }).onHideKeyBoard?.();
  }

  /** Opens the application by a link of its own scheme. */
  openLink(url: string): void {
    (window as { handleOpenURL?(url: string): void }).handleOpenURL?.(url);
  }

  /** Delivers a push message. By default the user taps it, which brings the application to the front. */
  receivePush(message: { customUrl?: string; userId?: string }, tapped = true): void {
    const time = Date.now();
    const sent = { ...message, 'google.message_id': `0:${time}`, 'google.sent_time': time };
    this.raise(tapped ? 'pushTapped' : 'pushArrived', { message: sent });
  }

  /**
   * Holds a card to the phone: one of the wallet, or a new one with the given properties. Without an argument, the card
   * is as it comes from the factory.
   * @param commands how many commands the card answers before it is taken away
   */
  holdCard(which: CardName | Partial<Card> = {}, commands?: number): Card {
    this.memory.wallet ??= createWallet();
    const card = typeof which === 'string' ? this.memory.wallet[which] : createCard(which);
    if (this.reader.isOn) {
      this.reader.hold(card, commands);
      this.raise(TAG_EVENT, { tag: { id: card.id } });
    }
    return card;
  }

  removeCard(): void {
    this.reader.remove();
  }

  /** Closes the application and has the card start it. */
  startWithCard(name: CardName): void {
    this.memory.startCard = name;
    this.save();
    location.reload();
  }

  /** Raises the device-ready event. If a card started the application, that card is then held to the phone. */
  beReady(): void {
    this.raise('deviceready');
    const { startCard } = this.memory;
    if (!startCard) return;
    delete this.memory.startCard;
    this.save();
    setTimeout(() => this.holdCard(startCard), START_CARD_DELAY);
  }

  /** Like the shell, dispatches events on the document. */
  private raise(name: string, members: object = {}): void {
    document.dispatchEvent(Object.assign(new Event(name), members));
  }

  /** Like the keyboard plugin, dispatches events on the window. */
  private raiseOnWindow(name: string, members: object = {}): void {
    window.dispatchEvent(Object.assign(new Event(name), members));
  }

  // The plugins that `connect` adds

  private mobilePlugin(): MobilePlugin {
    const yes = () => 'true';
    const { reader } = this;
    return this.script<keyof MobilePlugin>('mobilePlugin', {
      isSupportNfc: () => String(this.platform === 'android'),
      isSupportCamera: yes,
      isSupportBluetooth: yes,
      getTextZoom: () => '100',
      setDebug: yes,
      hideKeyBoard: () => this.hideKeyboard(),
      displayMetrics: () => ({ width: screen.width, height: screen.height, density: devicePixelRatio }),
      disableScreenCapture: yes,
      openSettings: async (name: string) => {
        if (name === 'nfc_settings' && !reader.isOn)
          reader.isOn = await this.confirm('Settings', 'Switch NFC on?');
      },
      savePreference: yes,
      startExternalAuthenticate: (keyNumber: number) => reader.startExternalAuthenticate(keyNumber),
      finishExternalAuthenticate: (challenge: string, sessionKey: string) =>
        reader.finishExternalAuthenticate(challenge, sessionKey),
      format: (key: string | null) => reader.format(key),
      initialize: (tagKey: string, applicationKey: string, operationalKey: string, tokenTypeId: string) =>
        reader.initialize({ tagKey, applicationKey, operationalKey }, tokenTypeId),
      isPersonalized: () => reader.isPersonalized(),
      getPersonalizedData: () => reader.getPersonalizedData(),
    });
  }

  private nfc(): object {
    return {
      addNdefFormatableListener: (listener: EventListener, done: () => void, failed: () => void) => {
        document.addEventListener(TAG_EVENT, listener);
        this.ask('nfc.addNdefFormatableListener', [], done, failed, () => {
          if (!this.reader.isOn) throw 'NFC_DISABLED';
        });
      },
      bytesToHexString: toHex,
    };
  }

  private scanner(): object {
    return this.script('barcodeScanner', {
      scan: async () => ({
        text: this.codes.shift() ?? (await this.screen?.askForCode()) ?? '',
      }),
    });
  }

  private sharing(): object {
    return this.script('socialsharing', {
      shareWithOptions: (shared: Record<'subject' | 'message' | 'url', string>) =>
        this.screen?.showShared([shared.subject, shared.message, shared.url]),
    });
  }

  private geolocation(): object {
    return this.script('geolocation', {
      getCurrentPosition: () => {
        if (!this.isLocationAllowed) throw { code: 1 };
        return { coords: TOWN_CENTRE };
      },
    });
  }

  private bluetooth(): BluetoothPlugin {
    const { printer } = this;
    const isEnabled = () => {
      if (!printer.isBluetoothOn) throw 'Bluetooth is disabled.';
    };
    return {
      ...this.script('bluetoothSerial', {
        isEnabled,
        enable: async () => {
          printer.isBluetoothOn = await this.confirm(
            'Bluetooth',
            'The application wants to switch Bluetooth on.',
          );
          isEnabled();
        },
        list: () => printer.paired,
        discoverUnpaired: () => printer.discoverUnpaired(),
        isConnected: () => printer.isConnected(),
        connect: (target: string) => printer.connect(target),
        write: (data: number[]) => printer.write(data),
        disconnect: () => printer.disconnect(),
      }),
      setDeviceDiscoveredListener: (onDiscovered) => Object.assign(printer, { onDiscovered }),
      clearDeviceDiscoveredListener: () => Object.assign(printer, { onDiscovered: null }),
    };
  }

  private keychain(): object {
    const { keychain } = this.memory;
    const isIos = this.platform === 'ios';
    return this.script('touchid', {
      isAvailable: () => (isIos ? 'face' : 'touch'),
      save: async (key: string, secret: string) => {
        // Android asks for the finger already when a secret is saved.
        if (!isIos && !(await this.confirm('Touch the sensor', 'Keep the password on this phone.')))
          throw 'Cancelled';
        return this.keep(keychain, key, secret);
      },
      has: (key: string) => void lookUp(keychain, key),
      verify: async (key: string, message: string) => {
        const secret = keychain[key];
        if (secret === undefined) throw isIos ? '-1' : 'Failed to init Cipher';
        if (await this.confirm(isIos ? 'Look at the phone' : 'Touch the sensor', message)) return secret;
        throw isIos ? '-2' : 'Cancelled';
      },
      delete: (key: string) => this.keep(keychain, key, undefined),
    });
  }

  private async confirm(title: string, text: string): Promise<boolean> {
    return this.screen?.confirm(title, text) ?? true;
  }

  private secureStorage(): object {
    const phone = this;
    const store = this.secretStore;
    return class {
      constructor(done: () => void, failed: () => void, namespace: string) {
        phone.ask('SecureStorage', [namespace], done, failed, () => store.open());
        const operations = {
          keys: () => store.list(),
          get: (name: string) => store.get(name),
          set: (name: string, secret: string) => store.set(name, secret),
          clear: () => store.clear(),
        };
        Object.assign(this, phone.script('SecureStorage', operations));
      }
    };
  }

  private pdf(): object {
    return this.scriptPromises('pdf', { fromData: () => btoa('%PDF-1.4\n%%EOF\n') });
  }

  private firebase(): object {
    const listen = (name: string) => (receive: (message: unknown) => void) =>
      document.addEventListener(name, (event) => receive((event as Event & { message: unknown }).message));
    const nothing = () => {};
    const messaging = {
      onBackgroundMessage: listen('pushTapped'),
      onMessage: listen('pushArrived'),
      onTokenRefresh: listen('pushTokenChanged'),
      ...this.scriptPromises('messaging', {
        clearNotifications: nothing,
        setBadge: nothing,
        requestPermission: nothing,
        getToken: () => 'pretend-token',
      }),
    };
    return { messaging };
  }

  private photograph(): string {
    const url = `${this.files.locations.persistentRoot}photo.jpg`;
    this.files.put(url, atob(PHOTO));
    return url;
  }

  private keep(secrets: Record<string, string>, key: string, value: string | undefined): void {
    if (value === undefined) delete secrets[key];
    else secrets[key] = value;
    this.save();
  }

  private setWindowHeight(height: PropertyDescriptor): void {
    Object.defineProperty(window, 'innerHeight', height);
    document.documentElement.style.height = `${innerHeight}px`;
    window.dispatchEvent(new Event('resize'));
  }

  private save(): void {
    this.options.save?.();
  }
}

function lookUp(secrets: Readonly<Record<string, string>>, key: string): string {
  const secret = secrets[key];
  if (secret === undefined) throw 'Item not found';
  return secret;
}

function define(target: object, members: object): void {
  for (const [name, value] of Object.entries(members)) {
    Object.defineProperty(target, name, { value, configurable: true, writable: true });
  }
}
