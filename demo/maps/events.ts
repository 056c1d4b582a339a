/**
 * Keeps listeners for the named events of any object and calls them in the order in which they
 * were added. The weak map doesn't keep a source alive.
 */
type Listener = (...values: unknown[]) => void;

interface Registration {
  remove(): void;
}

const registered = new WeakMap<object, Set<{ readonly name: string; readonly listener: Listener }>>();

export const event = {
  addListener(source: object, name: string, listener: Listener): Registration {
    const entry = { name, listener };
    const entries = (registered.get(source) ?? new Set()).add(entry);
    registered.set(source, entries);
    return { remove: () => entries.delete(entry) };
  },

  removeListener: (registration: Registration): void => registration.remove(),

  trigger(source: object, name: string, ...values: unknown[]): void {
    // Goes through a copy, so a listener can add or remove others without changing who is called
    // this time.
    for (const entry of [...(registered.get(source) ?? [])]) {
      if (entry.name === name) entry.listener(...values);
    }
  },
};

export class EventSource {
  addListener(name: string, listener: Listener): Registration {
    return event.addListener(this, name, listener);
  }
}
