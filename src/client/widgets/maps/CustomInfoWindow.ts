import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';

const WIDTH = 200;

/** The window above a marker. Its content is an element, not markup, so that the event handlers of widgets work. */
export class CustomInfoWindow {
  private readonly window = new google.maps.InfoWindow({ minWidth: WIDTH });
  private content: HTMLElement | null = null;

  constructor() {
    this.window.addListener('closeclick', () => this.content?.remove());
  }

  setContent(content: Content): void {
    this.content?.remove();
    this.content = elementOf(content);
    this.content.classList.add('infoWindowContainer');
    this.window.setContent(this.content);
  }

  setPosition(position: google.maps.LatLng): void {
    this.window.setPosition(position);
  }

  open(map: google.maps.Map, anchor: google.maps.Marker): void {
    this.window.open(map, anchor);
  }

  close(): void {
    this.window.close();
    this.content?.remove();
  }
}
