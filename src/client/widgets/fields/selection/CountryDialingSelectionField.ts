import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { CountryPanel } from '@/client/widgets/display/CountryPanel';
import type { Country } from '@/rest/model/users/Country';
import { containsIgnoreCase } from '@/utils/MobileUtils';
import { optionResolver } from './OptionResolver';
import { SingleSelectionField } from './SingleSelectionField';

/** The country whose dialing code a phone number begins with. */
export class CountryDialingSelectionField extends SingleSelectionField<Country> {
  /** @param defaultCode the code of the country that `selectDefault` selects */
  constructor(defaultCode: string | null | undefined) {
    const countries = Configuration.getCountries();
    super({
      rowResolver: ({ code = '', name, dialingCode }) => new CountryPanel(code, `${name} (+${dialingCode})`),
      comparator: (one, other) => one.code === other.code,
      resolver: optionResolver(({ name }) => name ?? '', { isSelected: ({ code }) => code === defaultCode }),
      options: countries,
    });
    this.setNoSelectionText(message('UI.dialingCode'));
    this.setUnseenLabel(message('UI.dialingCode'));
    this.optionList.setSearchFilter((text) => countries.filter((country) => isFound(country, text)));
  }

  protected override createValueWidget(isReadOnly: boolean): Content {
    const country = this.getValue();
    return country
      ? new CountryPanel(country.code ?? '', `+${country.dialingCode}`)
      : super.createValueWidget(isReadOnly);
  }
}

/** The row shows a plus before the dialing code, so the user can also type it with the plus. */
function isFound({ name = '', dialingCode }: Country, text: string): boolean {
  return `+${dialingCode}`.includes(text) || containsIgnoreCase(name, text);
}
