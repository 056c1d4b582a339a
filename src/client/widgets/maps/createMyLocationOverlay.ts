import { element } from '@/client/widgets/core/element';
import { ContentHelper } from '@/rest/files/ContentHelper';

/** The size of the mark, in px. */
const SIZE = 64;

/** The mark for the phone's position: the picture of the theme or, if the theme has none, a dot. */
export function createMyLocationOverlay(position: google.maps.LatLng): google.maps.OverlayView {
  const address = ContentHelper.getThemeImageUrl('MY_LOCATION');
  const mark = address
    ? Object.assign(element('img', 'myLocation'), { src: address, alt: '' })
    : element('div', 'myLocation myLocation-dot');
  Object.assign(mark.style, { position: 'absolute', width: `${SIZE}px`, height: `${SIZE}px`, zIndex: '999' });

  const overlay = new google.maps.OverlayView();
  overlay.onAdd = () => overlay.getPanes()?.overlayMouseTarget.append(mark);
  overlay.draw = () => {
    const point = overlay.getProjection().fromLatLngToDivPixel(position);
    if (point) Object.assign(mark.style, { left: `${point.x - SIZE / 2}px`, top: `${point.y - SIZE / 2}px` });
  };
  overlay.onRemove = () => mark.remove();
  return overlay;
}
