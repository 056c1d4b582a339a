import type { CurrencyAmount } from '@/client/model/payments/CurrencyAmount';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { CompositeField } from '@/client/widgets/fields/CompositeField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { Currency } from '@/rest/model/banking/Currency';
import { firstPresent } from '@/utils/MobileUtils';
import { AmountField } from './AmountField';

/** An amount, with the choice of its currency where there are several. */
export class CurrencyAmountField extends CompositeField<CurrencyAmount> {
  private readonly currency = this.addPart(
    new SingleSelectionField<Currency>({
      resolver: optionResolver(({ symbol, name }) => firstPresent(symbol, name)),
      comparator: EntityHelper.areEquals,
    }),
    'rangeFrom rangeFrom-small',
    () => this.configureAmount(),
  );
  private readonly amount = this.addPart(new AmountField(), '');

  constructor(currencies: Currency | readonly Currency[] = []) {
    super();
    this.addStyleName('currencyAmountField');
    this.currency.setUnseenLabel(message('MARKETPLACE.currency'));
    this.setCurrencies([currencies].flat());
  }

  /** Selects the first currency. */
  setCurrencies(currencies: readonly Currency[]): void {
    const hasChoice = currencies.length > 1;
    this.currency.setVisible(hasChoice);
    this.amount.element.classList.toggle('rangeTo', hasChoice);
    this.currency.setOptions(currencies);
    this.currency.setValue(currencies[0] ?? null);
    this.configureAmount();
    ScriptBridge.refreshScroll(false);
  }

  /** Null without an amount. */
  override getValue(): CurrencyAmount | null {
    const amount = this.amount.getValue();
    return amount && { amount, currency: this.currency.getValue() };
  }

  /** Null clears the amount, selects the first currency, and runs the change handlers. */
  override setValue(value: CurrencyAmount | null): void {
    if (!value) {
      this.currency.selectFirst();
      return;
    }
    this.currency.setValue(value.currency);
    this.configureAmount();
    this.amount.setValue(value.amount);
  }

  /** Returns the currency even if there is no amount. */
  getCurrency(): Currency | null {
    return this.currency.getValue();
  }

  setMustBePositive(mustBePositive: boolean): void {
    this.amount.setMustBePositive(mustBePositive);
  }

  /** The amount field needs the names for its own error messages. */
  override setPropertyNames(names: readonly string[]): void {
    super.setPropertyNames(names);
    this.amount.setPropertyNames(names);
  }

  private configureAmount(): void {
    this.amount.setCurrency(this.currency.getValue());
  }
}
