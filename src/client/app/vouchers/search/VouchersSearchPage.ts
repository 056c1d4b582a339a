/*
 * Sets up the search for the logged-in user's vouchers. The search data are loaded first, and
 * their presence decides where the query comes from, whether there is a filter panel, and which
 * heading the page has. The panel and the list are then given the same query object.
 */
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { loadVoucherSearchData } from '@/client/utils/compatibility/vouchers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { opens } from '@/client/widgets/core/opens';
import { VoucherRelationEnum, VoucherStatusEnum } from '@/rest/model/enums';
import type { Voucher } from '@/rest/model/vouchers/Voucher';
import { VoucherDataList } from './VoucherDataList';
import { VoucherSearchFiltersPanel } from './VoucherSearchFiltersPanel';

/** The user's vouchers. Old servers offer no filters: there the page's parameters select the vouchers. */
export class VouchersSearchPage extends SearchPage<Voucher> {
  protected override title: PlainKey = 'VOUCHERS.searchHeading';
  protected override readonly bounces = true;
  protected override readonly keptFor = ['VOUCHER_DETAILS'] as const;
  protected override readonly waitsFor = 'rows';

  protected override async createSearch(): Promise<Search<Voucher>> {
    const status = this.parameters.getEnum('voucherStatus', VoucherStatusEnum);
    const relation = this.parameters.getEnum('voucherRelation', VoucherRelationEnum);
    const data = await this.load(loadVoucherSearchData, {});
    // With search data, the server's proposed query is used and the page's parameters are ignored.
    // Without them, a status of OPEN becomes the one-element list `[OPEN]`. The user comes last,
    // so it replaces a user in the proposed query.
    const query = { ...(data ? data.query : { statuses: status && [status], relation }), user: 'self' };
    if (!data) this.title = getHeading(status, relation);
    return {
      filters: data && new VoucherSearchFiltersPanel(query, data),
      list: new VoucherDataList(
        query,
        opens('VOUCHER_DETAILS', ({ id }) => ({ id })),
      ),
    };
  }
}

/**
 * The status takes precedence over the relation. OPEN with a relation gives the OPEN heading, a
 * relation alone gives the REDEEMS heading, and a status other than these two gives the general
 * heading even if there is a relation.
 */
function getHeading(status: VoucherStatusEnum | null, relation: VoucherRelationEnum | null): PlainKey {
  if (status === VoucherStatusEnum.OPEN) return 'VOUCHERS.searchHeading.OPEN';
  if (status === VoucherStatusEnum.REDEEMED) return 'VOUCHERS.searchHeading.REDEEMED';
  return !status && relation ? 'VOUCHERS.searchHeading.REDEEMS' : 'VOUCHERS.searchHeading';
}
