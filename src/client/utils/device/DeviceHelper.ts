import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import {
  type DeviceCallback,
  type DeviceInformation,
  host,
  type ListenerCallback,
  type MobilePlugin,
  type Picture,
} from '@/host/HostLibrary';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import { PlatformException } from '@/rest/model/errors/exceptions';
import {
  type DeferredPlatformResponseCallback,
  PlatformResponseCallback,
} from '@/rest/PlatformResponseCallback';
import type { ResponseCallback } from '@/rest/ResponseCallback';
import { toBytes } from '@/utils/bytes';
import { isBlank, upperCaseFirst } from '@/utils/MobileUtils';
import { followScannedCode } from './followScannedCode';

const NOT_SUPPORTED = String(ErrorCode.INVOCATION_NOT_SUPPORTED);

/** The scanner's error texts when the user has denied access to the camera: Android's, then iOS's. */
const CAMERA_REFUSALS = [
  'Illegal access',
  'Access to the camera has been prohibited; please enable it in the Settings app to continue.',
];

/** The device id where the platform provides none, as in a browser. */
const BROWSER_ID = '123456789';

/** The phone's functions, for the core. In a browser, checks for hardware give "false", and card operations fail. */
export const DeviceHelper = {
  isSupportNfc: probe((plugin, answer) => plugin.isSupportNfc(answer)),

  isSupportCamera: probe((plugin, answer) => plugin.isSupportCamera(answer)),

  isSupportBluetooth: probe((plugin, answer) => plugin.isSupportBluetooth(answer)),

  disableScreenCapture: probe((plugin, answer) => plugin.disableScreenCapture(answer)),

  /** The result is the kind of biometrics ("face", "touch" or "ok"), or "false". */
  isBiometricAvailable(callback: ResponseCallback): void {
    host.isBiometricAvailable(wrap(callback));
  },

  hasConnection: (): boolean => host.hasConnection(),

  getDevice: (): DeviceInformation | null => host.device ?? null,

  /** Identifies this device to the server. */
  getDeviceId: (): string => (host.isMobile && host.device?.uuid) || BROWSER_ID,

  getDeviceModel(): string {
    if (!host.isMobile) return 'Web Browser';
    return [host.device?.manufacturer, host.device?.model]
      .map((name) => name?.trim() ?? '')
      .filter((name) => name !== '')
      .map(upperCaseFirst)
      .join(' ');
  },

  exitApp: (): void => host.exitApp(),

  addBackButtonListener(listener: () => void): void {
    host.addListener('backbutton', { success: listener });
  },

  openNfcSettings: (): void => openSettings('nfc_settings'),

  openWifiSettings: (): void => openSettings('wifi'),

  toBase64: (text: string): string => btoa(text),

  /** The hash by which a trusted device proves to the server that it holds the key. */
  hmacSha256Hex: (text: string, key: string): string => host.hmacSha256(toBytes(key), toBytes(text)),

  /** On failure the callback gets the error object as JSON text. */
  ensureDownloadsFolder(callback: ResponseCallback<null>): void {
    host.ensureDownloadsFolder(
      () => callback.onSuccess(null),
      (error) => callback.onFailure(JSON.stringify(error)),
    );
  },

  /**
   * Saves a PDF file in the download folder of a phone; in a browser it opens the print dialog. The name has no
   * extension.
   */
  printPdf(content: string, fileName: string, callback: ResponseCallback): void {
    host.printPDF(content, fileName, wrap(callback));
  },

  /** The result is a data URL. */
  blobToBase64(content: Blob, callback: ResponseCallback): void {
    host.blobToB64(content, wrap(callback));
  },

  /** The result is in memory: no file of it stays on the phone. */
  takePicture(maxWidth: number, maxHeight: number, callback: ResponseCallback<Picture>): void {
    const success = (picture: Picture) => {
      host.removePicture(picture.url);
      callback.onSuccess(picture);
    };
    host.takePicture(maxWidth, maxHeight, { ...wrap(callback), success });
  },

  scan(preferFrontCamera: boolean, callback: ResponseCallback): void {
    host.scan(preferFrontCamera, wrap(callback));
  },

  /** Shows an error notice if the scan fails. `onCancel` runs after that, and when the user cancels. */
  scanQrCode(onText: (text: string) => void, onCancel?: (text: string) => void): void {
    if (!Configuration.isCameraSupported()) throw new PlatformException(ErrorCode.UNSUPPORTED_CAMERA);
    const { notices } = shell();
    notices.hideNotice();
    const take = (text: string) => (isBlank(text) ? onCancel : onText)?.(text);
    const fail = (reason: string) => {
      const key = CAMERA_REFUSALS.includes(reason) ? 'cameraPermissionRequired' : 'couldNotReadBarcode';
      notices.showError(message(`GENERAL.error.${key}`));
      onCancel?.(reason);
    };
    DeviceHelper.scan(Configuration.getSettings().preferFrontCamera, PlatformResponseCallback.of(take, fail));
  },

  /** Scans a code and opens the page for it: to confirm an operation, to pay, or to receive a payment. */
  scanQrCodeAndProcess(isReceiving = false, onCancel?: (text: string) => void): void {
    DeviceHelper.scanQrCode((text) => followScannedCode(text, isReceiving), onCancel);
  },

  shareUrl(subject: string, text: string, url: string, callback: ResponseCallback): void {
    host.shareUrl(subject, text, url, wrap(callback));
  },

  /** The result is a JSON text with `latitude` and `longitude`. */
  getCurrentPosition(callback: ResponseCallback): void {
    host.getCurrentPosition(wrap(callback));
  },

  /** Replaces the element's content with the QR code. */
  async generateQrCode(element: HTMLElement, text: string): Promise<void> {
    const { drawQrCode } = await import('./drawQrCode');
    const side = Math.min(host.getMainContentHeight(), host.getMainContentWidth()) / 2;
    element.replaceChildren(drawQrCode(text, Math.floor(side)));
  },

  /** The result is the id of the next NFC tag as hexadecimal text. */
  addTagDiscoveredListener(callback: DeferredPlatformResponseCallback): void {
    const listener: ListenerCallback = { ...wrap(callback), ready: () => callback.onReady() };
    host.addTagDiscoveredListener(listener);
  },

  saveBiometricSecret(key: string, secret: string, callback: ResponseCallback): void {
    host.saveBiometricSecret(key, secret, wrap(callback));
  },

  /** The result is the secret, once the phone has recognised the user. */
  verifyBiometricSecret(key: string, message: string, callback: ResponseCallback): void {
    host.verifyBiometricSecret(key, message, wrap(callback));
  },

  removeBiometricSecret(key: string, callback: ResponseCallback): void {
    host.removeBiometricSecret(key, wrap(callback));
  },

  /** Stores the texts of the phone's own biometric dialog, given as JSON. */
  saveFingerprintKeys(texts: string): void {
    if (host.isMobile) host.mobilePlugin?.savePreference('fingerprint_keys', texts);
  },

  formatCard(key: string | null, callback: ResponseCallback): void {
    useCard(callback, (plugin, answer) => plugin.format(key, 'TDES', answer));
  },

  initializeCard(
    tagKey: string,
    applicationKey: string,
    operationalKey: string,
    tokenType: string,
    callback: ResponseCallback,
  ): void {
    useCard(callback, (plugin, answer) =>
      plugin.initialize(tagKey, applicationKey, operationalKey, tokenType, answer),
    );
  },

  isCardPersonalized(callback: ResponseCallback): void {
    useCard(callback, (plugin, answer) => plugin.isPersonalized(answer));
  },

  getPersonalizedData(callback: ResponseCallback): void {
    useCard(callback, (plugin, answer) => plugin.getPersonalizedData(answer));
  },

  /** Waits for a card. The result is a JSON text with the card's challenge and token. */
  startExternalAuthenticate(keyNumber: number, forFormat: boolean, callback: ResponseCallback): void {
    useCard(callback, (plugin, answer) => plugin.startExternalAuthenticate(keyNumber, forFormat, answer));
  },

  finishExternalAuthenticate(challenge: string, sessionKey: string, callback: ResponseCallback): void {
    useCard(callback, (plugin, answer) => plugin.finishExternalAuthenticate(challenge, sessionKey, answer));
  },
};

type Question = (plugin: MobilePlugin, answer: DeviceCallback) => void;

function probe(question: Question) {
  return (callback: ResponseCallback): void => {
    if (host.isMobile && host.mobilePlugin) question(host.mobilePlugin, wrap(callback));
    else callback.onSuccess('false');
  };
}

function useCard(callback: ResponseCallback, question: Question): void {
  if (host.isMobile && host.mobilePlugin) question(host.mobilePlugin, wrap(callback));
  else callback.onFailure(NOT_SUPPORTED);
}

function openSettings(name: 'nfc_settings' | 'wifi'): void {
  if (host.isMobile) host.mobilePlugin?.openSettings(name, { success() {}, error() {} });
}

function wrap<T>(callback: ResponseCallback<T>): DeviceCallback<T> {
  return {
    success: (value) => callback.onSuccess(value),
    error: (error) => callback.onFailure(toText(error)),
  };
}

/** Some plugins report an error as an object instead of a text. */
function toText(error: unknown): string {
  if (error instanceof Error) return error.message;
  return typeof error === 'string' ? error : (JSON.stringify(error) ?? '');
}
