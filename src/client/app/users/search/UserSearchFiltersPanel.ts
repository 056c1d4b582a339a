import { AddressDistance } from '@/client/model/AddressDistance';
import type { HierarchyItem } from '@/client/model/HierarchyItem';
import { Icon } from '@/client/model/Icon';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { toNumber } from '@/client/utils/store/values';
import { message } from '@/client/utils/text/TranslationHelper';
import { createSwitchButton } from '@/client/widgets/buttons/createSwitchButton';
import type { Optional } from '@/client/widgets/core/parts';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import type { Field } from '@/client/widgets/fields/Field';
import { DistanceField } from '@/client/widgets/fields/numbers/DistanceField';
import { HierarchyResolver } from '@/client/widgets/fields/selection/HierarchyResolver';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import { MobileAppOperationEnum, UserAddressResultEnum, UserOrderByEnum } from '@/rest/model/enums';
import type { Group } from '@/rest/model/users/Group';
import type { UserQuery, UsersDataForSearch } from '@/rest/model/users/UserSearch';
import { getProfileFilterFields } from './getProfileFilterFields';
import { isDirectoryHidden } from './isDirectoryHidden';
import { UserOrderByEnumTranslationHandler } from './orderByTranslationHandlers';
import { PeopleFiltersPanel, type SummaryRow } from './PeopleFiltersPanel';

const { RELEVANCE, CREATION_DATE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC, DISTANCE } = UserOrderByEnum;

export class UserSearchFiltersPanel extends PeopleFiltersPanel<
  UserOrderByEnum,
  UserQuery,
  UsersDataForSearch
> {
  private readonly groupItems = HierarchyHelper.getGroupItems(this.searchData?.groups);
  private distance: DistanceField | null = null;
  private groups: MultiSelectionField<HierarchyItem<Group>> | null = null;
  private invitedByMe: BooleanField | null = null;

  constructor(query: UserQuery, data: UsersDataForSearch) {
    super(query, data, {
      hasKeywords: data.allowKeywords === true,
      definitions: isDirectoryHidden() ? [] : getProfileFilterFields(data),
      orders: [RELEVANCE, CREATION_DATE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC, DISTANCE],
      orderTexts: UserOrderByEnumTranslationHandler,
    });
    if (!isDirectoryHidden()) this.createDirectoryFields(data);
    if (MobilePermissions.hasPermission(MobileAppOperationEnum.MAP_DIRECTORY) && !Configuration.isPosMode()) {
      this.addStyleName('multiActionSearchFilter');
      const openMap = () => shell().navigation.open('DIRECTORY');
      this.addBesideButton(createSwitchButton(Icon.MENU_MAP, 'HOME.directory', openMap));
    }
    this.initFilters();
  }

  protected override getOwnFields(): readonly Optional<Field<unknown>>[] {
    return [this.distance, this.groups, this.invitedByMe];
  }

  protected override getOwnSummary(): readonly Optional<SummaryRow>[] {
    const format = formatter();
    const distance = this.distance?.getValue();
    const unit = this.searchData?.searchByDistanceData?.distanceUnit;
    const groups = this.getGroups();
    return [
      [message('UI.distance'), format.formatDistanceFilter(distance, distance?.address, unit)],
      groups.length !== this.groupItems.length && [message('USERS.groups'), format.formatNames(groups)],
      this.invitedByMe?.getValue() && [message('USERS.invitedByMe'), format.formatBoolean(true)],
    ];
  }

  protected override hasFilters(): boolean {
    const hasOwn = this.getGroups().length > 0 || this.distance?.getValue() || this.invitedByMe?.getValue();
    return Boolean(hasOwn) || super.hasFilters();
  }

  protected override readQuery(): void {
    super.readQuery();
    const { maxDistance, addressId, groups, invitedBy, profileFields } = this.query;
    const address = EntityHelper.findByKey(this.searchData?.searchByDistanceData?.addresses, addressId);
    this.distance?.setValue(AddressDistance.of(toNumber(maxDistance), address));
    this.groups?.setValue(HierarchyHelper.filterByKeys(this.groupItems, groups));
    this.invitedByMe?.setValue(invitedBy === 'self');
    this.setFieldFilters(profileFields);
  }

  protected override writeQuery(): void {
    super.writeQuery();
    this.writeDistance();
    if (this.groups)
      this.query.groups = this.getGroups().flatMap((group) => EntityHelper.getIdentifier(group) ?? []);
    if (this.invitedByMe) this.query.invitedBy = this.invitedByMe.getValue() ? 'self' : null;
    this.query.profileFields = this.getFieldFilters();
  }

  private writeDistance(): void {
    const { query } = this;
    const { maxDistance = null, address } = this.distance?.getValue() ?? {};
    query.maxDistance = maxDistance;
    query.addressResult = maxDistance === null ? null : UserAddressResultEnum.NEAREST;
    query.latitude = address?.location?.latitude;
    query.longitude = address?.location?.longitude;
    if (this.distance) query.addressId = address?.location && address.id;
  }

  private getGroups(): Group[] {
    return (this.groups?.getValue() ?? []).map(({ entity }) => entity);
  }

  private createDirectoryFields({ searchByDistanceData }: UsersDataForSearch): void {
    if (searchByDistanceData) this.distance = new DistanceField(searchByDistanceData);
    if (this.groupItems.length > 0) {
      this.groups = new MultiSelectionField<HierarchyItem<Group>>({
        label: message('USERS.groups'),
        resolver: new HierarchyResolver(true),
        options: this.groupItems,
        isClearable: true,
      });
    }
    if (MobilePermissions.hasPermission(MobileAppOperationEnum.SEND_INVITE)) {
      this.invitedByMe = new BooleanField({ label: message('USERS.invitedByMe') });
    }
  }
}
