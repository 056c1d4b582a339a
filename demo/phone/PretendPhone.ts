import type { DeviceInformation, MobilePlugin } from '@/host/HostLibrary';
import { type Ask, type Platform, PretendFileSystem } from './PretendFileSystem';
import { PHOTO } from './photo';

/** How a call ends in place of its own way: after a while, with another value, with a failure, or never. */
export type Answer = 'never' | { readonly late?: number; readonly value?: unknown; readonly error?: unknown };

export interface Card {
  id: number[];
  formatted: boolean;
  initialised: boolean;
  token: { tokenTypeId: string; tokenValue: string } | null;
}

/** What outlives the application. */
export interface Memory {
  files: Record<string, string>;
  /** What a look at the user's face or finger opens. */
  keychain: Record<string, string>;
  secrets: Record<string, string>;
}

interface Model extends DeviceInformation {
  readonly version: string;
  readonly userAgent: string;
  readonly navigatorPlatform: string;
}

const MODELS: Record<Platform, (version?: string) => Model> = {
  android: (version = '13') => ({
    manufacturer: 'samsung',
    model: 'SM-A515F',
    platform: 'Android',
    uuid: 'a51f00d5a51f00d5',
    version,
    userAgent: `Mozilla/5.0 (Linux; Android ${version}; SM-A515F) AppleWebKit/537.36 Chrome/120.0.0.0 Mobile Safari/537.36`,
    navigatorPlatform: 'Linux armv8l',
  }),
  ios: (version = '17.2') => ({
    manufacturer: 'Apple',
    model: 'iPhone14,5',
    platform: 'iOS',
    uuid: '5E0F3A7C-0001-4D1B-9A55-A51F00D5A51F',
    version,
    userAgent: `Mozilla/5.0 (iPhone; CPU iPhone OS ${version.replace('.', '_')} like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148`,
    navigatorPlatform: 'iPhone',
  }),
};

const NO_APPLICATION = '106';
const TAG_LOST = '504';
const DUPLICATE = '108';

type Perform = (...values: string[]) => unknown;

/** The plugins of the phone's shell, scripted. Types tie them to what the application calls. */
export class PretendPhone {
  readonly calls: { readonly name: string; readonly values: readonly unknown[] }[] = [];
  /** By the name under which `calls` shows the call. */
  readonly answers: Record<string, Answer> = {};
  readonly connection = { type: 'wifi' };
  readonly files: PretendFileSystem;
  private readonly model: Model;
  private heldCard: Card | null = null;
  private readonly waitingForCard: ((card: Card) => void)[] = [];

  constructor(
    readonly platform: Platform,
    private readonly memory: Memory = { files: {}, keychain: {}, secrets: {} },
    private readonly options: { readonly version?: string; readonly save?: () => void } = {},
  ) {
    this.model = MODELS[platform](options.version);
    this.files = new PretendFileSystem(platform, memory.files, this.ask, () => this.save());
  }

  /** Makes the browser pass for the phone's web view. */
  disguise(): void {
    define(navigator, { userAgent: this.model.userAgent, platform: this.model.navigatorPlatform });
  }

