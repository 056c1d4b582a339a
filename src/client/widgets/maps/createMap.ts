export const MIN_ZOOM = 2;

/** A map type without the shops and sights that the maps service shows: they would distract from the markers. */
const WITHOUT_POINTS_OF_INTEREST = 'NOPOI';

export function createMap(container: HTMLElement, center: google.maps.LatLng, zoom: number): google.maps.Map {
  const map = new google.maps.Map(container, {
    center,
    zoom,
    minZoom: MIN_ZOOM,
    mapTypeId: WITHOUT_POINTS_OF_INTEREST,
    panControl: false,
    mapTypeControl: false,
    scaleControl: false,
    rotateControl: false,
    streetViewControl: false,
    draggable: true,
    disableDoubleClickZoom: false,
    disableDefaultUI: false,
    scrollwheel: true,
    zoomControl: true,
    zoomControlOptions: { position: google.maps.ControlPosition.LEFT_BOTTOM },
  });
  const style = { featureType: 'poi', stylers: [{ visibility: 'off' }] };
  map.mapTypes.set(WITHOUT_POINTS_OF_INTEREST, new google.maps.StyledMapType([style]));
  return map;
}
