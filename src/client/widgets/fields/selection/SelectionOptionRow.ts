/*
 * Shows one option and keeps whether it is ticked. The state lives in `selected`, so the list can
 * tick and read rows that have no elements yet; the first access to `element` builds them and then
 * shows the state. Depending on the options, the row gets a check box, a radio button or no check
 * at all. A tap first updates the row if it has a check, and then runs `onSelected`, where the
 * list adapts the other rows.
 */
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
  /** Creates the element that shows the option. */
  readonly createContent: () => HTMLElement;
  readonly styleNames?: readonly string[];
  readonly isMulti: boolean;
  readonly isDisabled: boolean;
  /** The name of the list's radio buttons, if it has any. */
  readonly radioGroup: string | null;
  /** Runs after every tap, unless the row is disabled. */
  readonly onSelected: () => void;
  /** Runs when the user removes the option. Without it, the row has no icon for that. */
  readonly onRemove?: (() => void) | null;
}

/** One option in the list of a selection. Its element is built when the list opens, because most lists never do. */
export class SelectionOptionRow<O> extends AbstractWidget {
  readonly option: O;
  private readonly info = element('div', 'rowInfoContainer');
  private readonly line = element('div', 'row');
  private check: CheckField | null = null;
  private isBuilt = false;
  private selected = false;

  constructor(private readonly options: SelectionOptionRowOptions<O>) {
    super();
    this.option = options.option;
  }

  override get element(): HTMLElement {
    if (!this.isBuilt) {
      // Set before building, because `build` reaches this getter again, for example through
      // `showSelected`, and would otherwise call itself without end.
      this.isBuilt = true;
      this.build();
    }
    return super.element;
  }

  isSelected(): boolean {
    return this.selected;
  }

  setSelected(isSelected: boolean): void {
    this.selected = isSelected;
    // Before that, touching the element would build it. `build` picks up the stored state at its
    // end.
    if (this.isBuilt) this.showSelected();
  }

  private build(): void {
    const { createContent, isDisabled, styleNames = [], onRemove } = this.options;
    const content = createContent();
    this.line.append(this.info);
    this.initWidget(createBlock('containerButton', this.line));
    this.addStyleName(...styleNames);
    this.check = createCheck(this.options, content);
    if (this.check) this.addCheck(this.check);
    // A radio button has received the content as its own label, so adding it here would take it
    // away from there.
    if (!(this.check instanceof RadioButtonField)) {
      content.classList.add('optionLabel');
      this.info.append(content);
    }
    if (isDisabled) this.setDependentStyle('disabled', true);
    else this.takeTaps();
    // The icon's label includes the text of `info`, so the content has to be in place by now.
    if (onRemove) this.addRemoveIcon(onRemove);
    // Comes last, since it needs the check and the "aria-pressed" attribute that the steps above
    // create.
    if (this.selected) this.showSelected();
  }

  private showSelected(): void {
    const isSelected = this.selected;
    this.check?.setValue(isSelected);
    this.element.classList.toggle('row-active', isSelected && !(this.check instanceof RadioButtonField));
    // Only enabled rows without a check have this attribute; in the others, the check tells its
    // own state or there is nothing to press.
    if (this.info.hasAttribute('aria-pressed')) this.info.setAttribute('aria-pressed', String(isSelected));
  }

  private addRemoveIcon(onRemove: () => void): void {
    const icon = glyphButton(
      'rowIcon rowRemove',
      Icon.CROSS,
      `${message('UI.remove')}: ${this.info.textContent}`,
    );
    ComponentEventHelper.addTapHandler(icon, onRemove, true);
    // Placed beside `info` and not in it, so a tap on the icon doesn't reach the click listener
    // that selects the row.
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
    // With a check, the click takes the way through `onClick`. Without one, the row keeps its
    // state and leaves the change to `onSelected`.
    info.addEventListener('click', () => (check ? check.click() : this.options.onSelected()));
    if (check) return;
    makeButton(info);
    info.setAttribute('aria-pressed', 'false');
  }

  private onClick(check: CheckField): void {
    // Has to precede `onSelected`, because the list reads the new state there to adapt parent and
    // children.
    this.setSelected(check.getValue());
    this.options.onSelected();
  }
}

function createCheck<O>(
  { isMulti, isDisabled, radioGroup }: SelectionOptionRowOptions<O>,
  content: HTMLElement,
): CheckField | null {
  // The order decides: a disabled row has no check in any mode, and a radio group wins over
  // `isMulti`.
  if (isDisabled) return null;
  if (radioGroup) return new RadioButtonField(radioGroup, content);
  if (!isMulti) return null;
  const box = new CheckBoxField();
  box.setLabelledBy(content);
  return box;
}
