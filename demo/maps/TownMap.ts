/*
 * Shows a town that can be dragged and zoomed: a canvas holds the drawing, and a pane above it
 * holds the elements of the overlays. The center and the zoom determine the view, and pixel
 * positions are computed from them and the container's size whenever they are needed. Gestures and
 * buttons change them through `setCenter` and `setZoom`, as callers do, and both end in `update`.
 * That puts off the drawing to the next animation frame, so a new center can be read at once,
 * while the canvas and the overlays follow a little later.
 */
import { drawTown } from './drawTown';
import { EventSource, event } from './events';
import { followGestures } from './followGestures';
import { type LatLng, LatLngBounds, Point, project, unproject } from './geometry';
import { styled, styledButton } from './styled';

const MAX_ZOOM = 19;
/** The space that `fitBounds` leaves free at each edge, in px. */
const MARGIN = 48;
/** A map that hasn't moved for this long is idle, in ms. */
const IDLE_TIME = 80;

export interface Overlay {
  /**
   * Called after each drawing of the town, so it has to compute its position anew each time.
   */
  draw?(): void;
}

interface MapOptions {
  readonly center: LatLng;
  readonly zoom: number;
  readonly minZoom?: number;
}

/** Implements the part of the maps service's map class that the application and its marker clusterer use. */
export class TownMap extends EventSource {
  readonly mapTypes = new Map<string, unknown>();
  readonly overlays = new Set<Overlay>();
  /**
   * The `z-index` of 0 gives the pane its own stacking context: however high an info window is in
   * it, the zoom buttons, which come later in the container, stay on top.
   */
  readonly pane = styled('div', 'position:absolute;top:0;left:0;z-index:0');
  private readonly canvas = styled(
    'canvas',
    'position:absolute;width:100%;height:100%;touch-action:none;cursor:grab',
  );
  private readonly minZoom: number;
  private center: LatLng;
  private zoom: number;
  private frame = 0;
  private idleTimer = 0;

  constructor(
    private readonly container: HTMLElement,
    { center, zoom, minZoom = 0 }: MapOptions,
  ) {
    super();
    this.center = center;
    this.zoom = zoom;
    this.minZoom = minZoom;
    container.style.overflow = 'clip';
    container.append(this.canvas, this.pane, this.createZoomControl());
    followGestures(this.canvas, {
      // The center moves against the finger, so that the town moves with it.
      drag: ({ x, y }) => this.panBy(-x, -y),
      zoom: (steps, around) => this.zoomAround(steps, around),
      tap: () => event.trigger(this, 'click'),
    });
    new ResizeObserver(() => this.update()).observe(container);
    this.update();
  }

  getCenter(): LatLng {
    return this.center;
  }

  setCenter(center: LatLng): void {
    this.center = center;
    this.update();
  }

  panTo(center: LatLng): void {
    this.setCenter(center);
  }

  panBy(x: number, y: number): void {
    const middle = this.getMiddle();
    this.setCenter(this.toPlace(new Point(middle.x + x, middle.y + y)));
  }

  getZoom(): number {
    return this.zoom;
  }

  /**
   * Keeps fractions, which pinching and the wheel produce, but no zoom outside the range from
   * `minZoom` to `MAX_ZOOM`.
   */
  setZoom(zoom: number): void {
    this.zoom = Math.max(this.minZoom, Math.min(zoom, MAX_ZOOM));
    this.update();
  }

  getBounds(): LatLngBounds {
    const { x, y } = this.getMiddle();
    // Pixels count downwards, so the south-west is the lower left corner, with the greatest y.
    return new LatLngBounds(this.toPlace(new Point(0, 2 * y)), this.toPlace(new Point(2 * x, 0)));
  }

