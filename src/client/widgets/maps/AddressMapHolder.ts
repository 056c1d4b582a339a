import { GoogleMapHelper } from '@/client/utils/maps/GoogleMapHelper';
import { Turn } from '@/client/utils/Turn';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import type { Address, GeographicalCoordinate } from '@/rest/model/users/Address';
import { GoogleMapHolder } from './GoogleMapHolder';

const ZOOM = 14;
/** The height of the map, in px. */
const HEIGHT = 200;

export interface AddressMapOptions {
  /** Whether to look up the position of an address that has none. It is then stored in the address. */
  readonly geocode?: boolean;
  readonly onLocation?: (location: GeographicalCoordinate) => void;
}

/** A small map with the marker of one address. */
export class AddressMapHolder extends AbstractWidget {
  private readonly holder: GoogleMapHolder<Address>;

  constructor(
    private readonly address: Address,
    private readonly options: AddressMapOptions = {},
  ) {
    super();
    this.holder = new GoogleMapHolder({ center: address.location, zoom: ZOOM });
    this.holder.setHeight(HEIGHT);
    this.holder.setMarkerResolver({
      getPosition: ({ location }) => location,
      getInfoContent: () => null,
      getName: ({ name }) => name ?? '',
    });
    this.holder.setMapReadyCallback(() => this.showAddress());
    this.initWidget(this.holder);
  }

  private async showAddress(): Promise<void> {
    if (!this.address.location && this.options.geocode) {
      const location = await new Turn().wait(GoogleMapHelper.geocode(this.address));
      Object.assign(this.address, { location });
      this.options.onLocation?.(location);
    }
    this.holder.setMarkers([this.address], true, true);
  }
}
