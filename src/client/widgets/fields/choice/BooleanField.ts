import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { Field } from '@/client/widgets/fields/Field';
import { LabelledField } from '@/client/widgets/fields/LabelledField';
import type { Html } from '@/utils/Html';
import { CheckBoxField } from './CheckBoxField';

export interface BooleanFieldOptions {
  readonly label?: string | Html | null;
  /** True shows a check box before the label, false a switch after it. The default is true, but false for sections. */
  readonly checkBoxFirst?: boolean;
  /** Shows an arrow in place of the box, for a value that says whether something is unfolded. */
  readonly collapsable?: boolean;
  /** Makes the field the heading of rows that can be folded, independently of its value. */
  readonly section?: boolean;
}

/** A field for a yes-or-no value, shown as a check box, a switch or an arrow. */
export class BooleanField extends LabelledField<boolean> {
  private readonly checkBox = new CheckBoxField();
  private readonly readOnlyText = element('div', 'inputTextfield-readOnly');
  private readonly arrow = element('button', 'select');
  private readonly isCheckBoxFirst: boolean;
  private readonly isCollapsable: boolean;
  private readonly isSection: boolean;
  private isExpanded = false;
  private sectionContent: readonly Content[] = [];
  private onExpand: (() => void) | null = null;

  constructor(options: BooleanFieldOptions = {}) {
    super('booleanField');
    const { label = null, section = false, collapsable = false, checkBoxFirst = !section } = options;
    this.isCheckBoxFirst = checkBoxFirst;
    this.isCollapsable = collapsable && !section;
    this.isSection = section;
    this.addCheckBox();
    this.readOnlyText.hidden = true;
    this.element.append(this.readOnlyText);
    if (section || collapsable) this.addArrow();
    else if (checkBoxFirst) this.label.element.className = 'customCheckLabel';
    this.label.element.addEventListener('click', (event) => this.onLabelClick(event));
    this.setLabel(label);
  }

  override getValue(): boolean {
    return this.checkBox.getValue();
  }

  override setValue(value: boolean | null): void {
    this.checkBox.setValue(value);
    this.showValue();
  }

  override setLabel(text: string | Html | null): void {
    super.setLabel(text);
    if (this.isCheckBoxFirst) this.removeStyleName('hasTitle');
  }

  useFieldLabelStyle(): void {
    this.label.element.className = 'fieldLabel';
  }

  setEnabled(isEnabled: boolean): void {
    this.checkBox.setEnabled(isEnabled);
  }

  /** Shows or hides the box or switch. Without one, a section is only a heading. */
  setCheckBoxVisible(isVisible: boolean): void {
    this.checkBox.setVisible(isVisible);
  }

  setReadOnly(isReadOnly: boolean): void {
    this.setEnabled(!isReadOnly);
    this.setCheckBoxVisible(!isReadOnly && !this.isCollapsable);
    // A section keeps its arrow, which only folds its rows. The arrow of a collapsable field would change the value.
    if (this.isCollapsable) Object.assign(this.arrow, { hidden: isReadOnly, disabled: isReadOnly });
    this.showValue();
    this.readOnlyText.hidden = !isReadOnly;
    for (const style of ['readOnly', 'hasTextField']) this.element.classList.toggle(style, isReadOnly);
    this.getRightContainer().hidden = isReadOnly || !this.isRequired();
  }

  setSectionContent(widgets: readonly Content[], onExpand: (() => void) | null = null): void {
    this.sectionContent = widgets;
    this.onExpand = onExpand;
    this.setExpanded(this.isExpanded);
  }

  collapseSection(): void {
    if (this.isSection) this.setExpanded(false);
  }

  protected override get marked(): Field<unknown> | null {
    return this.checkBox;
  }

  private addCheckBox(): void {
    const { checkBox, label } = this;
    checkBox.addStyleName('customCheck');
    checkBox.setDependentStyle('switch', !this.isCheckBoxFirst);
    checkBox.setLabelledBy(label.element);
    checkBox.setVisible(!this.isCollapsable);
    checkBox.addClickHandler(() => Field.fireChangeEvent(this));
    if (this.isCheckBoxFirst) label.element.before(checkBox.element);
    else label.element.after(checkBox.element);
  }

  private addArrow(): void {
    this.addStyleName(this.isSection ? 'booleanField-section' : 'collapsable');
    this.useFieldLabelStyle();
    this.arrow.setAttribute('aria-labelledby', this.label.element.id);
    this.arrow.addEventListener('click', () => this.onArrowClick());
    this.element.append(this.arrow);
    this.showArrow(false);
  }

  private onLabelClick({ target }: Event): void {
    // A tap on a link in the label opens the link, and doesn't tick the box.
    if (target instanceof Element && target.closest('a, .anchor')) return;
    if (this.isSection || this.isCollapsable) this.arrow.click();
    else this.checkBox.click();
  }

  private onArrowClick(): void {
    if (this.isSection) {
      this.setExpanded(!this.isExpanded);
    } else {
      this.setValue(!this.getValue());
      Field.fireChangeEvent(this);
    }
  }

  private setExpanded(isExpanded: boolean): void {
    this.isExpanded = isExpanded;
    this.showArrow(isExpanded);
    for (const widget of this.sectionContent) elementOf(widget).hidden = !isExpanded;
    if (isExpanded) this.onExpand?.();
    ScriptBridge.refreshScroll(false);
  }

  private showValue(): void {
    this.readOnlyText.textContent = formatter().formatBoolean(this.getValue());
    if (this.isCollapsable) this.showArrow(this.getValue());
  }

  private showArrow(isOpen: boolean): void {
    const [open, closed] = this.isSection
      ? [Icon.SECTION_DOWN, Icon.SECTION_UP]
      : [Icon.SELECTION_DOWN, Icon.SELECTION_UP];
    this.arrow.replaceChildren(glyph(isOpen ? open : closed));
    this.arrow.setAttribute('aria-expanded', String(isOpen));
  }
}