  /**
   * Finds how many times larger than at zoom 0 the bounds may get, and rounds down to a whole
   * level so that they still fit. In a map 400 px wide, 304 px are left between the margins;
   * bounds 0.01 px wide at zoom 0 allow a factor of 30,400, whose logarithm of 14.9 gives zoom 14.
   * Bounds of a single place give an infinite factor, which `setZoom` cuts to `MAX_ZOOM`.
   */
  fitBounds(bounds: LatLngBounds): void {
    const northEast = project(bounds.getNorthEast(), 0);
    const southWest = project(bounds.getSouthWest(), 0);
    const { x, y } = this.getMiddle();
    // At least 1, as a map smaller than its margins would otherwise give a logarithm of zero or
    // less.
    const room = (half: number) => Math.max(1, 2 * (half - MARGIN));
    const factor = Math.min(room(x) / (northEast.x - southWest.x), room(y) / (southWest.y - northEast.y));
    this.setCenter(bounds.getCenter());
    this.setZoom(Math.floor(Math.log2(factor)));
  }

  getProjection() {
    return { fromLatLngToDivPixel: (place: LatLng) => this.toPixel(place) };
  }

  /** The position of a place on the screen, in px from the map's upper left corner. */
  toPixel(place: LatLng): Point {
    const point = project(place, this.zoom);
    const corner = this.getCorner();
    return new Point(point.x - corner.x, point.y - corner.y);
  }

  getMiddle(): Point {
    return new Point(this.container.clientWidth / 2, this.container.clientHeight / 2);
  }

  private toPlace({ x, y }: Point): LatLng {
    const corner = this.getCorner();
    return unproject(new Point(corner.x + x, corner.y + y), this.zoom);
  }

  private getCorner(): Point {
    const center = project(this.center, this.zoom);
    const middle = this.getMiddle();
    return new Point(center.x - middle.x, center.y - middle.y);
  }

  /**
   * Keeps the place under the finger or mouse where it is. With the middle at 200 and `around` at
   * 300, one step moves the place to 400, and panning by 100 brings it back to 300. At a limit of
   * the zoom nothing moves.
   */
  private zoomAround(steps: number, around: Point): void {
    const place = this.toPlace(around);
    this.setZoom(this.zoom + steps);
    const moved = this.toPixel(place);
    this.panBy(moved.x - around.x, moved.y - around.y);
  }

  /**
   * Cancels what the previous change has scheduled: several changes before a frame cost one
   * drawing, and `idle` waits for a pause after the last of them.
   */
  private update(): void {
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => this.draw());
    clearTimeout(this.idleTimer);
    this.idleTimer = window.setTimeout(() => event.trigger(this, 'idle'), IDLE_TIME);
  }

  private draw(): void {
    const { canvas, container } = this;
    // Setting the size also clears the canvas and resets its transformation, so the scale below
    // doesn't add up from frame to frame. A width of 400 px at a pixel ratio of 2 gives 800 dots.
    canvas.width = container.clientWidth * devicePixelRatio;
    canvas.height = container.clientHeight * devicePixelRatio;
    const context = canvas.getContext('2d');
    context?.scale(devicePixelRatio, devicePixelRatio);
    if (context) drawTown(context, this.zoom, (place) => this.toPixel(place));
    for (const overlay of this.overlays) overlay.draw?.();
    // Journeys read from this attribute what the map shows.
    canvas.dataset.view = `${this.center.lat().toFixed(4)},${this.center.lng().toFixed(4)},${this.zoom}`;
  }

  private createZoomControl(): HTMLElement {
    const control = styled(
      'div',
      'position:absolute;left:10px;bottom:12px;display:grid;border-radius:10px;background:#fff;box-shadow:0 1px 4px #0004',
    );
    const size = 'width:44px;height:44px;font-size:24px';
    // Rounding first brings the map back to whole levels after a pinch: from 12.4, the buttons ask
    // for 13 or 11.
    control.append(
      styledButton('Zoom in', '+', size, () => this.setZoom(Math.round(this.zoom) + 1)),
      styledButton('Zoom out', '−', size, () => this.setZoom(Math.round(this.zoom) - 1)),
    );
    return control;
  }
}
