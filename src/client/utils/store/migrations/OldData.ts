import { toObject } from '@/client/utils/store/values';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';

/** The stored data of an older version, which the migrations convert to the current format. */
export interface OldData {
  readonly backup: JsonObject;
  /** The data that must stay on this device: the phone's backups leave them out. */
  readonly noBackup: JsonObject;
  /** Reads an item that the old version left in the local storage. */
  getItem(key: string): string | null;
  /** True if a password for biometric login was dropped, since it can't be migrated. */
  biometricLoginRemoved: boolean;
}

/** Reads a stored object. Old versions stored some objects as JSON texts. */
export function readObject(value: unknown): JsonObject | null {
  return toObject(typeof value === 'string' ? JSONUtils.parse<unknown>(value, null) : value);
}
