import { writeToBluetoothDevice } from './bluetooth';
import * as camera from './camera';
import * as dataFiles from './dataFiles';
import {
  b64toBlob,
  blobToB64,
  download,
  downloadPrinterData,
  ensureDownloadsFolder,
  getDownloadLocation,
  getStorageLocation,
  html5FileDownload,
} from './downloads';
import * as keychain from './keychain';
import * as pdf from './pdf';
import * as position from './position';
import * as SecretStore from './SecretStore';
import * as scanner from './scanner';
import { shareUrl } from './sharing';
import { exitApp, getDisplayMetrics } from './system';
import * as tags from './tags';

ArrayBuffer.isView ??= (value: unknown): value is ArrayBufferView =>
  (value as ArrayBufferView | null)?.buffer instanceof ArrayBuffer;

/** The device functions that the core, server content and plugins call by name. */
export const deviceFunctions = {
  ...camera,
  ...dataFiles,
  ...keychain,
  ...pdf,
  ...position,
  ...scanner,
  ...SecretStore,
  ...tags,
  b64toBlob,
  blobToB64,
  download,
  downloadPrinterData,
  ensureDownloadsFolder,
  exitApp,
  getDisplayMetrics,
  getDownloadLocation,
  getStorageLocation,
  html5FileDownload,
  shareUrl,
  writeToBluetoothDevice,
};
