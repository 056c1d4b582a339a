/*
 * Gives the rating pages their common parts: multi-line text fields, the save and remove buttons,
 * and the way a change ends. A subclass builds its form with `createTextArea` and `createActions`,
 * and its button handlers end in `finish`.
 */
import { Page } from '@/client/ui/Page';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Optional } from '@/client/widgets/core/parts';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import type { Call } from '@/rest/ask';

/** Base of the pages for a reference and for a payment feedback. */
export abstract class RatingDetailsPage extends Page {
  protected readonly id = this.parameters.getText('id');

  protected createTextArea(
    label: PlainKey,
    property: string,
    text: string | undefined,
    use: 'required' | 'optional' | 'readOnly',
  ): TextAreaField {
    // Only `required` registers the field as mandatory. An `optional` field stays editable, so it
    // differs from `readOnly` only further below.
    const field = this.inputs.registerField(new TextAreaField(message(label)), property, use === 'required');
    field.setRows(3);
    field.setText(text ?? null);
    field.setReadOnly(use === 'readOnly');
    return field;
  }

  protected createActions(
    save: () => unknown,
    removal: Optional<{ question: PlainKey; remove: () => unknown }>,
  ): ActionPanel {
    return new ActionPanel(
      { key: 'UI.save', onTap: save },
      removal && {
        key: 'UI.remove',
        isSecondary: true,
        // The removal runs only after the user has confirmed the question. Without a `removal`,
        // the panel has just the save button.
        onTap: () => this.notificationHandler.confirm(message(removal.question), removal.remove),
      },
    );
  }

  /** Sends the change, and shows the notice on the previous page. */
  protected async finish<Request>(
    call: Call<Request, unknown>,
    request: NoInfer<Request>,
    notice: PlainKey,
  ): Promise<void> {
    // If the call fails, the next line isn't reached, so the page stays open with what the user
    // has entered.
    await this.write(call, request);
    this.backWithInfo(message(notice));
  }
}
