import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import type { AddressEdit } from '@/rest/api/users/AddressesApi';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import {
  InvalidMapKeysException,
  MapGeocodingException,
  MapKeyExceptionType,
  PlatformException,
} from '@/rest/model/errors/exceptions';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import { isBlank, trimToEmpty } from '@/utils/MobileUtils';
import { mapsLoader } from './mapsLoader';

const SERVICE_HOST = 'maps.googleapis.com';
const SCRIPT_ID = 'tesmar-google-maps-script';

/** The times are in ms. */
const LOAD_TIMEOUT = 30_000;
const GEOCODING_TIMEOUT = 8000;
const BUILD_DELAY = 100;

const ADDRESS_PARTS = [
  'addressLine1',
  'addressLine2',
  'street',
  'buildingNumber',
  'neighborhood',
  'city',
  'region',
  'zip',
] as const;

export interface MapBuilder {
  buildMap(): void;
  /** Called in place of `buildMap` if the maps service fails to load. */
  onLoadFailed(error: Error): void;
}

interface GeocodingRequest {
  readonly address: AddressEdit;
  resolve(position: GeographicalCoordinate): void;
  reject(error: unknown): void;
}

/** Loads the maps service when the first map or address needs it. */
export class GoogleMapHelper {
  private state: 'absent' | 'loading' | 'loaded' = 'absent';
  private waitingHolders: MapBuilder[] = [];
  private hasBuiltMaps = false;
  private request: GeocodingRequest | null = null;
  private loadTimer = 0;

  private constructor() {}

  /** Calls the holder's `buildMap` once the maps service is loaded. Throws if the server sent no key. */
  static loadMap(holder: MapBuilder): void {
    const helper = GoogleMapHelper.getInstance();
    helper.ensureScript();
    helper.waitingHolders.push(holder);
    if (helper.state === 'loaded') helper.buildMaps();
  }

  /** Finds the position of an address. A later call replaces a pending one, whose promise then never settles. */
  static geocode(address: AddressEdit): Promise<GeographicalCoordinate> {
    const helper = GoogleMapHelper.getInstance();
    return new Promise((resolve, reject) => {
      helper.ensureScript();
      helper.request = { address, resolve, reject };
      if (helper.state === 'loaded') helper.sendRequest();
    });
  }

  private static getInstance(): GoogleMapHelper {
    if (mapsLoader.current instanceof GoogleMapHelper) return mapsLoader.current;
    const helper = new GoogleMapHelper();
    mapsLoader.current = helper;
    host.mapAuthFailure = () => GoogleMapHelper.getInstance().onKeyRefused();
    return helper;
  }

  /** Also removes the scripts that the maps service added itself. */
  removeScripts(): void {
    this.state = 'absent';
    clearTimeout(this.loadTimer);
    for (const script of document.querySelectorAll(`#${SCRIPT_ID}, script[src*="${SERVICE_HOST}"]`)) {
      script.remove();
    }
  }

  private ensureScript(): void {
    const key = Configuration.getMapKeyParameter();
    if (!key) throw new InvalidMapKeysException(MapKeyExceptionType.NOT_DEFINED);
    if (this.state !== 'absent') return;
    this.removeScripts();
    this.state = 'loading';
    host.loadMaps = () => this.onLoaded();
    const address = Configuration.getProperty(Property.MAPS_URL) ?? `https://${SERVICE_HOST}/maps/api/js`;
    const giveUp = () => {
      if (this.state === 'loading') this.fail(new PlatformException(ErrorCode.MAP_NOT_LOADED));
    };
    this.loadTimer = window.setTimeout(giveUp, LOAD_TIMEOUT);
    host.loadScript(`${address}?${key}&callback=loadMaps`, SCRIPT_ID, (failed) => failed && giveUp());
  }

  private onLoaded(): void {
    if (this.state !== 'loading') return;
    this.state = 'loaded';
    clearTimeout(this.loadTimer);
    this.buildMaps();
    this.sendRequest();
  }

  private onKeyRefused(): void {
    this.fail(new InvalidMapKeysException(MapKeyExceptionType.AUTHENTICATION));
  }

  /**
   * The service refuses a key only after it has drawn a map, so the error is shown even if no map is waiting any more.
   */
  private fail(error: Error): void {
    const { request, waitingHolders, hasBuiltMaps } = this;
    this.removeScripts();
    this.hasBuiltMaps = false;
    this.waitingHolders = [];
    this.request = null;
    request?.reject(error);
    for (const holder of waitingHolders) holder.onLoadFailed(error);
    if (hasBuiltMaps) shell().handleError(noteFailure(error, { isLate: true }));
  }

  private buildMaps(): void {
    for (const holder of this.waitingHolders.splice(0)) {
      this.hasBuiltMaps = true;
      setTimeout(() => holder.buildMap(), BUILD_DELAY);
    }
  }

  private async sendRequest(): Promise<void> {
    const { request } = this;
    if (!request) return;
    try {
      const position = await findPosition(request.address);
      if (this.request === request) request.resolve(position);
    } catch (error) {
      if (this.request === request) request.reject(error);
    }
    if (this.request === request) this.request = null;
  }
}

function findPosition(address: AddressEdit): Promise<GeographicalCoordinate> {
  return new Promise((resolve, reject) => {
    if (isBlank(address.city) && isBlank(address.zip)) throw new MapGeocodingException();
    const parts = ADDRESS_PARTS.map((part) => trimToEmpty(address[part])).filter((text) => text !== '');
    const region = trimToEmpty(address.country);
    // The service never responds if it doesn't accept the key.
    const timer = setTimeout(
      () => reject(new InvalidMapKeysException(MapKeyExceptionType.AUTHENTICATION)),
      GEOCODING_TIMEOUT,
    );
    const question = { address: parts.join(', '), ...(region && { region }) };
    const answer = new google.maps.Geocoder().geocode(question, (results, status) => {
      clearTimeout(timer);
      const found = status === 'OK' ? results?.[0]?.geometry.location : null;
      if (found) resolve({ latitude: found.lat(), longitude: found.lng() });
      else reject(new MapGeocodingException());
    });
    // The callback has already handled the error, so it mustn't be reported as uncaught.
    Promise.resolve(answer).catch(() => {});
  });
}
