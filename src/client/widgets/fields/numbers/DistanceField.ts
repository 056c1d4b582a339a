/*
 * Combines a maximum distance and a starting address into one search value. The first address
 * option stands for the phone's position and is a single object that the field keeps and changes.
 * Choosing it starts a request for the position, which is stored in that object when it arrives,
 * and then the change handlers run again so that they can read the complete value. Setting a value
 * from outside fills the same object if the address has no id.
 */
import { AddressDistance } from '@/client/model/AddressDistance';
import { Icon } from '@/client/model/Icon';
import { askPosition } from '@/client/utils/device/askPosition';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { DistanceUnitEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { IconTitle } from '@/client/widgets/display/IconTitle';
import { CompositeField } from '@/client/widgets/fields/CompositeField';
import { Field } from '@/client/widgets/fields/Field';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { SearchByDistanceData } from '@/rest/model/common/dataForSearch';
import type { Address, GeographicalCoordinate } from '@/rest/model/users/Address';
import { PlatformResponseCallback } from '@/rest/PlatformResponseCallback';

const KILOMETERS = [1, 5, 10, 15, 25, 50, 75, 100];
const MILES = [1, 3, 6, 10, 15, 30, 45, 60];

/** The maximum distance for a search, from an address of the user or from the phone's position. */
export class DistanceField extends CompositeField<AddressDistance> {
  private readonly turn = new Turn();
  /** The option for the phone's position. Unlike the stored addresses, it has no id. */
  private readonly nearMe: { name: string; location?: GeographicalCoordinate } = {
    name: message('UI.findNearMe'),
  };
  private readonly distance = this.addPart(
    new SingleSelectionField<number>({ isClearable: true }),
    'distance',
  );
  private readonly address: SingleSelectionField<Address> = this.addPart(
    new SingleSelectionField<Address>({
      isClearable: true,
      resolver: optionResolver(({ name }) => name ?? ''),
      // The option for the phone's position has no id, so an address without one equals it: both
      // ids are undefined.
      comparator: (one, other) => one.id === other.id,
      // Compares the object itself, not the id, so only this field's own option gets the row with
      // the icon.
      rowResolver: (address) => (address === this.nearMe ? createNearMeRow() : null),
    }),
    'address',
    () => this.onAddressChange(),
  );

  constructor({ distanceUnit, addresses = [] }: SearchByDistanceData) {
    super('selection');
    // Any unit other than `kilometer` counts as miles, for the label as well as for the list of
    // distances.
    const isMetric = distanceUnit === 'kilometer';
    const unit = DistanceUnitEnumTranslationHandler.translate(isMetric ? distanceUnit : 'mile');
    this.setLabel(message('UI.distance'));
    this.distance.setNoSelectionText(message(isMetric ? 'UI.km' : 'UI.miles'));
    this.distance.setOptionResolver(optionResolver((distance) => `${distance} ${unit}`));
    this.distance.setOptions(isMetric ? KILOMETERS : MILES);
    this.address.setNoSelectionText(message('UI.selectFrom'));
    this.address.setOptions([this.nearMe, ...addresses]);
  }

  override getValue(): AddressDistance | null {
    return this.getDistance();
  }

  getDistance(): AddressDistance | null {
    return AddressDistance.of(this.distance.getValue(), this.address.getValue());
  }

  override setValue(value: AddressDistance | null): void {
    this.distance.setValue(value?.maxDistance ?? null);
    this.setAddress(value?.address ?? null);
  }

  setAddress(address: Address | null): void {
    // An address without an id is a phone position from before. Its location must be copied,
    // because the option in the list is a different object.
    if (address && !address.id) this.nearMe.location = address.location;
    this.address.setValue(address);
  }

  clear(): void {
    this.setValue(null);
  }

  private onAddressChange(): void {
    // The promise can be left alone, because `locate` itself handles a failed request for the
    // position.
    if (this.address.getValue() === this.nearMe) void this.locate();
  }

  /** Asks for the phone's position. Once it is known, the change handlers run a second time. */
  private async locate(): Promise<void> {
    const { notices } = shell();
    // Forget the former position, because the phone may have moved since the last search.
    this.nearMe.location = undefined;
    notices.showInfo(message('UI.searchingGPS'));
    try {
      this.nearMe.location = await this.turn.renew().wait(askPosition(), true);
    } catch (error) {
      // After a failure the location stays undefined and the handlers don't run a second time.
      notices.hideNotice();
      PlatformResponseCallback.defaultFailureAction(String(error));
      return;
    }
    notices.hideNotice();
    Field.fireChangeEvent(this);
  }
}

function createNearMeRow(): IconTitle {
  const row = new IconTitle({ icon: Icon.NEAR, label: message('UI.findNearMe') });
  row.setDependentStyle('distance', true);
  return row;
}
