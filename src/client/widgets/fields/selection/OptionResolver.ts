/** Everything that a widget needs to know about an option. */
export interface OptionResolver<O> {
  getText(option: O): string;
  /** Whether the option is selected by default. */
  isSelected(option: O): boolean;
  /** Whether the option may be chosen. */
  isEnabled(option: O): boolean;
  /** Whether two objects stand for the same option. */
  matches(option: O, other: O): boolean;
  /** The name of the option's category. */
  getGroup(option: O): string | null;
  getParent(option: O): O | null;
  /** An additional style name for the option's row. */
  getStyleName(option: O): string;
}

const DEFAULTS: Omit<OptionResolver<unknown>, 'getText'> = {
  isSelected: () => false,
  isEnabled: () => true,
  matches: (option, other) => option === other,
  getGroup: () => null,
  getParent: () => null,
  getStyleName: () => '',
};

/** Creates a resolver from the function for the text. The other functions have defaults. */
export function optionResolver<O>(
  getText: (option: O) => string,
  others: Partial<OptionResolver<O>> = {},
): OptionResolver<O> {
  return { ...(DEFAULTS as Omit<OptionResolver<O>, 'getText'>), ...others, getText };
}
