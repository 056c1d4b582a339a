import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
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

/** What the scanner says without the right to use the camera: on Android, on iOS. */
const CAMERA_REFUSALS = [
  'Illegal access',
  'Access to the camera has been prohibited; please enable it in the Settings app to continue.',
];

/** Stands for the device where the platform names none. */
const BROWSER_ID = '123456789';

/** The core's only door to the phone. Outside a phone every operation has a fixed answer. */
export const DeviceHelper = {
  isSupportNfc(callback: ResponseCallback): void {
    probe(callback, (plugin, answer) => plugin.isSupportNfc(answer));
  },

  isSupportCamera(callback: ResponseCallback): void {
    probe(callback, (plugin, answer) => plugin.isSupportCamera(answer));
  },

  isSupportBluetooth(callback: ResponseCallback): void {
    probe(callback, (plugin, answer) => plugin.isSupportBluetooth(answer));
  },

  disableScreenCapture(callback: ResponseCallback): void {
    probe(callback, (plugin, answer) => plugin.disableScreenCapture(answer));
  },

  /** Answers the kind ("face", "touch", "ok") or "false". */
  isBiometricAvailable(callback: ResponseCallback): void {
    host.isBiometricAvailable(wrap(callback));
  },

  hasConnection: (): boolean => host.hasConnection(),

  getDevice: (): DeviceInformation | null => host.device ?? null,

  /** Tells the server which device this is. */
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

  /** Proves to the server that this is the trusted device which holds the key. */
  hmacSha256Hex: (text: string, key: string): string => bytesToHex(hmac(sha256, toBytes(key), toBytes(text))),

  /** A failure is the error object as JSON text. */
  ensureDownloadsFolder(callback: ResponseCallback<null>): void {
    host.ensureDownloadsFolder(
      () => callback.onSuccess(null),
      (error) => callback.onFailure(JSON.stringify(error)),
    );
  },

  /** On a phone a file in the download folder, the name without its extension; in a browser its print dialog. */
  printPdf(content: string, fileName: string, callback: ResponseCallback): void {
    host.printPDF(content, fileName, wrap(callback));
  },

  /** Answers a data address. */
  blobToBase64(content: Blob, callback: ResponseCallback): void {
    host.blobToB64(content, wrap(callback));
  },

  takePicture(maxWidth: number, maxHeight: number, callback: ResponseCallback<Picture>): void {
    host.takePicture(maxWidth, maxHeight, wrap(callback));
  },

  scan(preferFrontCamera: boolean, callback: ResponseCallback): void {
    host.scan(preferFrontCamera, wrap(callback));
  },

  /** Tells a failure itself; after that, and when the user gives up, `onCancel` runs. */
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

  /** Scans, and opens the confirmation or the payment that the code stands for. */
  scanQrCodeAndProcess(isReceiving = false, onCancel?: (text: string) => void): void {
    DeviceHelper.scanQrCode((text) => followScannedCode(text, isReceiving), onCancel);
  },

  shareUrl(subject: string, text: string, url: string, callback: ResponseCallback): void {
    host.shareUrl(subject, text, url, wrap(callback));
  },

  /** Answers `latitude` and `longitude` as JSON. */
  getCurrentPosition(callback: ResponseCallback): void {
    host.getCurrentPosition(wrap(callback));
  },

  /** The code takes the place of what the element held. */
  async generateQrCode(element: HTMLElement, text: string): Promise<void> {
    const { drawQrCode } = await import('./drawQrCode');
    const side = Math.min(host.getMainContentHeight(), host.getMainContentWidth()) / 2;
    element.replaceChildren(drawQrCode(text, Math.floor(side)));
  },

  /** Answers the id of the next tag as hexadecimal text. */
  addTagDiscoveredListener(callback: DeferredPlatformResponseCallback): void {
    const listener: ListenerCallback = { ...wrap(callback), ready: () => callback.onReady() };
    host.addTagDiscoveredListener(listener);
  },

  saveBiometricSecret(key: string, secret: string, callback: ResponseCallback): void {
    host.saveBiometricSecret(key, secret, wrap(callback));
  },

  /** Answers the secret once the phone has recognised the user. */
  verifyBiometricSecret(key: string, message: string, callback: ResponseCallback): void {
    host.verifyBiometricSecret(key, message, wrap(callback));
  },

  removeBiometricSecret(key: string, callback: ResponseCallback): void {
    host.removeBiometricSecret(key, wrap(callback));
  },

  /** The texts of the phone's own biometric dialog, as JSON. */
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

  /** Waits for a card and answers its challenge and token as JSON. */
  startExternalAuthenticate(keyNumber: number, forFormat: boolean, callback: ResponseCallback): void {
    useCard(callback, (plugin, answer) => plugin.startExternalAuthenticate(keyNumber, forFormat, answer));
  },

  finishExternalAuthenticate(challenge: string, sessionKey: string, callback: ResponseCallback): void {
    useCard(callback, (plugin, answer) => plugin.finishExternalAuthenticate(challenge, sessionKey, answer));
  },
};

type Question = (plugin: MobilePlugin, answer: DeviceCallback) => void;

function probe(callback: ResponseCallback, question: Question): void {
  if (host.isMobile && host.mobilePlugin) question(host.mobilePlugin, wrap(callback));
  else callback.onSuccess('false');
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

/** Some plugins fail with an object instead of a text. */
function toText(error: unknown): string {
  if (error instanceof Error) return error.message;
  return typeof error === 'string' ? error : (JSON.stringify(error) ?? '');
}
