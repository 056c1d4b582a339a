import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { uniqueName } from '@/client/widgets/core/uniqueName';
import { type ChoiceOptions, configureChoice } from '@/client/widgets/fields/selection/configureChoice';
import { AbstractGroupField } from './AbstractGroupField';
import type { CheckField } from './CheckField';
import { RadioButtonField } from './RadioButtonField';

/** A group of radio buttons, with which the user selects one option. */
export class RadioButtonGroupField<O> extends AbstractGroupField<O, O> {
  private readonly groupName: string;
  private readonly readOnlyPanel = element('div');
  private selectsFirstByDefault = true;
  private extraClickHandler: (() => void) | null = null;

  constructor(name: string, options: ChoiceOptions<O> = {}) {
    super('radiogroup');
    this.groupName = uniqueName(name);
    // The name may come from the server, and a style name can't contain blanks.
    this.setDependentStyle(name.replace(/\s/g, ''), true);
    this.readOnlyPanel.hidden = true;
    this.element.append(this.readOnlyPanel);
    configureChoice(this, options);
  }

  override getValue(): O | null {
    return this.getTicked()[0] ?? null;
  }

  /** A value that isn't among the options changes nothing. */
  override setValue(value: O | null): void {
    this.selectValues([value]);
  }

  setSelectFirstByDefault(selectsFirst: boolean): void {
    this.selectsFirstByDefault = selectsFirst;
  }

  /** The handler runs on a tap on an option. Call this before the options are set. */
  setExtraClickHandler(handler: () => void): void {
    this.extraClickHandler = handler;
  }

  /**
   * Selects the default option. If there is none and `selectsFirstByDefault` is set, selects the first option and runs
   * the change handlers, whatever `fire` says.
   */
  selectDefault(fire: boolean): boolean {
    if (!this.selectDefaults(fire) && this.selectsFirstByDefault) this.selectFirst(true);
    return true;
  }

  /** @param holder the element that shows the text of the selected option */
  setReadOnly(isReadOnly: boolean, holder: Content | null = null, hasReadOnlyStyle = true): void {
    const texts = this.getTicked().map((option) => element('span', '', this.getText(option)));
    const wrapper = holder && texts.length > 0 ? elementOf(holder) : null;
    wrapper?.replaceChildren(...texts);
    this.readOnlyPanel.replaceChildren(...(wrapper ? [wrapper] : texts));
    this.readOnlyPanel.hidden = !isReadOnly;
    this.readOnlyPanel.classList.toggle('inputTextfield-readOnly', hasReadOnlyStyle);
    this.optionsPanel.hidden = isReadOnly;
    this.element.classList.toggle('readOnly', isReadOnly);
    this.setRequired(false);
  }

  protected createOptionLabel(text: string, _option: O): HTMLElement {
    return element('span', '', text);
  }

  protected override createOptionWidget(text: string, option: O): RadioButtonField {
    const button = new RadioButtonField(this.groupName, this.createOptionLabel(text, option));
    button.addStyleName('radioGroupButton');
    button.addClickHandler(() => this.tick(button));
    if (this.extraClickHandler) button.addClickHandler(this.extraClickHandler);
    return button;
  }

  /** Also clears the other buttons: the browser does this only for buttons that are in the document. */
  protected override tick(ticked: CheckField): void {
    for (const button of this.widgets.keys()) button.setValue(button === ticked);
  }
}
