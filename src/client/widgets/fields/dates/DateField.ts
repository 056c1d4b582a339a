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

/** Long enough for the tap that closed the keyboard to end, in ms. */
const PICKER_PAUSE = 100;

/** A day, chosen in the phone's own picker and shown in the server's format. No zone ever shifts it. */
export class DateField extends InputField<DateTime> {
  private readonly box = element('div', 'dateBoxContainer');
  private readonly placeholder = element('span', 'dateBoxPlaceholder');
  private readonly shownDate = element('span', 'dateBoxValueholder');
  private readonly readOnlyLabel = new LabelField();

  constructor() {
    super(element('input', 'inputTextfield'));
    const { input } = this;
    input.type = 'date';
    input.max = '9999-12-31';
    this.readOnlyLabel.addStyleName('inputTextfield-readOnly');
    this.box.append(glyph(Icon.CALENDAR, 'dateBoxSelect'), this.placeholder, this.shownDate, input);
    this.element.append(this.box);
    input.addEventListener('focus', (event) => this.onFocus(event));
    // WebKit tells of a typed day's change only when the field is left.
    input.addEventListener('input', () => this.showValue());
    input.addEventListener('blur', () => this.showValue());
    input.addEventListener('change', () => {
      this.showValue();
      Field.fireChangeEvent(this);
    });
    this.showValue();
  }

  override getValue(): DateTime | null {
    return DateTime.read(this.input.value);
  }

  /** Tells no handler. */
  override setValue(date: DateTime | null): void {
    this.input.value = date?.toString().split('T')[0] ?? '';
    this.showValue();
  }

  setPlaceholder(text: string | null): void {
    this.placeholder.textContent = text;
    // A date input has no placeholder of its own that a screen reader could say.
    this.input.title = text ?? '';
  }

  /** There is no way back. */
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
    // The picker would open under the closing keyboard: this tap only closes it.
    this.input.disabled = true;
    setTimeout(() => {
      this.input.disabled = false;
    }, PICKER_PAUSE);
    ScriptBridge.hideKeyboard();
    stop(event);
  }

  private showValue(): void {
    const date = this.getValue();
    const text = formatter().formatDate(date);
    this.placeholder.hidden = date !== null;
    this.shownDate.hidden = date === null;
    this.shownDate.textContent = text;
    this.readOnlyLabel.setText(text);
  }
}
