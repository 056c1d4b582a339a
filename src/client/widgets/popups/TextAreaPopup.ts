/*
 * Shows a title, a text area, and buttons to submit or cancel. Submitting hands the text to
 * `onSubmit`, while cancelling drops it without a call. The popup keeps no result of its own, so
 * the callback is the one way to get the text.
 */
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { Popup } from './Popup';
import { popupTitle } from './popupTitle';

export interface TextAreaPopupOptions {
  readonly title: string;
  readonly placeholder: string;
  readonly submitLabel: string;
  /** Gets the typed text, after the popup has closed. */
  readonly onSubmit: (text: string) => void;
}

/** Asks for a text of several lines. */
export class TextAreaPopup extends Popup {
  /** A touch beside the popup would lose the typed text. */
  override closesOnOutsideClick = false;

  constructor({ title, placeholder, submitLabel, onSubmit }: TextAreaPopupOptions) {
    super(title);
    const field = new TextAreaField();
    field.setPlaceholder(placeholder);
    const form = new FormPanel();
    form.addFormStyle('smallSpace');
    form.add(field);
    const submit = () => {
      // Closing first lets `onSubmit` open another popup without having it hidden again. The field
      // can still be read afterwards, because this closure holds it.
      this.setVisible(false);
      // The value is passed on unchecked, so the callback has to deal with an empty text.
      onSubmit(field.getValue());
    };
    const actions = new ActionPanel(
      new ActionButton({ text: submitLabel, id: 'submit', onTap: submit }),
      new ActionButton({ key: 'UI.cancel', isSecondary: true, onTap: () => this.setVisible(false) }),
    );
    actions.addFormStyle('smallSpace');
    this.addContent(popupTitle(title), form, actions);
  }
}
