import { message } from '@/client/utils/text/TranslationHelper';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import type { Registration } from '@/client/widgets/core/WidgetEvent';
import type { OptionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { OptionsPopup } from '@/client/widgets/fields/selection/OptionsPopup';
import { announceResults } from '@/client/widgets/lists/announceResults';

export type LabelResolver<T> = Pick<OptionResolver<T>, 'getText'>;

/** A popup with a search box and its results. A tap on a result selects it. */
export class AutocompleteOptionList<T> extends OptionsPopup {
  private value: T | null = null;

  constructor(private readonly labelResolver: LabelResolver<T>) {
    super();
    this.setLabel(message('UI.search'));
    this.searchBox.addStyleName('spacedField');
    this.searchBox.setPlaceholder(message('UI.enterSearchTextHere'));
    this.addContent(this.searchBox, this.optionsContainer, this.actionsPanel);
    this.setResults(null);
  }

  getValue(): T | null {
    return this.value;
  }

  setValue(entity: T | null): void {
    this.value = entity;
  }

  getLabel(entity: T): string {
    return this.labelResolver.getText(entity);
  }

  /** The handler gets the text once the user has stopped typing. */
  addSearchHandler(handler: (text: string) => void): Registration {
    return this.searchBox.addInstantChangeHandler(() => handler(this.searchBox.getText().trim()));
  }

  /** @param results null as long as there is nothing to search for */
  setResults(results: readonly T[] | null): void {
    this.optionsPanel.replaceChildren(...(results ?? []).map((entity) => this.createRow(entity)));
    this.noResult.hidden = results?.length !== 0;
    if (results) announceResults(results.length);
  }

  clear(): void {
    this.searchBox.setText('');
    this.setResults(null);
    this.value = null;
  }

  /** Typing is all that the user can do here, so focus the search box. */
  override setVisible(visible: boolean): void {
    super.setVisible(visible);
    if (visible) this.searchBox.focus();
  }

  private createRow(entity: T): HTMLElement {
    const info = createBlock('rowInfoContainer', element('span', 'optionLabel', this.getLabel(entity)));
    ComponentEventHelper.addTapHandler(info, () => {
      this.value = entity;
      this.confirm();
    });
    return createBlock('row', info);
  }
}
