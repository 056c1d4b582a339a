/** Runs when the watched element enters the document. Returns the function to run when the element leaves it. */
type ShownAction = () => () => void;

interface Watch {
  readonly action: ShownAction;
  leave: (() => void) | null;
}

/** The attribute of a page that is in the document only to be laid out, and isn't visible yet. */
export const UNSEEN = 'data-unseen';

// Weak references, so that an element can be garbage-collected once the application no longer uses it.
const watches = new WeakMap<Element, Watch[]>();
const watched = new Set<WeakRef<Element>>();
let observer: MutationObserver | undefined;

/**
 * Limits something outside an element, such as a listener on the window or a timer, to the time that the element is in
 * the document. Listeners on the element itself don't need this.
 */
export function whileShown(element: Element, action: ShownAction): void {
  if (!observer) {
    observer = new MutationObserver(followAll);
    observer.observe(document.documentElement, { childList: true, attributeFilter: [UNSEEN], subtree: true });
  }
  const own = watches.get(element);
  if (own) own.push({ action, leave: null });
  else {
    watches.set(element, [{ action, leave: null }]);
    watched.add(new WeakRef(element));
  }
  follow(element);
}

export function isShown(element: Element): boolean {
  return element.isConnected && !element.closest(`[${UNSEEN}]`);
}

function followAll(): void {
  for (const reference of watched) {
    const element = reference.deref();
    if (element) follow(element);
    else watched.delete(reference);
  }
}

function follow(element: Element): void {
  for (const watch of watches.get(element) ?? []) {
    if (isShown(element) === (watch.leave !== null)) continue;
    if (watch.leave) {
      const leave = watch.leave;
      watch.leave = null;
      leave();
    } else {
      watch.leave = watch.action();
    }
  }
}
