import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper, makeButton } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { CheckBoxField } from '@/client/widgets/fields/choice/CheckBoxField';
import type { CheckField } from '@/client/widgets/fields/choice/CheckField';
import { RadioButtonField } from '@/client/widgets/fields/choice/RadioButtonField';

export interface SelectionOptionRowOptions<O> {
  readonly option: O;
  /** The element that shows the option. */
  readonly content: HTMLElement;
  readonly isMulti: boolean;
  readonly isDisabled: boolean;
  /** The name of the list's radio buttons, if it has any. */
  readonly radioGroup: string | null;
  /** Runs after every tap, unless the row is disabled. */
  readonly onSelected: () => void;
}

/** One option in the list of a selection. */
export class SelectionOptionRow<O> extends AbstractWidget {
  readonly option: O;
  private readonly info = element('div', 'rowInfoContainer');
  private readonly line = element('div', 'row');
  private readonly check: CheckField | null;
  private readonly onSelected: () => void;
  private selected = false;

  constructor(options: SelectionOptionRowOptions<O>) {
    super();
    const { option, content, isDisabled, onSelected } = options;
    this.option = option;
    this.onSelected = onSelected;
    this.line.append(this.info);
    const panel = createBlock('containerButton', this.line);
    this.initWidget(panel);
    this.check = createCheck(options);
    if (this.check) this.addCheck(this.check);
    if (!(this.check instanceof RadioButtonField)) {
      content.classList.add('optionLabel');
      this.info.append(content);
    }
    if (isDisabled) this.setDependentStyle('disabled', true);
    else this.takeTaps();
  }

  isSelected(): boolean {
    return this.selected;
  }

  setSelected(isSelected: boolean): void {
    this.selected = isSelected;
    this.check?.setValue(isSelected);
    this.element.classList.toggle('row-active', isSelected && !(this.check instanceof RadioButtonField));
    if (this.info.hasAttribute('aria-pressed')) this.info.setAttribute('aria-pressed', String(isSelected));
  }

  addRemoveIcon(onRemove: () => void): void {
    const icon = glyphButton(
      'rowIcon rowRemove',
      Icon.CROSS,
      `${message('UI.remove')}: ${this.info.textContent}`,
    );
    ComponentEventHelper.addTapHandler(icon, onRemove, true);
    this.line.append(icon);
  }

  private addCheck(check: CheckField): void {
    check.addStyleName('optionCheck');
    check.addClickHandler(() => this.onClick(check));
    this.info.append(check.element);
  }

  private takeTaps(): void {
    const { check, info } = this;
    ComponentEventHelper.addPressedStyle(this, 'containerButton-active');
    info.addEventListener('click', () => (check ? check.click() : this.onSelected()));
    if (check) return;
    makeButton(info);
    info.setAttribute('aria-pressed', 'false');
  }

  private onClick(check: CheckField): void {
    this.setSelected(check.getValue());
    this.onSelected();
  }
}

function createCheck<O>(options: SelectionOptionRowOptions<O>): CheckField | null {
  const { content, isMulti, isDisabled, radioGroup } = options;
  if (isDisabled) return null;
  if (radioGroup) return new RadioButtonField(radioGroup, content);
  if (!isMulti) return null;
  const box = new CheckBoxField();
  box.setLabelledBy(content);
  return box;
}
