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
  /** The choice can be taken back, and a sole option isn't chosen by itself. */
  readonly isClearable?: boolean;
  readonly rowResolver?: RowResolver<O>;
  /** A popup of the owner's making. */
  readonly optionList?: SelectionOptionList<O>;
}

/** A box that shows what is chosen, and opens the list of options. */
export abstract class AbstractSelectionField<O, V> extends InputField<V, HTMLButtonElement> {
  /** As they were when the user last confirmed, or a value was set. */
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
    optionList.setOptionMode(mode);
    optionList.addChangeHandler(() => {
      this.readSelection();
      Field.fireChangeEvent(this);
    });
  }

  /** What stands in the box while there are options. */
  protected abstract createValueWidget(isReadOnly: boolean): Content;

  /** Ticks the rows of a value, and no others. */
  protected abstract selectValue(value: V | null): void;

  protected abstract selectFirstOption(fire: boolean): void;

  override setValue(value: V | null): void {
    this.selectValue(value);
    this.readSelection();
  }

  /** A sole option may be another one than what is stored, and the user can't choose it himself. */
  override isChanged(): boolean {
    return super.isChanged() || this.picksSoleOption();
  }

  getOptionList(): SelectionOptionList<O> {
    return this.optionList;
  }

  /** Of the popup. */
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

  /** What was chosen stays so as far as it is still offered. A sole option leaves nothing to choose. */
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

  /** Until the next `setOptions`. */
  setReadOnly(): void {
    this.showReadOnly(true);
    this.setRequired(false);
    this.showValue();
  }

  clearSelection(): void {
    this.optionList.unselectAll();
    this.readSelection();
  }

  /** For the constructors of subclasses, whose own members must stand before anything is drawn. */
  protected configure(options: SelectionOptions<O>): void {
    if (options.isClearable) this.setClearable(true);
    if (options.rowResolver) this.setRowResolver(options.rowResolver);
    configureChoice(this, options);
    this.showValue();
  }

  protected openOptions(): void {
    if (this.hasOptions()) this.optionList.setVisible(true);
  }

  /** With its category, which only the list would show otherwise. */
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
    // Names the box where there is no label.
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
