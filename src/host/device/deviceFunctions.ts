import { writeToBluetoothDevice } from './bluetooth';
import { takePicture } from './camera';
import { loadFileData, setFileData } from './dataFiles';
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
import { encode, isEncodingSupported } from './encode';
import * as keychain from './keychain';
import * as pdf from './pdf';
import * as SecretStore from './SecretStore';
import { exitApp, getDisplayMetrics } from './system';
import * as tags from './tags';

ArrayBuffer.isView ??= (value: unknown): value is ArrayBufferView =>
  (value as ArrayBufferView | null)?.buffer instanceof ArrayBuffer;

/** What the core, server content and plugins reach by name. */
export const deviceFunctions = {
  ...keychain,
  ...pdf,
  ...SecretStore,
  ...tags,
  b64toBlob,
  blobToB64,
  download,
  downloadPrinterData,
  encode,
  ensureDownloadsFolder,
  exitApp,
  getDisplayMetrics,
  getDownloadLocation,
  getStorageLocation,
  html5FileDownload,
  isEncodingSupported,
  loadFileData,
  setFileData,
  takePicture,
  writeToBluetoothDevice,
};
