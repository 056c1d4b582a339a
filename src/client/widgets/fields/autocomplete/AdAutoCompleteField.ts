import { formatter } from '@/client/utils/format/MobileFormatter';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import type { Advertisement } from '@/rest/model/marketplace/Advertisement';
import { firstPresent } from '@/utils/MobileUtils';
import { AbstractAutoCompleteField } from './AbstractAutoCompleteField';
import type { LabelResolver } from './AutocompleteOptionList';

/** An advertisement, found by its identifier. */
export class AdAutoCompleteField extends AbstractAutoCompleteField<Advertisement> {
  protected override createLabelResolver(): LabelResolver<Advertisement> {
    // In a stored value, the server may send only the advertisement's id.
    return { getText: (ad) => firstPresent(formatter().formatTrimmedName(ad), ad.id) };
  }

  protected override async search(ad: string): Promise<Advertisement[]> {
    return [await this.turn.load(MarketplaceApi.viewAd, { ad })];
  }
}
