import { toObject } from '@/client/utils/store/values';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';

/** What former versions left on the device, on its way into today's form. */
export interface OldData {
  readonly backup: JsonObject;
  /** What belongs to this very device. */
  readonly noBackup: JsonObject;
  /** The local storage as it was found. */
  getItem(key: string): string | null;
  /** A password that the phone's biometrics released can't be taken over. */
  biometricLoginRemoved: boolean;
}

/** Old versions stored objects as texts; an entry that a newer one touched is an object already. */
export function readObject(value: unknown): JsonObject | null {
  return toObject(typeof value === 'string' ? JSONUtils.parse<unknown>(value, null) : value);
}
