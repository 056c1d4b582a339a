import { FileMimeTypeEnum } from '@/rest/model/enums';

/** The kinds of files whose MIME types don't begin with "application/". */
const PATTERNS: Partial<Record<FileMimeTypeEnum, string>> = {
  [FileMimeTypeEnum.AUDIO]: 'audio/*',
  [FileMimeTypeEnum.HTML]: 'text/html',
  [FileMimeTypeEnum.IMAGE]: 'image/*',
  [FileMimeTypeEnum.TEXT]: 'text/plain',
  [FileMimeTypeEnum.VIDEO]: 'video/*',
};

export const MimeTypeHelper = {
  /** The `accept` attribute of a file input for this kind of file; null accepts any file. */
  getAcceptPattern(type: FileMimeTypeEnum): string | null {
    if (type === FileMimeTypeEnum.OTHERS) return null;
    return PATTERNS[type] ?? 'application/*';
  },
};
