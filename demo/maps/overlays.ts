/*
 * Pins HTML elements to places of a `TownMap`. An overlay gets onto a map and off it through
 * `setMap`, which keeps the map's set of overlays in step with the weak map below and calls
 * `onAdd`, `draw` and `onRemove`. After that, the map calls `draw` with each frame, and the
 * element moves to the new pixel position of its place. Clicks on the elements' buttons are passed
 * on as events of the overlay.
 */
import { MARKERS } from '../server/town/markers';
import { EventSource, event } from './events';
import type { LatLng, Point } from './geometry';
import { styled, styledButton } from './styled';
import type { TownMap } from './TownMap';

/**
 * The map of each overlay. As it isn't a field, the methods below also work on an object that has
 * only copied them and never ran the constructor.
 */
const maps = new WeakMap<object, TownMap>();

/** Something that moves with the map. */
export class OverlayView extends EventSource {
  /**
   * These three are only declared, not defined: copying the methods of this class can't overwrite
   * an object's own.
   */
  onAdd?(): void;
  draw?(): void;
  onRemove?(): void;

  getMap(): TownMap | null {
    return maps.get(this) ?? null;
  }

  setMap(map: TownMap | null): void {
    if (map === this.getMap()) return;
    // Runs before the entry is deleted, so `onRemove` can still ask for the old map.
    if (this.getMap()?.overlays.delete(this)) this.onRemove?.();
    maps.delete(this);
    if (!map) return;
    // Comes before `onAdd`, which finds the pane through `getMap`.
    maps.set(this, map);
    map.overlays.add(this);
    this.onAdd?.();
    this.draw?.();
  }

  getPanes() {
    return { overlayMouseTarget: this.getMap()?.pane };
  }

  getProjection() {
    return this.getMap()?.getProjection();
  }
}

// The marker clusterer copies the methods of `OverlayView` instead of extending the class. It finds only enumerable
// methods, which those of a class aren't by default.
for (const name of Object.getOwnPropertyNames(OverlayView.prototype)) {
  Object.defineProperty(OverlayView.prototype, name, { enumerable: name !== 'constructor' });
}

/** An element that is pinned to one place of the map. */
abstract class Pinned extends OverlayView {
  protected abstract readonly element: HTMLElement;
  protected position: LatLng | null = null;

  getPosition(): LatLng | null {
    return this.position;
  }

  setPosition(position: LatLng | null): void {
    this.position = position;
    this.draw();
  }

  override onAdd(): void {
    this.getMap()?.pane.append(this.element);
  }

  /**
   * Puts the element's upper left corner at the point; the subclasses shift it from there with a
   * `transform`. Without a map or a position, the element stays where it was.
   */
  override draw(): void {
    const point = this.position && this.getMap()?.toPixel(this.position);
    if (point) Object.assign(this.element.style, { left: `${point.x}px`, top: `${point.y}px` });
  }

  override onRemove(): void {
    this.element.remove();
  }
}

/**
 * Encoded because a `#` in the drawing, as in a color, would otherwise end the address.
 */
const PIN = `data:image/svg+xml,${encodeURIComponent(String(MARKERS.MAP_MARKER_DEFAULT.content))}`;

interface MarkerOptions {
  readonly position: LatLng;
  readonly map?: TownMap;
  /** Without `anchor`, the middle of the icon's lower edge is at `position`. */
  readonly icon?: string | { readonly url: string; readonly anchor: Point } | null;
  readonly title?: string;
  readonly clickable?: boolean;
}

export class Marker extends Pinned {
  static readonly MAX_ZINDEX = 1_000_000;
  protected readonly element: HTMLButtonElement;

  constructor({ position, map, icon, title = 'Marker', clickable = true }: MarkerOptions) {
    super();
    const { url, anchor } = icon && typeof icon === 'object' ? icon : { url: icon ?? PIN, anchor: null };
    // Moves the anchor onto the position: an anchor of (10, 30) shifts the icon 10 px to the left
    // and 30 px up.
    const shift = anchor ? `${-anchor.x}px,${-anchor.y}px` : '-50%,-100%';
    this.element = styledButton(title, '', `position:absolute;transform:translate(${shift})`, () =>
      event.trigger(this, 'click'),
    );
    this.element.className = 'mapPin';
    // A disabled button gets no clicks, so such a marker triggers no event.
    this.element.disabled = !clickable;
    this.element.append(Object.assign(styled('img', 'display:block;max-width:none'), { src: url, alt: '' }));
    // Has to be set before `setMap`, which draws the marker at once.
    this.position = position;
    this.setMap(map ?? null);
  }

  getVisible(): boolean {
    return true;
  }
}

/** The info window's distances from the position that it points to and from the map's edges, in px. */
const LIFT = 52;
const EDGE = 8;

export class InfoWindow extends Pinned {
  /**
   * The transform centres the window above its position and leaves `LIFT` px free below it for a
   * marker. The `z-index` lifts it above the markers in the same pane.
   */
  protected readonly element = styled(
    'div',
    `position:absolute;z-index:1000;transform:translate(-50%,calc(-100% - ${LIFT}px));border-radius:12px;background:#fff;filter:drop-shadow(0 2px 6px #0005)`,
  );
  private readonly body = styled('div', 'max-height:280px;overflow:auto;padding:14px 36px 12px 16px');

  constructor({ minWidth = 200 } = {}) {
    super();
    this.body.style.width = `${minWidth + 32}px`;
    const tip = styled(
      'div',
      'position:absolute;top:100%;left:calc(50% - 9px);border:9px solid #0000;border-top-color:#fff',
    );
    const close = styledButton(
      'Close',
      '×',
      'position:absolute;top:0;right:0;width:44px;height:44px;font-size:22px',
      () => {
        // Only this button triggers `closeclick`; calling `close` from elsewhere doesn't.
        this.close();
        event.trigger(this, 'closeclick');
      },
    );
    this.element.append(this.body, tip, close);
  }

  setContent(content: HTMLElement): void {
    this.body.replaceChildren(content);
  }

  /** Shows the window, and moves the map so that all of the window is visible. */
  open(map: TownMap, anchor: Marker): void {
    this.position = anchor.getPosition();
    this.setMap(map);
    // Measures the window as it is now, so its content has to be set before it is opened.
    const { left, right, top } = this.element.getBoundingClientRect();
    const corner = map.pane.getBoundingClientRect();
    const beyondLeft = Math.min(0, left - corner.left - EDGE);
    // In a map 400 px wide, a window that reaches to 420 gives 28: panning by that moves it left
    // until 8 px are free at the edge. On the left, the excess is negative and pans the other way.
    const beyondRight = Math.max(0, right - corner.left - 2 * map.getMiddle().x + EDGE);
    map.panBy(beyondLeft + beyondRight, Math.min(0, top - corner.top - EDGE));
  }

  close(): void {
    this.setMap(null);
  }
}
