import type { GeographicalCoordinate } from '@/rest/model/users/Address';

/** A place on the map, in the form that the maps service takes. */
export class LatitudeLongitude {
  constructor(
    readonly latitude: number,
    readonly longitude: number,
  ) {}

  /** Null unless the position has both numbers, which the server may send as texts. */
  static of(position: GeographicalCoordinate | null | undefined): LatitudeLongitude | null {
    if (position?.latitude == null || position.longitude == null) return null;
    return new LatitudeLongitude(Number(position.latitude), Number(position.longitude));
  }

  /** The same text for equal positions, so that they can be compared. */
  get key(): string {
    return `${this.latitude},${this.longitude}`;
  }

  toLatLng(): google.maps.LatLng {
    return new google.maps.LatLng(this.latitude, this.longitude);
  }
}
