/*
 * Shows a pad for a PIN with a given number of digits, below a title and above the buttons that
 * the caller passes in. The step neither checks nor stores what is typed: the caller reads it with
 * `getPin` and can empty the pad with `clear` for another try.
 */
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { OfferedButton } from '@/client/widgets/buttons/createButtons';
import { AuthenticationField } from '@/client/widgets/confirmation/AuthenticationField';
import { PinPadField } from '@/client/widgets/confirmation/inputs/PinPadField';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';

/** The pad on which a new PIN is typed, or typed again. */
export class PinEntryStep extends AbstractWidget {
  private readonly field: AuthenticationField;

  constructor(title: PlainKey, digits: number, ...buttons: readonly OfferedButton[]) {
    super();
    this.field = new AuthenticationField(PinPadField.createPinInput(digits), { isPlain: true });
    const form = new FormPanel(this.field).addFormStyle('mediumSpace');
    form.showTitle(messageHtml(title));
    this.initWidget(column(form, new ActionPanel(...buttons).addFormStyle('smallSpace')));
  }

  /**
   * Never null: if the field has no value, the fallback string is returned instead.
   */
  getPin(): string {
    return this.field.getValue() ?? '';
  }

  clear(): void {
    this.field.clear();
  }
}
