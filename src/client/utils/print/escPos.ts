/** The commands of receipt printers. A command that sets something is followed by the value. */
export const EscPosCommand = {
  /** Initialises the printer. */
  ESC_At: [0x1b, 0x40],
  /** Sets the alignment. */
  ESC_a: [0x1b, 0x61],
  LF: [0x0a],
  /** Sets the character table. */
  ESC_t: [0x1b, 0x74],
  /** Sets the style. */
  ESC_ExclamationMark: [0x1b, 0x21],
  /** Sets the size. */
  GS_ExclamationMark: [0x1d, 0x21],
  /** Begins double-byte characters. */
  FS_Ampersand: [0x1c, 0x26],
  /** Ends double-byte characters. */
  FS_Dot: [0x1c, 0x2e],
} as const;
export type EscPosCommand = (typeof EscPosCommand)[keyof typeof EscPosCommand];

export const TextAlignType = { LEFT: 0, CENTER: 1, RIGHT: 2 } as const;
export type TextAlignType = (typeof TextAlignType)[keyof typeof TextAlignType];

export const FontStyle = { NORMAL: 0, EMPHASIZED: 0x08, UNDERLINE: 0x80 } as const;
export type FontStyle = (typeof FontStyle)[keyof typeof FontStyle];

export const FontSize = {
  NORMAL: 0x00,
  NORMAL_WIDTH_DOUBLE_HEIGHT: 0x01,
  DOUBLE_WIDTH_NORMAL_HEIGHT: 0x10,
  DOUBLE_WIDTH_DOUBLE_HEIGHT: 0x11,
} as const;
export type FontSize = (typeof FontSize)[keyof typeof FontSize];
