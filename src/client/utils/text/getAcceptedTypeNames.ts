import { FileMimeType } from '@/client/model/files/FileMimeType';
import { message } from './TranslationHelper';

/** The names of the file types that an upload accepts. Types without a name are returned as they are. */
export function getAcceptedTypeNames(types: ReadonlySet<string> | null): string[] {
  const others = new Set(types);
  const kinds = Object.entries(FileMimeType) as [FileMimeType, readonly string[]][];
  const names = kinds.flatMap(([kind, kindTypes]) => {
    // `filter` rather than `some`, since `some` would stop at the first accepted type, and leave the rest in `others`.
    const accepted = kindTypes.filter((type) => others.delete(type));
    return accepted.length > 0 ? [message(`UI.mimeType.${kind}`)] : [];
  });
  return [...names, ...[...others].sort()];
}
