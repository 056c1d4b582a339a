import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { AdInterest } from '@/rest/model/marketplace/AdInterest';
import { AdInterestRow } from './AdInterestRow';

export class AdInterestsSimpleList extends SimpleList<AdInterest> {
  constructor(interests: readonly AdInterest[]) {
    super();
    this.setPressedStyle();
    this.setRowResolver((interest) => new AdInterestRow(interest));
    this.setRowClickHandler(({ id }) => shell().navigation.open('EDIT_AD_INTEREST', Parameters.ofIds(id)));
    this.setItems(interests);
  }
}
