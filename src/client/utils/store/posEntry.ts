import type { UserData } from '@/rest/model/MobileData';
import { noBackup } from './documents';
import { toNumber, toObject, toText } from './values';

/** The device as a point of sale: what it authenticates with, and its data. */
export interface PosEntry {
  readonly posData: UserData | null;
  readonly accessClientId: string | null;
  readonly accessClientValue: string | null;
  readonly accessClientPrefix: string | null;
  readonly accessClientOwnerId: string | null;
  readonly scaleFactor: number | null;
}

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
  return readPosEntry(noBackup.data.pos);
}

export function changePosEntry(changes: Partial<PosEntry>): void {
  noBackup.change((data) => {
    const { scaleFactor, ...entry } = { ...readPosEntry(data.pos), ...changes };
    data.pos = scaleFactor === null ? entry : { ...entry, scaleFactor };
  });
}

function readPosEntry(value: unknown): PosEntry {
  const pos = toObject(value);
  return {
    posData: toObject<UserData>(pos?.posData),
    accessClientId: toText(pos?.accessClientId),
    accessClientValue: toText(pos?.accessClientValue),
    accessClientPrefix: toText(pos?.accessClientPrefix),
    accessClientOwnerId: toText(pos?.accessClientOwnerId),
    scaleFactor: toNumber(pos?.scaleFactor),
  };
}
