import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { Html, setContent } from '@/utils/Html';

export const HINT_STYLES =
  'infoBox infoBoxLabelSpace infoBoxLabelNormalLeft infoBoxLabelBordered infoBoxLabelColored textClip';

/** A box that explains what to do. By default it asks the user to select one of the options below it. */
export class HintField extends Field<string | Html> {
  constructor(text: string | Html | null = null) {
    super();
    this.initWidget(element('div'));
    this.element.className = HINT_STYLES;
    this.setText(text ?? message('UI.pleaseSelectOption'));
  }

  setText(text: string | Html): void {
    setContent(this.element, text);
  }

  override getValue(): Html {
    return Html.trust(this.element.innerHTML);
  }

  override setValue(text: string | Html | null): void {
    this.setText(text ?? '');
  }
}
