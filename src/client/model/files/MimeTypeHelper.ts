import { FileMimeTypeEnum } from '@/rest/model/enums';

/** Documents of all other kinds are applications' files. */
const PATTERNS: Partial<Record<FileMimeTypeEnum, string>> = {
  [FileMimeTypeEnum.AUDIO]: 'audio/*',
  [FileMimeTypeEnum.HTML]: 'text/html',
  [FileMimeTypeEnum.IMAGE]: 'image/*',
  [FileMimeTypeEnum.TEXT]: 'text/plain',
  [FileMimeTypeEnum.VIDEO]: 'video/*',
};

export const MimeTypeHelper = {
  /** What a file input offers for a kind of file; null for any file. */
  getAcceptPattern(type: FileMimeTypeEnum): string | null {
    if (type === FileMimeTypeEnum.OTHERS) return null;
    return PATTERNS[type] ?? 'application/*';
  },
};
