/** Kinds of files, each with its MIME types. */
export const FileMimeType = {
  TEXT: ['text/plain'],
  HTML: ['text/html'],
  PDF: ['application/pdf'],
  RTF: ['application/rtf', 'text/richtext'],
  MS_WORD: [
    'application/msword',
    'application/mswrite',
    'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  ],
  MS_EXCEL: ['application/vnd.ms-excel', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  MS_POWERPOINT: [
    'application/vnd.ms-powerpoint',
    'application/vnd.openxmlformats-officedocument.presentationml.presentation',
    'application/vnd.openxmlformats-officedocument.presentationml.slideshow',
  ],
  OD_TEXT: ['application/vnd.oasis.opendocument.text'],
  OD_SPREADSHEET: ['application/vnd.oasis.opendocument.spreadsheet'],
  OD_PRESENTATION: ['application/vnd.oasis.opendocument.presentation'],
  IMAGE: ['image/gif', 'image/jpeg', 'image/pjpeg', 'image/png', 'image/x-png', 'image/bmp', 'image/webp'],
  AUDIO: [
    'audio/mpeg',
    'audio/mpeg3',
    'audio/mp3',
    'audio/x-mpeg-3',
    'audio/x-wav',
    'audio/x-aiff',
    'audio/x-midi',
    'audio/ogg',
    'audio/flac',
    'audio/webm',
  ],
  VIDEO: ['video/mpeg', 'video/quicktime', 'video/x-msvideo', 'video/ogg', 'video/webm'],
  OTHER: [],
} as const satisfies Readonly<Record<string, readonly string[]>>;
/**
 * The kinds themselves, such as `PDF`, not their MIME types; `FileMimeType[kind]` gives those. As
 * the type derives from the table, a new entry extends it without further changes, and `satisfies`
 * keeps the keys from widening to any string. A kind can have several types, as `RTF` has two, so
 * compare with the whole list. `OTHER` has an empty list, so a search by MIME type never arrives
 * at it.
 */
export type FileMimeType = keyof typeof FileMimeType;
