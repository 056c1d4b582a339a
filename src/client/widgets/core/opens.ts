import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { GivenParameters } from '@/client/model/Parameters';
import { PAGES_FROM_INSIDE } from '@/client/model/pagesFromInside';
import { shell } from '@/client/utils/shell';

/** Pages that can act as soon as they open: a complete payment without a confirmation is sent at once. */
const ACTING_PAGES: readonly MobilePageAnchor[] = [
  ...PAGES_FROM_INSIDE,
  'PAYMENTS',
  'MAKE_PAYMENT',
  'RUN_CUSTOM_OPERATION',
  'RUN_CUSTOM_WIZARD',
];

const openers = new WeakSet<object>();

/**
 * A tap handler that only opens a page. Controls with such a handler are soon ready for a tap after they have appeared;
 * all others could do something that the user hasn't seen.
 * @param getParameters gets the item of the tapped row
 */
export function opens<T = void>(
  anchor: MobilePageAnchor,
  getParameters: (item: T) => GivenParameters | null = () => null,
): (item: T) => void {
  const open = (item: T) => shell().navigation.open(anchor, getParameters(item));
  return ACTING_PAGES.includes(anchor) ? open : onlyOpens(open);
}

/**
 * Marks a tap handler that opens a page, or a list or fields within the page, and does nothing else. The keys of keypads
 * count as such, too.
 */
export function onlyOpens<Handler extends object>(open: Handler): Handler {
  openers.add(open);
  return open;
}

/** Tells the guard against double taps (`clickbuster`) whether the control only opens something. */
export function markOpener(control: Element, onTap: object | null): void {
  control.toggleAttribute('data-opens', onTap !== null && openers.has(onTap));
}
