/**
 * Converts between places in degrees and pixels of a world map, at zooms that may be fractional.
 * `project` and `unproject` undo each other; y grows to the south, whereas latitude grows to the
 * north.
 */
export class Point {
  constructor(
    readonly x: number,
    readonly y: number,
  ) {}
}

export class LatLng {
  private readonly latitude: number;
  private readonly longitude: number;

  constructor(place: number | { readonly lat: number; readonly lng: number }, longitude = 0) {
    this.latitude = typeof place === 'number' ? place : place.lat;
    this.longitude = typeof place === 'number' ? longitude : place.lng;
  }

  lat(): number {
    return this.latitude;
  }

  lng(): number {
    return this.longitude;
  }

  equals(other: LatLng): boolean {
    return this.latitude === other.latitude && this.longitude === other.longitude;
  }
}

export class LatLngBounds {
  private readonly places: LatLng[];

  constructor(...corners: LatLng[]) {
    this.places = corners;
  }

  extend(place: LatLng): this {
    this.places.push(place);
    return this;
  }

  getNorthEast(): LatLng {
    return this.getCorner(Math.max);
  }

  getSouthWest(): LatLng {
    return this.getCorner(Math.min);
  }

  getCenter(): LatLng {
    return this.getCorner((...values) => (Math.min(...values) + Math.max(...values)) / 2);
  }

  /**
   * Picks latitude and longitude separately, so a corner needn't be one of the places: (1, 5) and
   * (3, 2) have their north-east at (3, 5). Needs at least one place, as the maximum of no numbers
   * is -Infinity.
   */
  private getCorner(pick: (...values: number[]) => number): LatLng {
    const { places } = this;
    return new LatLng(
      pick(...places.map((place) => place.lat())),
      pick(...places.map((place) => place.lng())),
    );
  }
}

/** The width and height of the whole world at zoom 0, in px. Each zoom level doubles them. */
const WORLD_SIZE = 256;
const RADIANS = Math.PI / 180;

/** Mercator's projection, in px from the world's north-west corner. */
export function project(place: LatLng, zoom: number): Point {
  const size = WORLD_SIZE * 2 ** zoom;
  // 0 at the equator, and 1 at about 85 degrees north, the map's upper edge. At zoom 0, latitude 0
  // and longitude 0 give the point (128, 128).
  const north = Math.asinh(Math.tan(place.lat() * RADIANS)) / Math.PI;
  return new Point(((place.lng() + 180) / 360) * size, ((1 - north) / 2) * size);
}

export function unproject({ x, y }: Point, zoom: number): LatLng {
  const size = WORLD_SIZE * 2 ** zoom;
  return new LatLng(Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / size))) / RADIANS, (x / size) * 360 - 180);
}

/**
 * Mercator's projection stretches the map away from the equator: at 60 degrees, a metre takes
 * twice as many pixels.
 */
export function getPixelsPerMetre(place: LatLng, zoom: number): number {
  const equator = 40_075_000;
  return (WORLD_SIZE * 2 ** zoom) / (equator * Math.cos(place.lat() * RADIANS));
}
