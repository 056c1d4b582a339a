import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import type { Call } from '@/rest/ask';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import type { AdRowOptions } from './AdRow';
import { AdRow } from './AdRow';

/** Advertisements, each of which opens its page. */
export class AdDataList<Query extends object> extends QueryDataList<Query, AdResult> {
  constructor(search: Call<Query, readonly AdResult[]>, query: NoInfer<Query>, rows: AdRowOptions) {
    super({
      search,
      query,
      createRow: (ad) => new AdRow(ad, rows),
      onTap: ({ id }) => shell().navigation.open('VIEW_AD', Parameters.ofIds(id)),
    });
    this.addStyleName('marketplace', 'extendedInfo');
    this.setDependentStyle('noSpace');
  }
}
