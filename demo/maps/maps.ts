// A stand-in for the script of the maps service. It defines the same names, and shows the demonstration's town.
import { event } from './events';
import { LatLng, LatLngBounds, Point } from './geometry';
import { InfoWindow, Marker, OverlayView } from './overlays';
import { TownMap } from './TownMap';
import { MAPS_KEY } from './townPlan';

const source = new URL(document.currentScript?.getAttribute('src') ?? '', location.href);
const isKeyAccepted = source.searchParams.get('key') === MAPS_KEY;

type Results = { readonly geometry: { readonly location: LatLng } }[];

class Geocoder {
  async geocode({ address }: { address: string }, answer: (results: Results, status: string) => void) {
    if (!isKeyAccepted) return;
    const response = await fetch(new URL(`geocode?${new URLSearchParams({ address })}`, source));
    const found: { latitude: number; longitude: number } | null = await response.json();
    if (found) answer([{ geometry: { location: new LatLng(found.latitude, found.longitude) } }], 'OK');
    else answer([], 'ZERO_RESULTS');
  }
}

function callGlobal(name: string | null): void {
  const callback: unknown = Reflect.get(window, name ?? '');
  if (typeof callback === 'function') callback();
}

/** Like the real service, reports a wrong key only when a map is created. */
class CheckedMap extends TownMap {
  constructor(...values: ConstructorParameters<typeof TownMap>) {
    super(...values);
    if (!isKeyAccepted) setTimeout(() => callGlobal('gm_authFailure'));
  }
}

const maps = {
  ControlPosition: { LEFT_BOTTOM: 'leftBottom' },
  event,
  Geocoder,
  InfoWindow,
  LatLng,
  LatLngBounds,
  Map: CheckedMap,
  Marker,
  OverlayView,
  Point,
  StyledMapType: class {},
};
Object.assign(window, { google: { maps } });
callGlobal(source.searchParams.get('callback'));
