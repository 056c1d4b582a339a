import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';

/** A field whose value the server finds by what the user has typed. */
interface LookUpField extends AbstractWidget {
  /** Whether the field holds a text by which nothing was found so far. */
  hasOpenText(): boolean;
  /**
   * Looks the text up at once. Throws if nothing is found by it, after marking the field. False if the user has gone on
   * typing meanwhile, or has asked again.
   */
  lookUpTyped(): Promise<boolean>;
}

const MARK = 'data-look-up';
const fields = new WeakMap<Element, LookUpField>();

export function registerLookUp(field: LookUpField): void {
  field.element.setAttribute(MARK, '');
  fields.set(field.element, field);
}

function findOpen(): LookUpField[] {
  return [...document.querySelectorAll(`[${MARK}]`)]
    .flatMap((element) => fields.get(element) ?? [])
    .filter((field) => field.isVisible() && field.hasOpenText());
}

/** Whether a field on the page holds a text by which nothing was found so far. */
export function hasOpenLookUps(): boolean {
  return findOpen().length > 0;
}

/**
 * Call this before the fields of a page are read to be sent: a text that was typed just now isn't looked up yet, and
 * its field would count as empty. Runs the action at once if there is no such text, and never if nothing is found by it.
 * @param wait waits for the look-ups
 */
export function afterLookUps(
  action: () => unknown,
  wait = <T>(lookUp: () => Promise<T>): Promise<T> => lookUp(),
): unknown {
  const open = findOpen();
  if (open.length === 0) return action();
  const lookUp = () => Promise.all(open.map((field) => field.lookUpTyped()));
  return wait(lookUp).then((outcomes) => (outcomes.every(Boolean) ? action() : undefined));
}
