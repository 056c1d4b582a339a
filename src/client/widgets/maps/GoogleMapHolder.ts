import { MarkerClusterer, SuperClusterAlgorithm } from '@googlemaps/markerclusterer';
import { Icon } from '@/client/model/Icon';
import { askPosition } from '@/client/utils/device/askPosition';
import { noteFailure } from '@/client/utils/failureNotes';
import { GoogleMapHelper, type MapBuilder } from '@/client/utils/maps/GoogleMapHelper';
import { LatitudeLongitude } from '@/client/utils/maps/LatitudeLongitude';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { IconButton } from '@/client/widgets/buttons/IconButton';
import { AbstractWidget, type Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { listen } from '@/client/widgets/core/WidgetEvent';
import { whileShown } from '@/client/widgets/core/whileShown';
import { ContentHelper } from '@/rest/files/ContentHelper';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import { PlatformResponseCallback } from '@/rest/PlatformResponseCallback';
import { CustomInfoWindow } from './CustomInfoWindow';
import { createMap, MIN_ZOOM } from './createMap';
import { createMyLocationOverlay } from './createMyLocationOverlay';

/** The zoom at which the streets around a place are visible. */
const CLOSE_ZOOM = 15;
const MIN_CLUSTER_SIZE = 4;
/** The latitude at which the map of the world ends. */
const MAX_LATITUDE = 85;
/** The time in ms until the page around the map has its layout, or until a move of the map has ended. */
const SETTLE_TIME = 250;

type Position = GeographicalCoordinate | null | undefined;

export interface MarkerResolver<T> {
  /** An item without a position gets no marker. */
  getPosition(item: T): Position;
  /** The content of the window that opens with a tap on the marker of these items. */
  getInfoContent(items: readonly T[]): Content | null;
  /** What a screen reader and voice control call the item's marker. */
  getName(item: T): string;
}

export interface MapOptions {
  readonly center?: Position;
  /** Ignored without `center`. */
  readonly zoom?: number | null;
  readonly hasGpsButton?: boolean;
}

/** The objects that exist once the maps service has loaded. */
interface BuiltMap {
  readonly map: google.maps.Map;
  readonly clusterer: MarkerClusterer;
  readonly infoWindow: CustomInfoWindow;
}

/** A map with one marker for each place of its items. The constructor throws when the server has no key for maps. */
export class GoogleMapHolder<T> extends AbstractWidget implements MapBuilder {
  private readonly canvas = element('div', 'mapCanvas');
  private readonly gpsButton = new IconButton({ icon: Icon.GPS, label: message('UI.findNearMe') });
  private readonly searchingLabel = element('div', 'searchingGps', message('UI.searchingGPS'));
  private readonly initialCenter: LatitudeLongitude | null;
  private readonly initialZoom: number;
  private built: BuiltMap | null = null;
  private resolver: MarkerResolver<T> | null = null;
  private onReady: (() => void) | null = null;
  private onFailed = (error: Error): void => shell().handleError(noteFailure(error, { isLate: true }));
  private height: number | null = null;
  private isFitPending = true;
  private fitTimer = 0;
  private fittedCenter: google.maps.LatLng | undefined;
  private isSearching = false;
  private myLocation: google.maps.OverlayView | null = null;
  private referenceMarker: google.maps.Marker | null = null;

  constructor(private readonly options: MapOptions = {}) {
    super();
    this.initialCenter = LatitudeLongitude.of(options.center);
    this.initialZoom = (this.initialCenter && options.zoom) ?? MIN_ZOOM;
    const root = createBlock('', this.canvas);
    root.id = 'mapHolder';
    this.initWidget(root);
    this.applyHeight();
    whileShown(root, () => listen(window, 'resize', () => this.resize(true)));
    GoogleMapHelper.loadMap(this);
  }

  setMarkerResolver(resolver: MarkerResolver<T>): void {
    this.resolver = resolver;
  }

  /** The command runs once markers can be set. */
  setMapReadyCallback(command: () => void): void {
    this.onReady = command;
  }

  /** Resolves once markers can be set. Rejects if the maps service fails to load. */
  whenReady(): Promise<this> {
    return new Promise((resolve, reject) => {
      this.setMapReadyCallback(() => resolve(this));
      this.onFailed = reject;
    });
  }

  /** Sets the height in px. By default the map is as high as the main content. */
  setHeight(height: number): void {
    this.height = height;
    this.applyHeight();
  }

  buildMap(): void {
    const center = this.initialCenter ?? new LatitudeLongitude(0, 0);
    const map = createMap(this.canvas, center.toLatLng(), this.initialZoom);
    map.addListener('idle', () => this.keepWithinWorld(map));
    map.addListener('click', () => this.closeInfoWindow());
    if (this.options.hasGpsButton) this.addGpsButton();
    const algorithm = new SuperClusterAlgorithm({ minPoints: MIN_CLUSTER_SIZE });
    this.built = {
      map,
      clusterer: new MarkerClusterer({ map, algorithm }),
      infoWindow: new CustomInfoWindow(),
    };
    this.onReady?.();
  }

  onLoadFailed(error: Error): void {
    this.onFailed(error);
  }

  /**
   * Replaces the markers. Does nothing before the map is ready. Without `fit`, only the first call moves the map.
   * @param zoomIn whether to show the streets around the centre if the map isn't fitted to markers
   */
  setMarkers(items: readonly T[], fit: boolean, zoomIn: boolean): void {
    const { built, resolver } = this;
    if (!built) return;
    if (!resolver) throw new Error('A marker resolver should be set to add values');
    this.closeInfoWindow();
    const places = groupByPlace(items, resolver);
    built.clusterer.clearMarkers();
    built.clusterer.addMarkers(places.map((place) => createMarker(built, place, resolver)));

    this.isFitPending ||= fit;
    clearTimeout(this.fitTimer);
    this.fitTimer = window.setTimeout(() => {
      this.resize(this.isFitPending);
      if (this.isFitPending) this.fit(built.map, fit ? places : [], zoomIn);
      this.isFitPending = false;
    }, SETTLE_TIME);
  }

  /** Marks the place from which distances are measured. Without a position, the mark is removed. */
  setReferenceMarker(position: Position, icon: string | null): void {
    this.referenceMarker?.setMap(null);
    const place = LatitudeLongitude.of(position);
    if (!place || !this.built) return;
    const { map } = this.built;
    this.referenceMarker = new google.maps.Marker({
      map,
      position: place.toLatLng(),
      icon,
      clickable: false,
    });
  }

  resize(recenter: boolean): void {
    if (!this.built) return;
    const { map } = this.built;
    const center = map.getCenter();
    this.applyHeight();
    google.maps.event.trigger(map, 'resize');
    if (recenter && center) map.setCenter(center);
  }

  /** Centres the map on the phone's position. */
  locate(callback?: (position: GeographicalCoordinate | null) => void): void {
    if (this.isSearching) return;
    shell().notices.hideNotice();
    this.setSearching(true);
    void askPosition()
      .finally(() => this.setSearching(false))
      .then(
        (position) => this.showMyLocation(position, callback),
        (error: string) => {
          // The error closes the open popup, which by then can be that of another page.
          if (this.element.isConnected) PlatformResponseCallback.defaultFailureAction(error);
        },
      );
  }

  showMyLocation(position: Position, callback?: (position: GeographicalCoordinate | null) => void): void {
    this.myLocation?.setMap(null);
    const place = LatitudeLongitude.of(position);
    if (!position || !place || !this.built) {
      callback?.(position ?? null);
      return;
    }
    const { map } = this.built;
    this.myLocation = createMyLocationOverlay(place.toLatLng());
    this.myLocation.setMap(map);
    map.panTo(place.toLatLng());
    setTimeout(() => {
      if (getZoom(map) < CLOSE_ZOOM) map.setZoom(CLOSE_ZOOM);
      callback?.(position);
    }, SETTLE_TIME);
  }

  closeInfoWindow(): void {
    this.built?.infoWindow.close();
  }

  private applyHeight(): void {
    this.element.style.height = `${this.height ?? ScriptBridge.getMainContentHeight()}px`;
  }

  private addGpsButton(): void {
    this.gpsButton.element.className = 'gps';
    this.gpsButton.addTapHandler(() => this.locate());
    this.element.append(this.gpsButton.element, this.searchingLabel);
  }

  private setSearching(isSearching: boolean): void {
    this.isSearching = isSearching;
    this.gpsButton.setDependentStyle('search', isSearching);
    this.searchingLabel.classList.toggle('fadeIn', isSearching);
    this.searchingLabel.classList.toggle('fadeOut', !isSearching);
  }

  private fit(map: google.maps.Map, places: readonly Place<T>[], zoomIn: boolean): void {
    if (places.length > 0) {
      const bounds = new google.maps.LatLngBounds();
      for (const { position } of places) bounds.extend(position.toLatLng());
      map.fitBounds(bounds);
      if (getZoom(map) > CLOSE_ZOOM) map.setZoom(CLOSE_ZOOM);
    } else if (this.initialCenter || zoomIn) {
      const staysWithUser = zoomIn && this.myLocation !== null;
      if (this.initialCenter && !staysWithUser) map.setCenter(this.initialCenter.toLatLng());
      map.setZoom(zoomIn ? CLOSE_ZOOM : this.initialZoom);
    }
    if (getZoom(map) < MIN_ZOOM) map.setZoom(MIN_ZOOM);
    this.fittedCenter = map.getCenter();
  }

  private keepWithinWorld(map: google.maps.Map): void {
    const bounds = map.getBounds();
    // On a tall screen, the edges of the world can be visible even after the map was moved back to its centre.
    // Don't move it again then: this runs after each move, so it would never end.
    if (!bounds || !this.fittedCenter || map.getCenter()?.equals(this.fittedCenter)) return;
    if (bounds.getNorthEast().lat() > MAX_LATITUDE || bounds.getSouthWest().lat() < -MAX_LATITUDE) {
      map.panTo(this.fittedCenter);
    }
  }
}

interface Place<T> {
  readonly position: LatitudeLongitude;
  readonly items: T[];
}

function groupByPlace<T>(items: readonly T[], resolver: MarkerResolver<T>): Place<T>[] {
  const places = new Map<string, Place<T>>();
  for (const item of items) {
    const position = LatitudeLongitude.of(resolver.getPosition(item));
    if (!position) continue;
    const place = places.get(position.key) ?? { position, items: [] };
    place.items.push(item);
    places.set(position.key, place);
  }
  return [...places.values()];
}

function createMarker<T>(
  { map, infoWindow }: BuiltMap,
  place: Place<T>,
  resolver: MarkerResolver<T>,
): google.maps.Marker {
  const position = place.position.toLatLng();
  const icon = ContentHelper.getThemeImageUrl('MAP_MARKER_DEFAULT');
  const title = place.items.map((item) => resolver.getName(item)).join(', ');
  const marker = new google.maps.Marker({ position, icon, title, clickable: true });
  marker.addListener('click', () => {
    infoWindow.close();
    const content = resolver.getInfoContent(place.items);
    if (!content) return;
    infoWindow.setContent(content);
    infoWindow.setPosition(position);
    infoWindow.open(map, marker);
  });
  return marker;
}

function getZoom(map: google.maps.Map): number {
  return map.getZoom() ?? MIN_ZOOM;
}
