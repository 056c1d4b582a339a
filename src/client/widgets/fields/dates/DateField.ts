import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { stop } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { Field } from '@/client/widgets/fields/Field';
import { InputField } from '@/client/widgets/fields/InputField';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { DateTime } from '@/rest/model/json/DateTime';

/** How long a tap that closes the keyboard disables the input, in ms: the same tap must not open the picker. */
const PICKER_PAUSE = 100;

const MOUSE = '(hover: hover) and (pointer: fine)';

/**
 * A day, selected in the phone's own picker and shown in the server's format. It is never converted between time zones.
 */
export class DateField extends InputField<DateTime> {
  private readonly box = element('div', 'dateBoxContainer');
  private readonly placeholder = element('span', 'dateBoxPlaceholder');
  private readonly shownDate = element('span', 'dateBoxValueholder');
  private readonly readOnlyLabel = new LabelField();
  /** The last date that was complete, or empty. */
  private complete = '';

  constructor() {
    super(element('input', 'inputTextfield'));
    const { input } = this;
    input.type = 'date';
    input.max = '9999-12-31';
    this.readOnlyLabel.addStyleName('inputTextfield-readOnly');
    this.box.append(glyph(Icon.CALENDAR, 'dateBoxSelect'), this.placeholder, this.shownDate, input);
    this.element.append(this.box);
    input.addEventListener('focus', (event) => this.onFocus(event));
    input.addEventListener('click', (event) => this.openPicker(event));
    // When a day is typed, WebKit fires the change event only on blur.
    input.addEventListener('input', () => this.showValue());
    input.addEventListener('blur', () => this.restoreUnfinished());
    input.addEventListener('change', () => {
      this.showValue();
      Field.fireChangeEvent(this);
    });
    this.showValue();
  }

  override getValue(): DateTime | null {
    return DateTime.read(this.input.value);
  }

  /** Runs no change handler. */
  override setValue(date: DateTime | null): void {
    this.input.value = date?.toString().split('T')[0] ?? '';
    this.showValue();
  }

  setPlaceholder(text: string | null): void {
    this.placeholder.textContent = text;
    this.setUnseenLabel(text);
  }

  /** This can't be undone. */
  setReadOnly(): void {
    this.input.readOnly = true;
    this.box.hidden = true;
    this.getRightContainer().hidden = true;
    this.element.append(this.readOnlyLabel.element);
    this.addStyleName('readOnly');
  }

  private onFocus(event: Event): void {
    if (this.input.readOnly) return;
    if (!document.getElementById('keyboard')?.offsetHeight) {
      this.placeholder.hidden = true;
      return;
    }
    // The picker would open below the closing keyboard, so this tap only closes the keyboard.
    this.input.disabled = true;
    setTimeout(() => {
      this.input.disabled = false;
    }, PICKER_PAUSE);
    ScriptBridge.hideKeyboard();
    stop(event);
  }

  /** In some desktop browsers, only a click on a small icon would open the picker. */
  private openPicker(event: Event): void {
    if (this.input.readOnly || !matchMedia(MOUSE).matches || !this.input.showPicker) return;
    // Else the browser's own icon could close the picker again.
    event.preventDefault();
    this.input.showPicker();
  }

  /** In a desktop browser the user can leave a date without its day. Sent as empty, it would erase the stored one. */
  private restoreUnfinished(): void {
    const isUnfinished = this.input.validity.badInput;
    if (isUnfinished) this.input.value = this.complete;
    this.showValue();
    if (isUnfinished) Field.fireChangeEvent(this);
  }

  private showValue(): void {
    if (!this.input.validity.badInput) this.complete = this.input.value;
    const date = this.getValue();
    const text = formatter().formatDate(date);
    this.placeholder.hidden = date !== null;
    this.shownDate.hidden = date === null;
    this.shownDate.textContent = text;
    this.readOnlyLabel.setText(text);
  }
}
