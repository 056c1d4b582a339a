import type { HostFunctions } from './functions';

/**
 * The contract between the host library and the application core: every global that the core reaches by name.
 * The host library puts them on the window before the core loads.
 */

/** The callbacks of a call to the phone. `error` receives an error code or a message, mostly as text. */
export interface DeviceCallback<T = string> {
  success(value: T): void;
  error(error: unknown): void;
}

export interface ListenerCallback extends DeviceCallback {
  /** Called once the phone waits for a card, so that the user can be asked to hold one to it. */
  ready?(): void;
}

/** The callbacks of `registerTagDiscoveredListener`. `success` is missing, because a separate listener gets the tag. */
export type TagListenerCallback = Pick<ListenerCallback, 'error' | 'ready'>;

/** The web view's local storage, or cookies in its place. No change to it ever fails. */
export interface KeyValueStorage extends Pick<Storage, 'getItem' | 'removeItem' | 'clear'> {
  /** Returns false if the value lasts only until the application ends, because the storage is full. */
  setItem(key: string, value: string): boolean;
}

/** What the core needs of the scroller of the main content. */
export interface Scroller {
  /** 0 at the top, negative when scrolled down. */
  readonly y: number;
  readonly maxScrollY: number;
  readonly startY: number;
  refresh(): void;
  scrollTo(x: number, y: number): void;
  enable(): void;
  disable(): void;
  readonly enabled: boolean;
  readonly options: { bounce: boolean };
}

export interface TranslationEntry {
  value: string;
  readonly args: number;
}

export interface Country {
  readonly code: string;
  readonly name: string;
}

export interface DeviceInformation {
  readonly manufacturer?: string;
  readonly model?: string;
  readonly platform?: string;
  readonly uuid?: string;
}

/** The device plugin made for this application. It passes most results as texts, and errors as numeric codes. */
export interface MobilePlugin {
  isSupportNfc(callback: DeviceCallback): void;
  isSupportCamera(callback: DeviceCallback): void;
  isSupportBluetooth(callback: DeviceCallback): void;
  /** The text size of the accessibility settings as a percentage. */
  getTextZoom(callback: DeviceCallback<string | number>): void;
  setDebug(debug: boolean): void;
  hideKeyBoard(): void;
  displayMetrics(callback: DeviceCallback<unknown>): void;
  disableScreenCapture(callback: DeviceCallback): void;
  openSettings(name: 'nfc_settings' | 'wifi', callback: DeviceCallback): void;
  savePreference(name: string, value: string): void;
  startExternalAuthenticate(keyNumber: number, forFormat: boolean, callback: DeviceCallback): void;
  finishExternalAuthenticate(challenge: string, sessionKey: string, callback: DeviceCallback): void;
  format(key: string | null, type: 'TDES', callback: DeviceCallback): void;
  initialize(
    tagKey: string,
    applicationKey: string,
    operationalKey: string,
    tokenType: string,
    callback: DeviceCallback,
  ): void;
  isPersonalized(callback: DeviceCallback): void;
  getPersonalizedData(callback: DeviceCallback): void;
}

/** iOS knows a device by its `uuid`, Android by its `address`. */
export type BluetoothDevice = {
  readonly name?: string;
  readonly address?: string;
  readonly uuid?: string;
};

type Outcome<T = void> = [done: (value: T) => void, failed: (reason: unknown) => void];

/** `isEnabled` and `isConnected` say "no" by calling the error callback. */
export interface BluetoothPlugin {
  isEnabled(...outcome: Outcome): void;
  enable(...outcome: Outcome): void;
  /** The paired devices. */
  list(...outcome: Outcome<readonly BluetoothDevice[]>): void;
  discoverUnpaired(...outcome: Outcome<readonly BluetoothDevice[]>): void;
  setDeviceDiscoveredListener(listener: (device: BluetoothDevice | null) => void): void;
  clearDeviceDiscoveredListener(): void;
  isConnected(...outcome: Outcome): void;
  connect(target: string, ...outcome: Outcome): void;
  write(data: readonly number[], ...outcome: Outcome): void;
  disconnect(...outcome: Outcome): void;
}

