import { FileMimeType } from '@/client/model/files/FileMimeType';
import { message } from './TranslationHelper';

/** Names the files that an upload accepts: known kinds by their name, other types as they are. */
export function getAcceptedTypeNames(types: ReadonlySet<string> | null): string[] {
  const others = new Set(types);
  const kinds = Object.entries(FileMimeType) as [FileMimeType, readonly string[]][];
  const names = kinds.flatMap(([kind, kindTypes]) => {
    // Every type is struck off the rest, so no short circuit.
    const accepted = kindTypes.filter((type) => others.delete(type));
    return accepted.length > 0 ? [message(`UI.mimeType.${kind}`)] : [];
  });
  return [...names, ...[...others].sort()];
}
