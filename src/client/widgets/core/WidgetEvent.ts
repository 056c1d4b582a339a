import type { AbstractWidget } from './AbstractWidget';

/** Call it to remove the registered handler. */
export type Registration = () => void;

/** An event that a widget fires on its own element. It doesn't bubble. */
export class WidgetEvent {
  constructor(private readonly type: string) {}

  fire(widget: AbstractWidget): void {
    widget.element.dispatchEvent(new Event(this.type, { cancelable: true }));
  }

  /** Ignores the browser's own events of the same type, such as "change", which bubble up from inputs in the widget. */
  addHandler(widget: AbstractWidget, handler: () => void): Registration {
    const { element } = widget;
    return listen(element, this.type, (event) => {
      if (event.target === element) handler();
    });
  }
}

/** Fired by text fields once the user has stopped typing, and by number fields on every keystroke. */
export const InstantChangeEvent = new WidgetEvent('instantchange');

/** Fired when a long task of the widget, such as an upload, has ended. */
export const FinishEvent = new WidgetEvent('finish');

export function listen(target: EventTarget, type: string, listener: (event: Event) => void): Registration {
  target.addEventListener(type, listener);
  return () => target.removeEventListener(type, listener);
}
