interface MapsLoader {
  removeScripts(): void;
}

/** The maps loader in use. It has a file of its own, so that the start-up can drop it without loading the maps code. */
export const mapsLoader: { current: MapsLoader | null } = { current: null };

/** Makes the next map load the maps service again, because another server or user may have another key for it. */
export function dropMapsLoader(): void {
  mapsLoader.current?.removeScripts();
  mapsLoader.current = null;
}
