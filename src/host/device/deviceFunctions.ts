/*
 * Merges the exports of the device modules into one object, so an export's name is also the name
 * it is called by. Of two equal names, the module spread later wins.
 */
import * as bluetooth from './bluetooth';
import * as camera from './camera';
import * as dataFiles from './dataFiles';
import * as downloads from './downloads';
import * as keychain from './keychain';
import * as pdf from './pdf';
import * as position from './position';
import * as SecretStore from './SecretStore';
import * as scanner from './scanner';
import * as sharing from './sharing';
import * as system from './system';
import * as tags from './tags';

// Fills in `isView` only where it is lacking; null gives false.
ArrayBuffer.isView ??= (value: unknown): value is ArrayBufferView =>
  (value as ArrayBufferView | null)?.buffer instanceof ArrayBuffer;

/** The device functions that the core, server content and plugins call by name. */
export const deviceFunctions = {
  ...bluetooth,
  ...camera,
  ...dataFiles,
  ...downloads,
  ...keychain,
  ...pdf,
  ...position,
  ...scanner,
  ...SecretStore,
  ...sharing,
  ...system,
  ...tags,
};
