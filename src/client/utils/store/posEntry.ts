import type { UserData } from '@/rest/model/common/MobileData';
import { noBackup } from './documents';
import { changeEntry, type Readers, readEntry, type Values } from './entries';
import { toNumber, toObject, toText } from './values';

/** The device as a point of sale: what it authenticates with, and its data. */
const MEMBERS = {
  posData: toObject<UserData>,
  accessClientId: toText,
  accessClientValue: toText,
  accessClientPrefix: toText,
  accessClientOwnerId: toText,
  scaleFactor: toNumber,
} satisfies Readers;

export type PosEntry = Values<typeof MEMBERS>;

/** The mode of this run; a file that is read late doesn't change it. */
let posMode = false;

export function isPosMode(): boolean {
  return posMode;
}

export function startInStoredMode(): void {
  posMode = Boolean(noBackup.data.posMode);
}

export function changePosMode(on: boolean): void {
  posMode = on;
  noBackup.change((data) => {
    data.posMode = on;
  });
}

export function getPosEntry(): PosEntry {
  return readEntry(MEMBERS, noBackup.data.pos);
}

export function changePosEntry(changes: Partial<PosEntry>): void {
  noBackup.change((data) => {
    data.pos = changeEntry(MEMBERS, data.pos, changes);
  });
}
