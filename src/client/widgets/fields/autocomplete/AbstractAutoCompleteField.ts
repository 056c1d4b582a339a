import { Icon } from '@/client/model/Icon';
import { isPermissionDeniedError, isStatus } from '@/client/utils/errorQueries';
import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { Field, SilentChangeEvent } from '@/client/widgets/fields/Field';
import { LabelledField } from '@/client/widgets/fields/LabelledField';
import { popupOpener } from '@/client/widgets/fields/selection/popupOpener';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { isBlank } from '@/utils/MobileUtils';
import { AutocompleteOptionList, type LabelResolver } from './AutocompleteOptionList';

/** A field for one entity of the server, which the user finds by typing. */
export abstract class AbstractAutoCompleteField<T> extends LabelledField<T> {
  /** Renewed by whatever changes the value or the text, so that only the latest look-up has an effect. */
  protected readonly turn = new Turn();
  protected readonly optionList = new AutocompleteOptionList(this.createLabelResolver());
  protected readonly holder = element('div', 'autocompleteHolder');
  private readonly noValueLabel = element('span', 'autocompleteValueLabel', message('UI.noValueSelected'));
  private readonly valueLabel = element('span', 'autocompleteValueLabel');
  private readonly box = element('div', 'autocompletefield');
  private readonly opener = popupOpener('autocompleteValue');
  private readonly action = element('button', 'autocompleteValueAction');
  private readonly readOnlyLabel = element(
    'div',
    'infoBoxLabelNormalLeft labelTopSpace inputTextfield-readOnly',
  );

  constructor() {
    super('selection');
    this.opener.append(this.valueLabel, this.noValueLabel);
    this.opener.setAttribute('aria-labelledby', this.label.element.id);
    this.opener.title = message('UI.search');
    this.opener.addEventListener('click', () => this.open());
    this.action.addEventListener('click', () => this.onAction());
    this.box.append(this.opener, this.action);
    this.holder.append(this.box);
    this.element.append(this.holder);
    this.optionList.addSearchHandler((text) => this.onSearch(text));
    this.optionList.addChangeHandler(() => {
      this.setValue(this.getValue());
      Field.fireChangeEvent(this);
    });
    this.showValue();
  }

  /** Called by the constructor, so it can't use properties that the subclass initialises. */
  protected abstract createLabelResolver(): LabelResolver<T>;

  /** Requests the results from the server. Use this field's `turn` for it. */
  protected abstract search(text: string): Promise<readonly T[]>;

  override getValue(): T | null {
    return this.optionList.getValue();
  }

  /** Runs no change handler. */
  override setValue(entity: T | null): void {
    this.turn.renew();
    if (entity === null) this.optionList.clear();
    else this.optionList.setValue(entity);
    this.showValue();
  }

  clear(): void {
    this.setValue(null);
  }

  /** Selects the first result. Runs no change handler. */
  async searchAndSelect(text: string): Promise<void> {
    const [first = null] = await this.lookUp(() => this.search(text));
    this.setValue(first);
  }

  /** Sets what the field shows while it has no value. */
  setNoValueText(text: string): void {
    this.noValueLabel.textContent = text;
  }

  setReadOnly(): void {
    this.holder.replaceChildren(this.readOnlyLabel);
    this.addStyleName('readOnly');
    this.setRequired(false);
  }

  override setError(isWrong: boolean): void {
    setDependentStyle(this.box, 'error', isWrong);
    this.opener.setAttribute('aria-invalid', String(isWrong));
  }

  /** Drops the former look-up. An error is shown, and gives no result. */
  protected async lookUp(ask: () => Promise<readonly T[]>): Promise<readonly T[]> {
    this.turn.renew();
    try {
      return await this.find(ask);
    } catch (error) {
      tellBeside(error);
      return [];
    }
  }

  /** An entity that doesn't exist or that the user may not see gives no result. Any other error is thrown. */
  protected async find(ask: () => Promise<readonly T[]>): Promise<readonly T[]> {
    try {
      return (await ask()) ?? [];
    } catch (error) {
      // `PageNotAvailableException` is thrown for the texts "." and "..", which can't be a part of a request's path.
      const isUnknown =
        isStatus(error, ResponseHttpStatus.NOT_FOUND) || error instanceof PageNotAvailableException;
      if (isUnknown || isPermissionDeniedError(error)) return [];
      throw error;
    }
  }

  protected showValue(): void {
    const value = this.getValue();
    const isEmpty = value === null;
    const text = isEmpty ? '' : this.optionList.getLabel(value);
    this.valueLabel.textContent = text;
    this.readOnlyLabel.textContent = text;
    this.valueLabel.hidden = isEmpty;
    this.noValueLabel.hidden = !isEmpty;
    this.action.replaceChildren(glyph(isEmpty ? Icon.ADD : Icon.REMOVE, 'autocompleteSelect'));
    this.action.setAttribute('aria-label', message(isEmpty ? 'UI.search' : 'UI.remove'));
    // With a value, a tap also removes it.
    for (const button of [this.opener, this.action]) button.toggleAttribute('data-opens', isEmpty);
  }

  private open(): void {
    this.clear();
    SilentChangeEvent.fire(this);
    this.optionList.setVisible(true);
  }

  private onAction(): void {
    if (this.getValue() === null) {
      this.open();
    } else {
      this.clear();
      Field.fireChangeEvent(this);
    }
  }

  private async onSearch(text: string): Promise<void> {
    if (isBlank(text)) {
      this.clear();
      return;
    }
    this.turn.renew();
    const results = await this.find(() => this.search(text)).catch(tellBeside);
    this.optionList.setResults(results);
  }
}

/** Shows the error, but leaves the popup open in which the user is typing. */
function tellBeside(error: unknown): null {
  shell().handleError(noteFailure(error, { isLate: true }));
  return null;
}
