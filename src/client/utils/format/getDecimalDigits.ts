import { JsonHelper } from '@/rest/model/json/JsonHelper';

const DEFAULT_DECIMALS = 2;
const MAX_DECIMALS = 9;

/** How many decimals the amounts of a currency have, or the values of a custom field. */
export function getDecimalDigits(definition: { readonly decimalDigits?: number } | null | undefined): number {
  const digits = JsonHelper.getInteger(definition, 'decimalDigits') ?? DEFAULT_DECIMALS;
  return Math.min(Math.max(digits, 0), MAX_DECIMALS);
}
