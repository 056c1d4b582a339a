import { toObject } from '@/client/utils/store/values';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';

/** The stored data of an older version, which the migrations convert to the current format. */
export interface OldData {
  readonly backup: JsonObject;
  /** The data that must stay on this device. */
  readonly noBackup: JsonObject;
  /** Reads an item that the old version left in the local storage. */
  getItem(key: string): string | null;
  /** True if a password for biometric login was dropped, since it can't be migrated. */
  biometricLoginRemoved: boolean;
}

/** Reads an object. Old versions stored objects as texts; newer ones may have converted some entries already. */
export function readObject(value: unknown): JsonObject | null {
  return toObject(typeof value === 'string' ? JSONUtils.parse<unknown>(value, null) : value);
}
