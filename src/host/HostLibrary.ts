/**
 * The contract between the host library and the application core: every global that the core reaches by name.
 * The host library puts the implementations on the window before the core loads.
 */

/** Device calls answer with texts: a value, or the number of an error code. */
export interface DeviceCallback<T = string> {
  success(value: T): void;
  error(error: unknown): void;
}

export interface ListenerCallback extends DeviceCallback {
  /** The listener stands and waits for the user. */
  ready?(): void;
}

/** For listeners whose tag goes to a function of its own. */
export type TagListenerCallback = Pick<ListenerCallback, 'error' | 'ready'>;

/** The operations of a key-value storage that both the web view's and the cookie-backed one offer. */
export type KeyValueStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'>;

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

/** The system's own device plugin. Its answers are texts, its failures the number of an error code. */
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

/** Its questions say "no" by failing. */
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

/** A photo with what its file told. */
export interface Picture extends Blob {
  readonly url: string;
  readonly name: string;
  readonly lastModifiedDate: Date;
}

/** Build options as `js/properties` gives them; an installation edits that file. */
export type BuildOptions = Readonly<Record<string, string | number | boolean | null | undefined>>;

/** How the printer writes one language. Without a code page it uses its double-byte characters. */
export interface PrinterLanguage {
  readonly encoding: string;
  readonly codePage?: number;
  readonly fontASize?: string;
}

/** The printer model as `js/print-settings` gives it; an installation edits that file. */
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

export interface HostLibrary {
  // Settled at start-up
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
  readonly supportScaleFactor: boolean;
  readonly STYLE_ID: string;
  readonly DEFAULT_SCALE_FACTOR: number;
  readonly MIN_SCALE_FACTOR: number;
  readonly MAX_SCALE_FACTOR: number;

  // Hooks that the core installs
  pullUpAction: () => void;
  showPullDownRefresh: () => void;
  resizeScreen: () => void;
  handleCustomURL: (() => void) | null;
  /** For server content. */
  handleBack: (() => void) | null;
  copiedToClipboard: (() => void) | null;
  mapAuthFailure: (() => void) | null;
  /** The maps service calls it when its script has loaded. */
  loadMaps?: () => void;
  /** For server content and an installation's own scripts. */
  generateQrCode?: (element: HTMLElement, text: string) => void;
  /** For the same. @param keep runs for a picture that fits already, or that can't be scaled */
  scaleImage?: (
    file: Blob,
    maxWidth: number,
    maxHeight: number,
    jpegQuality: number,
    success: (scaled: Blob) => void,
    keep: () => void,
  ) => void;
  /** Installed by the customisation script of an installation. */
  readonly pageHandler?: (page: HTMLElement) => void;

  // Platform
  isAndroid(): boolean;
  isIos(): boolean;
  getAndroidVersion(): number;
  hasConnection(): boolean;
  isSupportTouchEvent(): boolean;
  isSupportNumberField(): boolean;
  getApiRequestTimeout(): number;
  getLocalStorage(): KeyValueStorage;
  loadScript(url: string, id?: string, callback?: (failed: boolean) => void, tag?: string): void;
  hideSplashScreen(): void;
  reloadApp(): void;
  addListener(event: string, callback: Pick<DeviceCallback<void>, 'success'>): void;
  removeListener(event: string): void;
  debug(message: string): void;
  log(message: string): void;

  // Theme, sizes and scrolling
  compileLess(
    definitions?: string | null,
    advancedDefinitions?: string | null,
    customStyle?: string | null,
  ): Promise<void>;
  writeCss(content: string, id?: string, overwrite?: boolean, onFinish?: () => void): void;
  setCurrentScaleFactor(scaleFactor?: number | string | null, onFinish?: () => void): void;
  applyScaleFactor(content: string): string;
  initializeScroller(): void;
  checkSize(delay: number): void;
  scrollIntoView(height: number, scrollable?: HTMLElement): void;
  refresh(reset?: boolean): void;
  resetScroll(): void;
  scroll(top: number): void;
  enableBounce(enable: boolean): void;
  getMainContentHeight(element?: HTMLElement): number;
  getMainContentWidth(): number;
  getTopBarHeight(): number;
  getMaxScreenSize(): number;
  hideKeyBoard(): void;

  // Texts
  setupLanguage(locale?: string | null, onFinish?: () => void): void;
  getBrowserLanguage(): string;
  preloadContent(html: string): void;

  // Links
  processClick(event: Event): boolean;
  openURL(url: string): void;
  handleOpenURL(url: string): void;
  restoreCustomURLBackup(): void;

  // Device services
  /** On Android the listener serves one tag, then it is gone. */
  registerTagDiscoveredListener(listener: (event: NfcEvent) => void, callback: TagListenerCallback): void;
  removeTagDiscovered(): void;
  addTagDiscoveredListener(callback: ListenerCallback): void;
  loadFileData(backup: boolean, fileName: string, callback: DeviceCallback): void;
  setFileData(backup: boolean, fileName: string, content: string, callback: DeviceCallback): void;
  /** Null when the platform's key store holds no secret of that name. */
  loadSecret(name: string, callback: DeviceCallback<string | null>): void;
  saveSecret(name: string, value: string, callback: DeviceCallback): void;
  /** Fails where the phone keeps no secrets, as an Android does without a screen lock. */
  checkSecrets(callback: DeviceCallback): void;
  /** Begins anew without any secret when the store opens but can't read this one. Answers whether it did. */
  dropLostSecrets(name: string, callback: DeviceCallback<boolean>): void;
  ensureDownloadsFolder(success: (folder: unknown) => void, error: (error: unknown) => void): void;
  /** Saves into the download folder under the last part of the name. */
  download(content: Blob, fileName: string, callback: DeviceCallback<null>): void;
  getStorageLocation(): string;
  printPDF(content: string, fileName: string, callback: DeviceCallback): void;
  blobToB64(content: Blob, callback: DeviceCallback): void;
  takePicture(maxWidth: number, maxHeight: number, callback: DeviceCallback<Picture>): void;
  scan(preferFrontCamera: boolean, callback: DeviceCallback): void;
  shareUrl(subject: string, message: string, url: string, callback: DeviceCallback): void;
  getCurrentPosition(callback: DeviceCallback): void;
  writeToBluetoothDevice(data: Uint8Array, success: () => void, failure: (reason: unknown) => void): void;
  downloadPrinterData(data: Uint8Array): void;
  isBiometricAvailable(callback: DeviceCallback): void;
  saveBiometricSecret(key: string, secret: string, callback: DeviceCallback): void;
  verifyBiometricSecret(key: string, message: string, callback: DeviceCallback): void;
  removeBiometricSecret(key: string, callback: DeviceCallback): void;
  clearPushMessages(): void;
  requestPushToken(receive: (token: string) => void): void;
  exitApp(): void;
}

/** The host library's globals, as the core and its tests see them. */
export const host = globalThis as unknown as HostLibrary;
