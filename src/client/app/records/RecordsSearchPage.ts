/*
 * Lists the records of one type, either with filters or as tiles without them. The page's anchor
 * settles the layout and whether the records are those of the system. `createSearch` loads the
 * search data, completes the server's query with owner and type, and gives the same query object
 * to the list and the filters.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { opens } from '@/client/widgets/core/opens';
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import { DateTime } from '@/rest/model/json/DateTime';
import type { RecordResult, RecordType } from '@/rest/model/operations/CustomRecord';
import { RecordDataList } from './RecordDataList';
import { type RecordQuery, RecordSearchFiltersPanel } from './RecordSearchFiltersPanel';

/**
 * Layout and ownership are independent, so RECORD_SYSTEM_TILED is in both lists.
 */
const TILED: readonly MobilePageAnchor[] = ['RECORD_MY_TILED', 'RECORD_USER_TILED', 'RECORD_SYSTEM_TILED'];
const OF_SYSTEM: readonly MobilePageAnchor[] = ['RECORD_SYSTEM_SEARCH', 'RECORD_SYSTEM_TILED'];

/** The records of one type and one owner. */
export class RecordsSearchPage extends SearchPage<RecordResult> {
  protected override readonly bounces = true;
  protected override readonly keptFor = ['RECORD_DETAILS', 'RECORD_VIEW'] as const;
  protected override readonly waitsFor = 'rows';
  private type: RecordType = {};

  /**
   * Empty until `createSearch` has stored the loaded type.
   */
  protected override readonly title = () => this.type.pluralName ?? '';

  protected override async createSearch(): Promise<Search<RecordResult>> {
    const isOfSystem = OF_SYSTEM.includes(this.anchor);
    const isTiled = TILED.includes(this.anchor);
    // On a system page the parameter is ignored: with "userId" 5 the owner is still "system". On
    // other pages it would be 5, and "self" without the parameter.
    const owner = isOfSystem ? 'system' : (this.parameters.getString('userId') ?? 'self');
    const type = this.parameters.getRequiredString('recordTypeId');
    const data = await this.load(RecordsApi.getRecordDataForOwnerSearch, { owner, type });
    this.type = data.type ?? {};

    const creationPeriod = data.query?.creationPeriod?.map((end) => DateTime.read(end));
    // The order matters: the converted period, the owner and the type replace whatever the
    // server's query holds for them.
    const query: RecordQuery = { ...data.query, creationPeriod, owner, type };
    const onRow = opens(this.type.useViewPage ? 'RECORD_VIEW' : 'RECORD_DETAILS', ({ id }: RecordResult) => ({
      id,
      userId: owner,
    }));
    const list = new RecordDataList(query, data, isTiled, onRow);
    // No id is passed, which makes the details page open a form for a new record.
    const onTap = opens('RECORD_DETAILS', () => ({ recordTypeId: type, userId: owner }));
    const canCreate = isOfSystem || CompatibilityHelper.canCreateRecord(data);
    return {
      filters: !isTiled && new RecordSearchFiltersPanel(query, data),
      actions: [canCreate && { icon: Icon.ADD, key: 'RECORDS.new', onTap }],
      list,
    };
  }
}
