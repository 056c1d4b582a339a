interface MapsLoader {
  removeScripts(): void;
}

/** The current maps loader, which the start-up can drop without loading its code. */
export const mapsLoader: { current: MapsLoader | null } = { current: null };

/** Makes the next map load the service again, with the key for the server and user that are current then. */
export function dropMapsLoader(): void {
  mapsLoader.current?.removeScripts();
  mapsLoader.current = null;
}
