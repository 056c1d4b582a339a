import type { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { createLines } from '@/client/widgets/core/createLines';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock, type Optional, present } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { Html, setContent } from '@/utils/Html';
import { isBlank, split } from '@/utils/MobileUtils';

/** A button with a picture at the end of a row or box. */
export interface IconAction {
  readonly icon: Icon;
  readonly action?: (() => void) | null;
  readonly styleName?: string | null;
  /** What a screen reader says for the icon, with the row as its description. By default the row is the name. */
  readonly name?: string;
}

/** Arranges the fields of a page below each other, and shows read-only values as rows of one box. */
export class FormPanel extends AbstractWidget {
  /** Additional style names for the labels of the rows that follow. */
  labelStyle: string | null = null;
  private readonly title = element('h2', 'infoBoxTitle infoBoxLabelMediumLeft infoBoxSpace');
  private readonly content = element('div', 'formContent');
  private infoBox: HTMLElement | null = null;
  private lastIconAction: HTMLElement | null = null;

  constructor(...contents: readonly Optional<Content>[]) {
    super();
    this.content.append(...present(contents).map(elementOf));
    this.title.hidden = true;
    const container = createBlock('formContainer', this.content);
    this.initWidget(createBlock('form', this.title, container));
  }

  add(content: Content): void {
    this.content.append(elementOf(content));
  }

  addAll(contents: readonly Optional<Content>[]): void {
    for (const content of present(contents)) this.add(content);
  }

  insertFirst(content: Content): void {
    this.content.prepend(elementOf(content));
  }

  hasContent(): boolean {
    return this.content.childElementCount > 0;
  }

  startsWith(content: Content): boolean {
    return this.content.firstElementChild === elementOf(content);
  }

  /** Adds a style name of the form "form-suffix". */
  addFormStyle(...suffixes: readonly string[]): this {
    for (const suffix of suffixes) this.setDependentStyle(suffix);
    return this;
  }

  /** Shows the title above the content. */
  showTitle(text: string | Html, styleName: string | null = null): HTMLElement {
    setContent(this.title, text);
    this.title.hidden = false;
    this.title.classList.add(...split(styleName, ' '));
    return this.title;
  }

  /** Adds a title between the fields. */
  setTitle(text: string): void {
    this.add(element('h2', 'formTitle', text));
  }

  addRow(label: AbstractWidget, value: Content | null = null, iconAction: IconAction | null = null) {
    label.addStyleName('fieldContainerLabel', ...split(this.labelStyle, ' '));
    const row = createBlock('', label);
    if (value) {
      elementOf(value).classList.add('fieldContainerValue');
      if (value instanceof LabelField) giveRoomOnTap(value, label);
      row.append(elementOf(value));
    }
    this.addToInfoBox(row);
    if (iconAction) this.addIconAction(row, iconAction, true);
    return row;
  }

  addWidgetRow(label: string, value: Content): HTMLElement {
    return this.addRow(new LabelField(label), value);
  }

  addWidgetRowWithAction(
    label: string,
    value: Content,
    icon: Icon | null,
    action: () => void,
    name?: string,
  ): HTMLElement {
    return this.addRow(new LabelField(label), value, icon && { icon, action, name });
  }

  /** A blank text adds no row. */
  addTextRow(label: string, text: string | null | undefined): HTMLElement | null {
    return isBlank(text) ? null : this.addWidgetRow(label, new LabelField(text));
  }

  /** Formats the value according to its type. Null adds no row. */
  addFormattedRow(label: string, value: unknown): HTMLElement | null {
    return value == null ? null : this.addTextRow(label, formatter().formatValue(value));
  }

  /** Adds a row that keeps the line breaks of its text. */
  addMultilineRow(label: string, text: string | null | undefined): void {
    if (!isBlank(text)) this.addWidgetRow(label, createLines(text ?? ''));
  }

  /** Adds a heading after the last row, or before the row at the position. */
  addTitle(text: string, alignment: 'left' | 'center' = 'left', position: number | null = null): HTMLElement {
    const style = alignment === 'left' ? 'infoBoxLabelNormalLeft' : 'infoBoxLabelNormalCenter';
    const title = element('h3', `${style} infoBoxTitle infoBoxSpace`, text);
    const box = this.showInfoBox();
    box.insertBefore(title, position === null ? null : (box.children[position] ?? null));
    return title;
  }

  addDescription(text: string | Html): HTMLElement {
    const description = text instanceof Html ? new ContentHTML(text).element : element('div', '', text);
    description.className = 'infoBoxLabelDescription';
    this.addToInfoBox(description);
    return description;
  }

  addSection(title: string, info: string | null = null, inInfoBox = false): HTMLElement {
    const section = createBlock('formSection', element('span', 'title', title));
    if (!isBlank(info)) section.append(element('span', 'info', info ?? ''));
    if (inInfoBox) this.addToInfoBox(section);
    else this.add(section);
    return section;
  }

  addIconBox(text: string, icon: Icon | null = null, iconAction: IconAction | null = null): HTMLElement {
    const box = createBlock('iconBox', icon && glyph(icon, 'iconBoxIcon'), element('span', '', text));
    if (iconAction) this.addIconAction(box, iconAction, false);
    this.add(box);
    return box;
  }

  addToInfoBox(content: Content): void {
    this.showInfoBox().append(elementOf(content));
  }

  /** Changes the picture of the icon action that was added last. */
  setIconActionIcon(icon: Icon): void {
    this.lastIconAction?.replaceChildren(glyph(icon));
  }

  /** Starts a new box for the rows that follow. */
  startInfoBox(): void {
    this.infoBox = null;
  }

  clearInfoBox(): void {
    this.infoBox?.replaceChildren();
    if (this.infoBox) this.infoBox.hidden = true;
  }

  getInfoBoxSize(): number {
    return this.infoBox?.childElementCount ?? 0;
  }

  /** Removes the content, but not the title above it. */
  clear(): void {
    this.content.replaceChildren();
    this.infoBox = null;
  }

  /** The box for the rows, which is added with the first of them. */
  private showInfoBox(): HTMLElement {
    if (!this.infoBox) {
      this.infoBox = element('div', 'infoBox fieldContainer');
      this.add(this.infoBox);
    }
    this.infoBox.hidden = false;
    return this.infoBox;
  }

  private addIconAction(container: HTMLElement, iconAction: IconAction, onSameLine: boolean): void {
    const { icon, action, styleName, name } = iconAction;
    const row = [...container.children].map(({ textContent }) => textContent).join(' ');
    const button = glyphButton('iconAction', icon, name ?? row);
    if (name) button.title = row;
    container.classList.add('iconActionContainer');
    if (onSameLine) {
      container.classList.add('iconActionContainer-sameLine');
      button.classList.add('iconAction-sameLine');
    }
    button.classList.add(...split(styleName, ' '));
    if (action) ComponentEventHelper.addTapHandler(button, action);
    container.append(button);
    this.lastIconAction = button;
  }
}

/** A tap on a value that is cut off narrows its label, so that more of the value is visible. */
function giveRoomOnTap(value: LabelField, label: AbstractWidget): void {
  value.element.addEventListener('click', () => {
    const { scrollWidth, clientWidth } = value.element;
    const isNarrow = label.element.classList.contains('minSize');
    label.element.classList.toggle('minSize', scrollWidth > clientWidth && !isNarrow);
    ScriptBridge.refreshScroll(false);
  });
}
