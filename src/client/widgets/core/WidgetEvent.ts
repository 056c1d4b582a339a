import type { AbstractWidget } from './AbstractWidget';

/** Ends what was registered. */
export type Registration = () => void;

/** An event that widgets fire on themselves. The elements around them don't hear it. */
export class WidgetEvent {
  constructor(private readonly type: string) {}

  fire(widget: AbstractWidget): void {
    widget.element.dispatchEvent(new Event(this.type, { cancelable: true }));
  }

  /** Events of the same type that rise from inside the widget don't count. */
  addHandler(widget: AbstractWidget, handler: () => void): Registration {
    const { element } = widget;
    return listen(element, this.type, (event) => {
      if (event.target === element) handler();
    });
  }
}

/** The typed text has settled. */
export const InstantChangeEvent = new WidgetEvent('instantchange');

/** A long task of the widget has ended. */
export const FinishEvent = new WidgetEvent('finish');

export function listen(target: EventTarget, type: string, listener: (event: Event) => void): Registration {
  target.addEventListener(type, listener);
  return () => target.removeEventListener(type, listener);
}
