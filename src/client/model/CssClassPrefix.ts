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

/** Prefixes of the class names by which a theme can style or hide a single operation, page, field and so on. */
export const CssClassPrefix = {
  ...PREFIXES,

  /** Without a name and an id: the class name that stands for all items of the kind. */
  getCssClass(prefix: CssClassPrefix, internalName?: string | null, id?: string | null): string {
    // A class name can't contain spaces.
    return `${prefix}-${internalName ?? id ?? 'all'}`.replace(/\s/g, '');
  },
};
