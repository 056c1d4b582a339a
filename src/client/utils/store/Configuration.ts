import * as buildOptions from './buildOptions';
import * as countries from './countries';
import * as currentSettings from './currentSettings';
import * as device from './device';
import * as deviceActivation from './deviceActivation';
import { loadDataFiles } from './loadDataFiles';
import * as localItems from './localItems';
import { memory } from './memory';
import * as mobileData from './mobileData';
import * as pointOfSale from './pointOfSale';
import * as posEntry from './posEntry';
import * as scaleFactor from './scaleFactor';
import { areSecretsKept, canKeepSecrets } from './secrets';
import * as storedUsers from './storedUsers';
import * as userSetters from './userSetters';
import * as userSettings from './userSettings';

export { Property } from './buildOptions';

/**
 * The one store of what the application keeps about the device, the server and the users of the device.
 * Fields last as long as the run (`Configuration.languageChanged = true`); what is kept is read through functions,
 * a user's own settings with `getSettings()`.
 */
export const Configuration = Object.assign(memory, {
  ...buildOptions,
  ...countries,
  ...currentSettings,
  ...device,
  ...deviceActivation,
  loadDataFiles,
  ...localItems,
  ...mobileData,
  ...pointOfSale,
  isPosMode: posEntry.isPosMode,
  getPosEntry: posEntry.getPosEntry,
  ...scaleFactor,
  areSecretsKept,
  canKeepSecrets,
  ...storedUsers,
  ...userSetters,
  getCurrentUserId: userSettings.getCurrentUserId,
  getSettings: userSettings.getSettings,
});
