import { host } from '@/host/HostLibrary';
import { migrateToFileBackup } from './migrateToFileBackup';
import { migrateToMultiUser } from './migrateToMultiUser';
import {
  migrateFileToTypedJSON,
  migrateToFileBackupSplit,
  migrateToRemoveCountryList,
} from './migrateToSplitFiles';
import type { OldData } from './OldData';

interface Step {
  /** The version whose format the step produces. */
  readonly target: readonly [major: number, minor: number, patch: number];
  readonly run: (data: OldData) => void;
}

const STEPS: Readonly<Record<string, Step>> = {
  migrateToFileBackup: { target: [2, 4, 1], run: migrateToFileBackup },
  migrateToMultiUser: { target: [2, 6, 0], run: migrateToMultiUser },
  migrateToFileBackupSplit: { target: [2, 7, 0], run: migrateToFileBackupSplit },
  migrateFileToTypedJSON: { target: [2, 7, 0], run: migrateFileToTypedJSON },
  migrateToRemoveCountryList: { target: [2, 7, 0], run: migrateToRemoveCountryList },
};

/** Converts the data of an older version to the current format. Returns whether anything had to be converted. */
export function migrate(data: OldData, version: string): boolean {
  const due = Object.entries(STEPS).filter(([, { target }]) => isAppOlderThan(target, version));
  for (const [name, { target, run }] of due) {
    host.log(`Running migration '${name}' from ${version} -> ${target.join('.')}...`);
    run(data);
  }
  return due.length > 0;
}

/** An invalid version counts as older than any other. A suffix, as in "2.15.2-beta", is ignored. */
export function isAppOlderThan(target: Step['target'], version: string): boolean {
  const [core = ''] = /^[\d.]+/.exec(version) ?? [];
  const parts = core.split('.');
  const numbers = [parts[0], parts[1], parts.length === 3 ? parts[2] : '0'].map((part = '') =>
    /^\d+$/.test(part) ? Number(part) : Number.NaN,
  );
  if (numbers.some(Number.isNaN)) return true;
  const at = target.findIndex((number, index) => number !== numbers[index]);
  return at >= 0 && (numbers[at] ?? 0) < (target[at] ?? 0);
}
