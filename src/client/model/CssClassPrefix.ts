const PREFIXES = {
  OPERATION: 'op',
  RECORD: 'rt',
  MOBILE_PAGE: 'mp',
  WIZARD: 'wz',
  WIZARD_STEP: 'wzs',
  MENU_ACTION: 'ha',
  CUSTOM_FIELD: 'cf',
  FORM_FIELD: 'ff',
} as const;

export type CssClassPrefix = (typeof PREFIXES)[keyof typeof PREFIXES];

/** What the server defines carries a style of its own, by which a theme can dress or hide it. */
export const CssClassPrefix = {
  ...PREFIXES,

  /** With neither name nor id, the style of all items of the kind. */
  getCssClass(prefix: CssClassPrefix, internalName?: string | null, id?: string | null): string {
    // An element refuses a style with a blank in it.
    return `${prefix}-${internalName ?? id ?? 'all'}`.replace(/\s/g, '');
  },
};
