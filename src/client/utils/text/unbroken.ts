import { Html } from '@/utils/Html';

/**
 * A short value within a sentence, such as an amount, that no line break parts. Like the other arguments of texts, it
 * has a direction of its own.
 */
export function unbroken(value: string): Html {
  return value ? Html.format`<span class="unbroken" dir="auto">${value}</span>` : Html.EMPTY;
}