  /** Puts the plugins where the shell puts them. */
  connect(): void {
    const { manufacturer, model, platform, uuid, version } = this.model;
    define(navigator, {
      connection: this.connection,
      splashscreen: this.script('splashscreen', { hide: () => {} }),
      camera: this.script('camera', { getPicture: () => this.photograph() }),
      app:
        this.platform === 'android'
          ? this.script('app', { exitApp: () => {}, loadUrl: (url) => location.assign(url) })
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
        ...this.script('device', { exitApp: () => {} }),
      },
      mobilePlugin: this.mobilePlugin(),
      nfc: this.platform === 'android' ? this.nfc() : undefined,
      bluetoothSerial: this.script('bluetoothSerial', { write: () => 'OK' }),
      plugins: { touchid: this.keychain() },
      cordova: {
        platformId: this.platform,
        file: this.files.locations,
        InAppBrowser: this.script('InAppBrowser', {
          open: (url) => void window.open(url, '_blank', 'noopener'),
        }),
        plugins: { pdf: this.pdf(), SecureStorage: this.secureStorage(), firebase: this.firebase() },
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

  showKeyboard(keyboardHeight = 300): void {
    this.raise('keyboardWillShow', { keyboardHeight });
  }

  hideKeyboard(): void {
    this.raise('keyboardWillHide');
    (window as { onHideKeyBoard?(): void }).onHideKeyBoard?.();
  }

  /** Opens the application by a link of its own scheme. */
  openLink(url: string): void {
    (window as { handleOpenURL?(url: string): void }).handleOpenURL?.(url);
  }

  /** Lets a push message arrive; a tapped one brings the application back. */
  receivePush(message: { customUrl?: string; userId?: string }, tapped = true): void {
    this.raise(tapped ? 'pushTapped' : 'pushArrived', { message });
  }

  /** Without members the card comes fresh from the factory. */
  holdCard(card: Partial<Card> = {}): Card {
    const held: Card = { id: [4, 165, 31, 0], formatted: true, initialised: false, token: null, ...card };
    this.heldCard = held;
    this.raise('ndef-formatable', { tag: { id: held.id } });
    for (const read of this.waitingForCard.splice(0)) read(held);
    return held;
  }

  removeCard(): void {
    this.heldCard = null;
  }

  /** The shell's events reach listeners on the document and on the window. */
  raise(name: string, members: object = {}): void {
    document.dispatchEvent(Object.assign(new Event(name, { bubbles: true, cancelable: true }), members));
  }

  // The plugins

  private readonly ask: Ask = (name, values, done, failed, perform) => {
    this.calls.push({ name, values });
    this.outcome(this.answers[name] ?? {}, perform).then(done, failed);
  };

  private async outcome<T>(answer: Answer, perform: () => T | Promise<T>): Promise<T> {
    if (answer === 'never') return new Promise(() => {});
    const { late } = answer;
    if (late) await new Promise((done) => setTimeout(done, late));
    if ('error' in answer) throw answer.error;
    return 'value' in answer ? (answer.value as T) : perform();
  }

  /**
   * Makes a plugin of its operations. Some take an object with `success` and `error`, others two functions among their
   * arguments: the rest are the values.
   */
  private script<Operation extends string>(
    plugin: string,
    operations: Readonly<Record<Operation, Perform>>,
  ): Record<Operation, (...given: unknown[]) => void> {
    const entries = Object.entries<Perform>(operations).map(([operation, perform]) => [
      operation,
      (...given: unknown[]) => {
        const callback = given.find(isCallback);
        const [done, failed] = callback
          ? [(value: unknown) => callback.success(value), (error: unknown) => callback.error(error)]
          : given.filter(isFunction).slice(-2);
        const values = given.filter((value) => ![callback, done, failed].includes(value as undefined));
        const ignore = () => {};
        this.ask(`${plugin}.${operation}`, values, done ?? ignore, failed ?? ignore, () =>
          perform(...(values as string[])),
        );
      },
    ]);
    return Object.fromEntries(entries);
  }

  private mobilePlugin(): MobilePlugin {
    const yes = () => 'true';
    return this.script<keyof MobilePlugin>('mobilePlugin', {
      isSupportNfc: () => String(this.platform === 'android'),
      isSupportCamera: yes,
      isSupportBluetooth: yes,
      getTextZoom: () => '100',
      setDebug: yes,
      hideKeyBoard: () => this.hideKeyboard(),
      displayMetrics: () => ({ width: screen.width, height: screen.height, density: devicePixelRatio }),
      disableScreenCapture: yes,
      openSettings: yes,
      savePreference: yes,
      startExternalAuthenticate: async () => {
        const { id, initialised, token } = await this.readCard();
        if (!initialised) throw NO_APPLICATION;
        return JSON.stringify({ challenge: `challenge-of-${id.join('-')}`, ...token });
      },
      finishExternalAuthenticate: async (challenge) => {
        if (!this.heldCard) throw TAG_LOST;
        return `answer-to-${challenge}`;
      },
      format: async () => {
        Object.assign(await this.readCard(), { formatted: true, initialised: false, token: null });
        return 'true';
      },
      initialize: async (_tagKey, _applicationKey, _operationalKey, tokenTypeId = '') => {
        const card = await this.readCard();
        if (card.initialised) throw DUPLICATE;
        card.initialised = true;
        card.token = { tokenTypeId, tokenValue: card.id.join('') };
        return 'true';
      },
      isPersonalized: async () => String((await this.readCard()).token !== null),
      getPersonalizedData: async () => {
        const { token } = await this.readCard();
        if (!token) throw NO_APPLICATION;
        return JSON.stringify(token);
      },
    });
  }

  /** Card operations wait until a card is there. */
  private readCard(): Promise<Card> {
    if (this.heldCard) return Promise.resolve(this.heldCard);
    return new Promise((read) => this.waitingForCard.push(read));
  }

  private nfc(): object {
    return {
      addNdefFormatableListener: (listener: EventListener, done: () => void, failed: () => void) =>
        this.ask('nfc.addNdefFormatableListener', [], done, failed, () =>
          document.addEventListener('ndef-formatable', listener),
        ),
      bytesToHexString: (bytes: readonly number[]) =>
        bytes.map((byte) => byte.toString(16).padStart(2, '0')).join(''),
    };
  }

  private keychain(): object {
    const { keychain } = this.memory;
    return this.script('touchid', {
      isAvailable: () => (this.platform === 'ios' ? 'face' : 'touch'),
      save: (key, secret) => this.keep(keychain, key, secret),
      verify: (key) => lookUp(keychain, key),
      delete: (key) => this.keep(keychain, key, undefined),
    });
  }

  private secureStorage(): object {
    const phone = this;
    const { secrets } = this.memory;
    return class {
      constructor(done: () => void, failed: () => void, namespace: string) {
        phone.ask('SecureStorage', [namespace], done, failed, () => {});
        const operations = {
          keys: () => Object.keys(secrets),
          get: (key: string) => lookUp(secrets, key),
          set: (key: string, value: string) => phone.keep(secrets, key, value),
        };
        Object.assign(this, phone.script('SecureStorage', operations));
      }
    };
  }

  private pdf(): object {
    return {
      fromData: (html: string, options: object) =>
        new Promise((done, failed) =>
          this.ask('pdf.fromData', [html, options], done, failed, () => btoa('%PDF-1.4\n%%EOF\n')),
        ),
    };
  }

  private firebase(): object {
    const listen = (name: string) => (receive: (message: unknown) => void) =>
      document.addEventListener(name, (event) => receive((event as Event & { message: unknown }).message));
    const messaging = {
      onBackgroundMessage: listen('pushTapped'),
      onMessage: listen('pushArrived'),
      clearNotifications: (done: () => void) => done(),
      setBadge: (_: number, done: () => void) => done(),
      ...this.script('messaging', { requestPermission: () => {}, getToken: () => 'pretend-token' }),
      onTokenRefresh: listen('pushTokenChanged'),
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

  private save(): void {
    this.options.save?.();
  }
}

type AnyFunction = (...values: unknown[]) => void;
const isFunction = (value: unknown): value is AnyFunction => typeof value === 'function';

function isCallback(value: unknown): value is { success: AnyFunction; error: AnyFunction } {
  return isFunction((value as { readonly success?: unknown } | null)?.success);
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
