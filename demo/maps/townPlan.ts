/** The only API key that the stand-in for the maps service accepts. */
export const MAPS_KEY = 'riverside-maps';

export const TOWN_NAME = 'Riverside';

/** The edge of a block of houses, in metres. */
export const BLOCK = 190;

/** How many blocks the town reaches from its centre. */
export const EXTENT = 15;
