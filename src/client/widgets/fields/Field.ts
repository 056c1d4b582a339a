import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { type Registration, WidgetEvent } from '@/client/widgets/core/WidgetEvent';
import { createRequiredMark } from './Required';

export const ChangeEvent = new WidgetEvent('change');

/** Tells `keepStored` that the value has changed, without running the change handlers. */
export const SilentChangeEvent = new WidgetEvent('silentchange');

/** Runs the listener at each change of a field in this element. */
export function listenToChanges(element: HTMLElement, listener: (event: Event) => void): void {
  // The events of inner fields don't bubble, but can be captured.
  for (const type of ['input', 'change', 'silentchange']) element.addEventListener(type, listener, true);
}

/** Base of all fields: pages and forms use it to read and fill a field, and to mark it as required or wrong. */
export abstract class Field<T> extends AbstractWidget {
  private propertyNames: readonly string[] = [];
  private required = false;
  private requiredMark: HTMLElement | null = null;
  /** Whether the field still shows the stored value. Null in forms for something new. */
  private showsStored: boolean | null = null;

  abstract getValue(): T | null;
  abstract setValue(value: T | null): void;

  /** Runs the change handlers. Call this for a value that changes without the change event of a native input. */
  static fireChangeEvent(widget: AbstractWidget): void {
    ChangeEvent.fire(widget);
  }

  addChangeHandler(handler: () => void): Registration {
    return ChangeEvent.addHandler(this, handler);
  }

  /**
   * For forms that edit something stored; call it once the field is filled. A field may show less than the server has
   * stored, so until the user changes the field, the stored value is sent back as it came.
   */
  keepStored(): void {
    if (this.showsStored === null) {
      listenToChanges(this.element, () => {
        this.showsStored = false;
      });
    }
    this.showsStored = true;
  }

  /** Call this when the server has refused the stored value: from then on, saving sends what the field shows. */
  dropStored(): void {
    if (this.showsStored) this.showsStored = false;
  }

  /** Whether saving sends what the field shows. False only while it shows a stored value that nobody has changed. */
  isChanged(): boolean {
    return this.showsStored !== true;
  }

  /** Whether the user has changed a stored value. */
  isEdited(): boolean {
    return this.showsStored === false;
  }

  /** The names under which the server reports a value of this field as wrong. */
  getPropertyNames(): readonly string[] {
    return this.propertyNames;
  }

  setPropertyNames(names: readonly string[]): void {
    this.propertyNames = names;
  }

  isRequired(): boolean {
    return this.required;
  }

  setRequired(required: boolean): void {
    this.required = required;
    if (this.requiredMark) this.requiredMark.hidden = !required;
    this.marked?.setRequired(required);
  }

  markAsError(): void {
    this.setError(true);
  }

  clearValidationError(): void {
    this.setError(false);
  }

  setError(isWrong: boolean): void {
    this.marked?.setError(isWrong);
  }

  /** The field within this one, if there is one that shows whether a value is required or wrong. */
  protected get marked(): Field<unknown> | null {
    return null;
  }

  /** The star that marks a required field. Subclasses insert it before the label; the styles show it after. */
  protected getRightContainer(): HTMLElement {
    if (!this.requiredMark) {
      this.requiredMark = createRequiredMark();
      this.requiredMark.hidden = true;
    }
    return this.requiredMark;
  }
}
