import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { Field } from '@/client/widgets/fields/Field';
import { InputField } from '@/client/widgets/fields/InputField';
import type { RowResolver } from '@/client/widgets/lists/RowResolver';
import { isBlank } from '@/utils/MobileUtils';
import type { Comparator } from './Comparator';
import { type ChoiceOptions, configureChoice } from './configureChoice';
import type { OptionResolver } from './OptionResolver';
import { popupOpener } from './popupOpener';
import { type OptionMode, SelectionOptionList } from './SelectionOptionList';

export interface SelectionOptions<O> extends ChoiceOptions<O> {
  /** Lets the user clear the selection. If false, an option that is the only one is selected automatically. */
  readonly isClearable?: boolean;
  readonly rowResolver?: RowResolver<O>;
  /** The popup that lists the options. If missing, a standard one is used. */
  readonly optionList?: SelectionOptionList<O>;
}

/** A box that shows the selected options, and opens the list of options. */
export abstract class AbstractSelectionField<O, V> extends InputField<V, HTMLButtonElement> {
  /** The selected options. What the user ticks in the popup counts only once they confirm it there. */
  protected selectedValues: readonly O[] = [];
  private readonly valuePanel = element('span', 'selectionfieldLabel');
  private readonly readOnlyPanel = element(
    'div',
    'infoBoxLabelNormalLeft labelTopSpace inputTextfield-readOnly',
  );
  private isClearable = false;
  private isReadOnly = false;

  constructor(
    mode: OptionMode,
    protected readonly optionList = new SelectionOptionList<O>(),
  ) {
    super(popupOpener('selectionfield'), 'selection');
    this.input.append(this.valuePanel, glyph(Icon.SELECTION, 'select'));
    this.input.addEventListener('click', () => this.openOptions());
    this.input.dataset.opens = '';
    optionList.setOptionMode(mode);
    optionList.addChangeHandler(() => {
      this.readSelection();
      Field.fireChangeEvent(this);
    });
  }

  /** Creates what the box shows. It isn't called while there are no options. */
  protected abstract createValueWidget(isReadOnly: boolean): Content;

  /** Selects the options that the value consists of, and unselects all others. */
  protected abstract selectValue(value: V | null): void;

  protected abstract selectFirstOption(fire: boolean): void;

  override setValue(value: V | null): void {
    this.selectValue(value);
    this.readSelection();
  }

  /** A sole option is selected automatically. This counts as a change: the server may have stored another value. */
  override isChanged(): boolean {
    return super.isChanged() || this.picksSoleOption();
  }

  getOptionList(): SelectionOptionList<O> {
    return this.optionList;
  }

  /** Sets the title of the popup that lists the options. */
  setTitle(text: string): void {
    this.optionList.setTitle(text);
  }

  setOptionResolver(resolver: OptionResolver<O>): void {
    this.optionList.setOptionResolver(resolver);
  }

  setRowResolver(resolver: RowResolver<O>): void {
    this.optionList.setRowResolver(resolver);
  }

  setComparator(comparator: Comparator<O>): void {
    this.optionList.setComparator(comparator);
  }

  setClearable(isClearable: boolean): void {
    this.isClearable = isClearable;
    this.optionList.setClearSelectionVisible(isClearable);
  }

  /**
   * Keeps the selected options that are still offered. If a field that can't be cleared gets only one option, it
   * selects that option and becomes read-only.
   */
  setOptions(options: readonly O[] | null): void {
    const value = this.selectedValues.length > 0 ? this.getValue() : null;
    this.optionList.setOptions(options);
    this.optionList.renderOptions();
    if (value !== null) this.selectValue(value);
    this.showReadOnly(false);
    this.readSelection();
    if (!this.picksSoleOption()) return;
    this.selectFirstOption(false);
    this.setReadOnly();
  }

  /** The next `setOptions` makes the field editable again. */
  setReadOnly(): void {
    this.showReadOnly(true);
    this.setRequired(false);
    this.showValue();
  }

  clearSelection(): void {
    this.optionList.unselectAll();
    this.readSelection();
  }

  /** Subclasses call this in their constructor. This class can't: showing the value needs the subclass's properties. */
  protected configure(options: SelectionOptions<O>): void {
    if (options.isClearable) this.setClearable(true);
    if (options.rowResolver) this.setRowResolver(options.rowResolver);
    configureChoice(this, options);
    this.showValue();
  }

  protected openOptions(): void {
    if (this.hasOptions()) this.optionList.setVisible(true);
  }

  /** The text of an option with its category, which is a heading in the list and would be missing in the box. */
  protected describe(option: O): string {
    const category = option === null ? null : this.optionList.getOptionResolver()?.getGroup(option);
    const text = this.optionList.getText(option);
    return isBlank(category) ? text : `${category} - ${text}`;
  }

  protected getDefaults(): O[] | null {
    const resolver = this.optionList.getOptionResolver();
    return resolver && this.optionList.getOptions().filter((option) => resolver.isSelected(option));
  }

  protected showValue(): void {
    const value = this.hasOptions()
      ? elementOf(this.createValueWidget(this.isReadOnly))
      : element('span', '', message('UI.noAvailableOptions'));
    (this.isReadOnly ? this.readOnlyPanel : this.valuePanel).replaceChildren(value);
    setDependentStyle(this.valuePanel, 'placeholder', this.selectedValues.length === 0);
    // Screen readers read the title if the field has no label.
    this.input.title = value.textContent ?? '';
  }

  protected hasOptions(): boolean {
    return this.optionList.getOptions().length > 0;
  }

  private picksSoleOption(): boolean {
    return !this.isClearable && this.optionList.getOptions().length === 1;
  }

  private readSelection(): void {
    this.selectedValues = this.optionList.getSelectedValues();
    this.showValue();
  }

  private showReadOnly(isReadOnly: boolean): void {
    this.isReadOnly = isReadOnly;
    if (isReadOnly) this.input.replaceWith(this.readOnlyPanel);
    else this.readOnlyPanel.replaceWith(this.input);
    for (const style of ['hasTextField', 'readOnly']) this.element.classList.toggle(style, isReadOnly);
  }
}
