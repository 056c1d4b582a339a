/*
 * Builds the price part of the form for an advertisement and reads the user's changes back from
 * it. The constructor registers the fields with the page's inputs, fills them from the loaded
 * advertisement and links them: the currency of the price drives that of the promotional price,
 * and the checkbox drives the visibility of the promotion fields. Afterwards read() gathers what
 * changed into a partial AdEdit, in which untouched values are absent.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { DatePeriodField } from '@/client/widgets/fields/dates/DatePeriodField';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { CurrencyAmountField } from '@/client/widgets/fields/numbers/CurrencyAmountField';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { Currency } from '@/rest/model/banking/Currency';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { AdEdit } from '@/rest/model/marketplace/AdData';

/** The price of an advertisement, and its promotional price for a limited period. */
export class AdPriceFields {
  readonly price: CurrencyAmountField;
  readonly isPromoted = new BooleanField({ label: message('MARKETPLACE.usePromotionalPrice') });
  readonly promotionalPrice = new AmountField();
  readonly promotionalPeriod = new DatePeriodField();
  /**
   * The currency last passed on to the promotional price, or null before the first time.
   * followCurrency() compares against it.
   */
  private currency: Currency | null = null;

  constructor(inputs: PageInputs, ad: AdEdit, currencies: readonly Currency[]) {
    const { isPromoted, promotionalPrice, promotionalPeriod } = this;
    this.price = inputs.registerField(new CurrencyAmountField(currencies), 'price');
    this.price.setLabel(message('MARKETPLACE.price'));
    this.price.setMustBePositive(false);
    const amount = JsonHelper.getBigDecimal(ad, 'price');
    // Without an amount, the field keeps the currency it starts with. With one, a currency that
    // isn't in the list falls back to the field's current currency.
    if (amount)
      this.price.setValue({
        amount,
        currency: EntityHelper.findByKey(currencies, ad.currency) ?? this.price.getCurrency(),
      });
    this.price.addChangeHandler(() => this.followCurrency());
    this.followCurrency();

    inputs
      .registerField(promotionalPrice, 'promotionalPrice')
      .setLabel(message('MARKETPLACE.promotionalPrice'));
    // Must come after followCurrency() above, since setting the currency would clear the price
    // loaded here.
    promotionalPrice.setValue(JsonHelper.getBigDecimal(ad, 'promotionalPrice'));
    inputs
      .registerField(promotionalPeriod, 'promotionalPeriod')
      .setLabel(message('MARKETPLACE.promotionalPeriod'));
    promotionalPeriod.setValue(ad.promotionalPeriod ?? null);
    inputs.registerField(isPromoted, 'usePromotionalPrice').setValue(ad.promotionalPrice != null);
    // Added after the initial value is set, so the first display is left to the call of
    // showPromotion() below and doesn't refresh the scroll area.
    isPromoted.addChangeHandler(() => {
      this.showPromotion();
      ScriptBridge.refreshScroll(false);
    });
    this.showPromotion();
  }

  keepStored(): void {
    // Inside the method, this name refers to the imported function, so the call isn't recursive.
    keepStored(this.price, this.isPromoted, this.promotionalPrice, this.promotionalPeriod);
  }

  read(): AdEdit {
    // The two parts have no keys in common, so the order of the spreads doesn't matter.
    return { ...this.readPrice(), ...this.readPromotion() };
  }

  private readPrice(): AdEdit {
    // One check covers both parts of the field, so amount and currency are returned together or
    // not at all.
    if (!this.price.isChanged()) return {};
    const price = this.price.getValue();
    return { price: price?.amount ?? undefined, currency: EntityHelper.getIdentifier(price?.currency) };
  }

  private readPromotion(): AdEdit {
    const { isPromoted, promotionalPrice, promotionalPeriod } = this;
    // Clearing the checkbox of an advertisement that had a promotion returns both keys with empty
    // values, whatever the hidden fields still contain. If the box was clear from the start,
    // neither key appears.
    if (!isPromoted.getValue())
      return isPromoted.isChanged() ? { promotionalPrice: undefined, promotionalPeriod: null } : {};
    return {
      ...(promotionalPrice.isChanged() && { promotionalPrice: promotionalPrice.getValue() ?? undefined }),
      ...readChanged({ promotionalPeriod }),
    };
  }

  /** Sets the currency of the promotional price only if it has changed, because setting it clears the price. */
  private followCurrency(): void {
    if (this.price.getCurrency() === this.currency) return;
    this.currency = this.price.getCurrency();
    this.promotionalPrice.setCurrency(this.currency);
  }

  private showPromotion(): void {
    const isPromoted = this.isPromoted.getValue() === true;
    this.promotionalPrice.setVisible(isPromoted);
    this.promotionalPeriod.setVisible(isPromoted);
    // The period is required only while it's visible, so a hidden empty field can't count as
    // missing.
    this.promotionalPeriod.setRequired(isPromoted);
  }
}
