/*
 * Registers the routes for device PINs and for trusted phones.
 */
import type { Feature } from '../../Feature';
import { devicePins } from './devicePins';
import { trustedDevices } from './trustedDevices';

export const devices: Feature = (bank, routes) => {
  devicePins(bank, routes);
  trustedDevices(bank, routes);
};
