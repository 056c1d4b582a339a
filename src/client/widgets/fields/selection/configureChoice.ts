import type { Comparator } from './Comparator';
import type { OptionResolver } from './OptionResolver';

/** The settings of all selection fields. An option for "all" or "none" is null, which `O` has to include. */
export interface ChoiceOptions<O> {
  readonly label?: string | null;
  readonly resolver?: OptionResolver<O>;
  readonly comparator?: Comparator<O>;
  readonly options?: readonly O[];
}

interface Choice<O> {
  setLabel(label: string | null): void;
  setOptionResolver(resolver: OptionResolver<O>): void;
  setComparator(comparator: Comparator<O>): void;
  setOptions(options: readonly O[]): void;
}

/** Applies the settings that are given. The options come last, because rendering them uses the other settings. */
export function configureChoice<O>(field: Choice<O>, settings: ChoiceOptions<O>): void {
  const { label, resolver, comparator, options } = settings;
  if (label) field.setLabel(label);
  if (resolver) field.setOptionResolver(resolver);
  if (comparator) field.setComparator(comparator);
  if (options) field.setOptions(options);
}
