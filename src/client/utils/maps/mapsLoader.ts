interface MapsLoader {
  removeScripts(): void;
}

/** Where the start-up finds the maps loader without loading its code. */
export const mapsLoader: { current: MapsLoader | null } = { current: null };

/** The next map loads the service anew, with the key of the server and the user that count then. */
export function dropMapsLoader(): void {
  mapsLoader.current?.removeScripts();
  mapsLoader.current = null;
}