export interface NfcEvent {
  readonly tag: { readonly id: readonly number[] };
}

/** A photo with the name and the date of its file. */
export interface Picture extends Blob {
  readonly url: string;
  readonly name: string;
  readonly lastModifiedDate: Date;
}

/** A link that waits until the application can follow it. */
export interface WaitingLink {
  readonly url: string;
  /** The id of the user for whom it is; null for any user. */
  readonly userId: string | null;
  /** Whether it came from the application or its server. Other links aren't trusted. */
  readonly isInside: boolean;
  /** When it came, as `Date.now()` tells it. By default, it comes when it is stored. */
  readonly time?: number;
}

/** Build options as `js/properties` gives them; an installation edits that file. */
export type BuildOptions = Readonly<Record<string, string | number | boolean | null | undefined>>;

/** How the printer writes one language. Without a code page the printer uses its double-byte characters. */
export interface PrinterLanguage {
  readonly encoding: string;
  readonly codePage?: number;
  readonly fontASize?: string;
}

/** The printer's settings from `js/print-settings`, a file that an installation edits for its printer model. */
export interface PrintSettings {
  readonly printingWidth?: number | string;
  readonly fontASize?: string;
  readonly languages?: Readonly<Record<string, PrinterLanguage>>;
  readonly ble?: {
    readonly packetSize?: number;
    readonly serviceUUID?: string;
    readonly txCharacteristicUUID?: string;
    readonly rxCharacteristicUUID?: string;
  };
}

/** The Less sources of a theme that the server sends. */
export interface ThemeSources {
  readonly definitions?: string;
  readonly advancedDefinitions?: string;
  readonly customStyle?: string;
}

export interface HostLibrary extends HostFunctions {
  // Set when the application starts
  readonly isMobile: boolean;
  readonly initialized: boolean;
  cardStart: boolean;
  readonly options?: BuildOptions;
  readonly printSettings?: PrintSettings;
  readonly keys: Readonly<Record<string, TranslationEntry>>;
  readonly countries: readonly Country[];
  readonly device?: DeviceInformation;
  readonly mobilePlugin?: MobilePlugin;
  readonly bluetoothSerial?: BluetoothPlugin;
  readonly scrollEl?: Scroller;
  readonly DEFAULT_SCALE_FACTOR: number;
  readonly MIN_SCALE_FACTOR: number;
  readonly MAX_SCALE_FACTOR: number;

  // Hooks that the core installs
  pullUpAction: () => void;
  showPullDownRefresh: () => void;
  resizeScreen: () => void;
  handleCustomURL: (() => void) | null;
  /** Called by scripts in server content. */
  handleBack: (() => void) | null;
  copiedToClipboard: (() => void) | null;
  mapAuthFailure: (() => void) | null;
  /** The server's themes that are still needed, for guests or for a user of this device. */
  getThemes?: () => readonly ThemeSources[];
  /** Called by the maps service once its script has loaded. */
  loadMaps?: () => void;
  /** Called by server content and by an installation's own scripts. */
  generateQrCode?: (element: HTMLElement, text: string) => void;
  /**
   * Called by server content and by an installation's own scripts.
   * @param keep called instead of `success` when the picture is small enough already, or can't be scaled
   */
  scaleImage?: (
    file: Blob,
    maxWidth: number,
    maxHeight: number,
    jpegQuality: number,
    success: (scaled: Blob) => void,
    keep: () => void,
  ) => void;
  /** Called with the root element of each page that is shown. An installation may define it in `customizations.js`. */
  readonly pageHandler?: (page: HTMLElement) => unknown;
}

/** The host library's globals, as the core and its tests see them. */
export const host = globalThis as unknown as HostLibrary;
