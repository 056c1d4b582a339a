import { nameOf, valuesOf } from '@/rest/model/enums/serverEnum';
import type { TranslationKey } from './MobileKeys';
import { lookUp } from './TranslationHelper';

/** The text key of each constant of an enum. */
export type EnumKeys<Constant extends string> = Readonly<Record<Constant, TranslationKey>>;

/** Translates the constants of one enum. Without a constant the result is null. */
export interface TranslationHandler<Constant extends string> {
  readonly constants: readonly Constant[];
  getKey(constant: Constant): TranslationKey;
  getKey(constant: Constant | null | undefined): TranslationKey | null;
  translate(constant: Constant, ...args: readonly unknown[]): string;
  translate(constant: Constant | null | undefined, ...args: readonly unknown[]): string | null;
}

/** Translates the constants of an enum that has different texts in different places. */
export interface UsageTranslationHandler<Usage extends string, Constant extends string> {
  getKey(usage: Usage, constant: Constant): TranslationKey;
  getKey(usage: Usage | null | undefined, constant: Constant | null | undefined): TranslationKey | null;
  translate(usage: Usage, constant: Constant, ...args: readonly unknown[]): string;
  translate(
    usage: Usage | null | undefined,
    constant: Constant | null | undefined,
    ...args: readonly unknown[]
  ): string | null;
}

// Lets the bundler drop handlers that nobody uses:
/** @__NO_SIDE_EFFECTS__ */
export function translationHandler<Constant extends string>(
  keys: EnumKeys<Constant>,
): TranslationHandler<Constant> {
  const getKey = (constant: string | null | undefined) => find<TranslationKey>(keys, constant);
  return {
    constants: Object.keys(keys) as Constant[],
    getKey,
    translate: (constant: string | null | undefined, ...args: readonly unknown[]) =>
      translate(getKey(constant), args),
  } as TranslationHandler<Constant>;
}

// Lets the bundler drop handlers that nobody uses:
/** @__NO_SIDE_EFFECTS__ */
export function usageTranslationHandler<Usage extends string, Constant extends string>(
  usages: Readonly<Record<Usage, EnumKeys<Constant>>>,
): UsageTranslationHandler<Usage, Constant> {
  const getKey = (usage: string | null | undefined, constant: string | null | undefined) =>
    find<TranslationKey>(find<EnumKeys<Constant>>(usages, usage), constant);
  return {
    getKey,
    translate: (usage: string | null, constant: string | null, ...args: readonly unknown[]) =>
      translate(getKey(usage, constant), args),
  } as UsageTranslationHandler<Usage, Constant>;
}

/**
 * The text keys of an enum, each made of the prefix and the name of the constant.
 * @__NO_SIDE_EFFECTS__
 */
export function keysByName<Enum extends Readonly<Record<string, string>>, Prefix extends string>(
  type: Enum,
  prefix: `${Prefix}${keyof Enum & string}` extends TranslationKey ? Prefix : never,
): EnumKeys<Enum[keyof Enum]> {
  const entries = valuesOf(type).map((constant) => [constant, `${prefix}${nameOf(type, constant)}`]);
  return Object.fromEntries(entries) as EnumKeys<Enum[keyof Enum]>;
}

function find<T>(table: Readonly<Record<string, T>> | null, name: string | null | undefined): T | null {
  return (name != null && table?.[name]) || null;
}

function translate(key: TranslationKey | null, args: readonly unknown[]): string | null {
  return key && lookUp(key, args);
}
