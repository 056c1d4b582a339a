/*
 * Asks for the phone's position and answers with JSON text of the latitude and longitude, or with
 * an error code. The exact request comes first; unless permission was denied, its failure starts a
 * rough one, whose outcome goes straight to the caller.
 */
import type { DeviceCallback } from '../HostLibrary';
import { isAndroid } from '../platform';

const shell = globalThis as unknown as {
  readonly navigator: { readonly geolocation?: Geolocation };
  readonly cordova?: {
    readonly plugins?: { readonly locationServices?: { readonly geolocation?: Geolocation } };
  };
};

const PERMISSION_DENIED = '600';
const UNKNOWN_ERROR = '603';
/** Our error codes by those of the position service: denied, unavailable, timed out. */
const ERRORS: Readonly<Record<number, string>> = { 1: PERMISSION_DENIED, 2: '601', 3: '602' };

const EXACT: PositionOptions = { timeout: 20_000, enableHighAccuracy: true, maximumAge: 0 };
const ROUGH: PositionOptions = { timeout: 20_000, enableHighAccuracy: false, maximumAge: 86_400_000 };

/** Falls back to a rough position of the last 24 hours, since satellites can't be received indoors. */
export function getCurrentPosition(callback: DeviceCallback): void {
  doGetCurrentPosition(
    {
      success: (position) => callback.success(position),
      error: (code) =>
        code === PERMISSION_DENIED ? callback.error(code) : doGetCurrentPosition(callback, ROUGH),
    },
    EXACT,
  );
}

export function doGetCurrentPosition(callback: DeviceCallback, options: PositionOptions): void {
  // On Android without this plugin, the web view's own geolocation answers instead.
  const plugin = isAndroid() ? shell.cordova?.plugins?.locationServices?.geolocation : undefined;
  const service = plugin ?? shell.navigator.geolocation;
  if (!service) callback.error(UNKNOWN_ERROR);
  else {
    // An error without a listed code becomes 603: for the plain text "broken", `error?.code` is
    // undefined and finds no entry in the table.
    service.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => callback.success(JSON.stringify({ latitude, longitude })),
      (error) => callback.error(ERRORS[error?.code] ?? UNKNOWN_ERROR),
      options,
    );
  }
}
