import type { UserData } from '@/rest/model/common/MobileData';
import { noBackup } from './documents';
import { changeEntry, type Readers, readEntry, type Values } from './entries';
import { toNumber, toObject, toText } from './values';

/** The stored credentials and data of the device as a point of sale. */
const MEMBERS = {
  posData: toObject<UserData>,
  accessClientId: toText,
  accessClientValue: toText,
  accessClientPrefix: toText,
  accessClientOwnerId: toText,
  scaleFactor: toNumber,
} satisfies Readers;

export type PosEntry = Values<typeof MEMBERS>;

/**
 * Whether the application runs as a point of sale. If the file with the stored mode can be read only after the start,
 * that mode is ignored until the next start.
 */
let posMode = false;

export function isPosMode(): boolean {
  return posMode;
}

export function startInStoredMode(): void {
  posMode = Boolean(noBackup.data.posMode);
}

export function changePosMode(on: boolean): void {
  posMode = on;
  noBackup.set({ posMode: on });
}

export function getPosEntry(): PosEntry {
  return readEntry(MEMBERS, noBackup.data.pos);
}

export function hasAccessClient(): boolean {
  return getPosEntry().accessClientValue !== null;
}

export function changePosEntry(changes: Partial<PosEntry>): void {
  noBackup.change((data) => {
    data.pos = changeEntry(MEMBERS, data.pos, changes);
  });
}
