import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createPart, type Optional, type Part, present } from '@/client/widgets/core/parts';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { createViewWidget } from './createViewWidget';
import { FormPanel } from './FormPanel';

export type DetailsRow = readonly [label: string, value: Part];

export interface DetailsBoxOptions {
  readonly title?: string | null;
  /** Shows each value below its label, for long texts such as those of a profile. */
  readonly isStacked?: boolean;
}

/** Labels and their values. Rows without a value, titles without rows and boxes without content aren't shown. */
export class DetailsBox extends FormPanel {
  /** The title of a section, which is added only with its first row. */
  private waitingTitle: string | null = null;

  constructor({ title = null, isStacked = false }: DetailsBoxOptions = {}) {
    super();
    this.addStyleName('detailsBox', 'form-empty', 'form-fullBorder');
    this.setDependentStyle('sameLine', !isStacked);
    this.startSection(title);
  }

  /** Starts a new box for the rows that follow. */
  startSection(title: string | null = null): this {
    this.startInfoBox();
    this.waitingTitle = title;
    return this;
  }

  addRows(...rows: readonly Optional<DetailsRow>[]): this {
    for (const [label, part] of present(rows)) {
      const value = createPart('', part);
      if (value) this.addWidgetRow(label, value);
    }
    return this;
  }

  addCustomValues(values: readonly CustomFieldValue[] | null | undefined): this {
    return this.addRows(
      ...(values ?? []).map((value): DetailsRow => [value.field?.name ?? '', createViewWidget(value)]),
    );
  }

  /** A text without a label in a box of its own, such as a payment's description. */
  addNote(note: Part, title: string | null = this.waitingTitle): this {
    const block = createPart('detailsNote', note);
    if (!block) return this;
    this.startSection(title).addToInfoBox(block);
    return this.startSection();
  }

  /** With a title above it, the box is shown also without rows. */
  override showTitle(text: string | Html, styleName: string | null = null): HTMLElement {
    this.setDependentStyle('empty', false);
    return super.showTitle(text, styleName);
  }

  override add(content: Content): void {
    const title = this.waitingTitle;
    this.waitingTitle = null;
    if (!isBlank(title)) super.add(element('h2', 'sectionTitle', title ?? ''));
    super.add(content);
    this.setDependentStyle('empty', false);
  }

  override clear(): void {
    super.clear();
    this.setDependentStyle('empty', true);
  }
}
