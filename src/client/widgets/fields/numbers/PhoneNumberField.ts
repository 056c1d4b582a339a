import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { CountryDialingSelectionField } from '@/client/widgets/fields/selection/CountryDialingSelectionField';
import type { PhoneKind } from '@/rest/model/enums';
import type { Country } from '@/rest/model/users/Country';
import { IntegerField } from './IntegerField';

/** Of the countries that share a dialing code, those with by far the most numbers. */
const LARGEST_WITH_CODE = ['AU', 'FI', 'GB', 'IT', 'MA', 'NO', 'RU', 'US'];

/** A phone number with a list of dialing codes before it. `getText` returns the number with its dialing code. */
export class PhoneNumberField extends IntegerField {
  private readonly dialing: CountryDialingSelectionField;
  private readonly country: Country | null;

  constructor(
    countryCode: string | null | undefined,
    private readonly kind: PhoneKind,
  ) {
    super();
    this.dialing = new CountryDialingSelectionField(countryCode);
    this.dialing.removeStyleName('inputWrapper');
    this.dialing.addStyleName('amountDecimal', 'thirdSize');
    this.dialing.selectDefault();
    this.dialing.addChangeHandler(() => this.onCountryChange());
    this.country = this.dialing.getValue();
    this.boxes.element.prepend(this.dialing.element, element('span', 'amountDecimalSeparator'));
    this.input.autocomplete = 'tel-national';
  }

  override getText(): string {
    // The user may have typed a number with its own dialing code. Other digits stay as they are, because national numbers
    // can begin like one.
    const number = super.getText().trim().replace(/^00/, '+');
    const dialingCode = this.dialing.getValue()?.dialingCode;
    return number === '' || !dialingCode || number.startsWith('+') ? number : `+${dialingCode} ${number}`;
  }

  override setText(text: string | null): void {
    const country = this.findCountry(text);
    this.dialing.setValue(country);
    super.setText(withoutDialingCode(text, country));
  }

  override setPlaceholder(text: string | null): void {
    super.setPlaceholder(withoutDialingCode(text, this.findCountry(text)));
  }

  override buildInputs(
    digits: number,
    separator: string,
    keepsText: boolean,
    maxLength: number | null,
  ): void {
    super.buildInputs(digits, separator, keepsText, maxLength);
    this.dialing.selectDefault();
  }

  /** The country whose dialing code the number begins with; by default that of the field. */
  private findCountry(number: string | null): Country | null {
    const begins = (country: Country | null) =>
      Boolean(country?.dialingCode && number?.trim().startsWith(`+${country.dialingCode}`));
    if (begins(this.country)) return this.country;
    const found = this.dialing.getOptionList().getOptions().filter(begins);
    return found.find(({ code = '' }) => LARGEST_WITH_CODE.includes(code)) ?? found[0] ?? this.country;
  }

  private onCountryChange(): void {
    const country = this.dialing.getValue();
    // A dialing code in the box would count more than the one that was just chosen.
    const typed = super.getText().trim().replace(/^00/, '+');
    if (typed.startsWith('+')) super.setText(withoutDialingCode(typed, this.findCountry(typed)));
    const example = this.kind === 'mobile' ? country?.mobileExample : country?.landlineExample;
    this.setPlaceholder(example ?? null);
    Field.fireChangeEvent(this);
  }
}

function withoutDialingCode(text: string | null, country: Country | null): string {
  const whole = text ?? '';
  return (country?.dialingCode ? whole.replaceAll(`+${country.dialingCode}`, '') : whole).trim();
}
