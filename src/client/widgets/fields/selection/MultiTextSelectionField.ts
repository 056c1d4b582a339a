import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { trimToEmpty } from '@/utils/MobileUtils';
import { ChipsField } from './ChipsField';

/** Texts that are typed one after the other, such as the addresses of an invitation. */
export class MultiTextSelectionField extends ChipsField<string, TextField> {
  private maxItems = 0;

  constructor(label: string | null = null) {
    super(label, new TextField());
    const box = this.inner;
    const addTyped = () => this.enter(box.getText());
    box.element.classList.replace('inputWrapper', 'inputWrapper-noSpace');
    box.setAction(Icon.ADD, label ?? message('UI.confirm'), addTyped);
    box.addChangeHandler(() => afterPress(addTyped));
  }

  /**
   * Includes the text that is still in the input: on some phones, a tap on a button doesn't fire the input's change
   * event.
   */
  override getValue(): string[] {
    const typed = trimToEmpty(this.inner.getText());
    return this.accepts(typed) ? [...super.getValue(), typed] : super.getValue();
  }

  askForEmails(): void {
    this.inner.setInputType('email');
  }

  /** @param count the maximum number of texts, or 0 for no limit */
  setMaxItems(count: number): void {
    this.maxItems = count;
    this.showInner();
  }

  override updateValue(text: string | null): void {
    const entry = trimToEmpty(text);
    this.inner.setText('');
    if (this.accepts(entry)) this.addChip(entry, this.resolveItem(entry));
  }

  protected resolveItem(text: string): HTMLElement {
    return element('span', '', text);
  }

  protected override takesMore(): boolean {
    return this.maxItems <= 0 || this.chips.size < this.maxItems;
  }

  private accepts(entry: string): boolean {
    return entry !== '' && this.takesMore() && !this.chips.has(entry);
  }
}

/**
 * Runs the command or, while the user is pressing a button, waits for the end of the press. Pressing takes the focus
 * from the input, whose text then becomes a chip: a new line of chips would move the button away from the finger.
 */
function afterPress(command: () => void): void {
  if (document.body.matches(':active'))
    window.addEventListener('mouseup', command, { once: true, capture: true });
  else command();
}
