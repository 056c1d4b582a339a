import { message } from '@/client/utils/text/TranslationHelper';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { Field } from '@/client/widgets/fields/Field';
import { Html } from '@/utils/Html';

export const HINT_STYLES =
  'infoBox infoBoxLabelSpace infoBoxLabelNormalLeft infoBoxLabelBordered infoBoxLabelColored textClip';

/** A box that explains what to do. By default it asks the user to select one of the options below it. */
export class HintField extends Field<string | Html> {
  private readonly content = new ContentHTML();

  constructor(text: string | Html | null = null) {
    super();
    this.initWidget(this.content);
    this.element.className = HINT_STYLES;
    this.setText(text ?? message('UI.pleaseSelectOption'));
  }

  setText(text: string | Html): void {
    this.content.setHtml(Html.of(text));
  }

  override getValue(): Html {
    return this.content.html;
  }

  override setValue(text: string | Html | null): void {
    this.setText(text ?? '');
  }
}
