import * as buildOptions from './buildOptions';
import { canKeepSecrets } from './cipher';
import * as countries from './countries';
import * as currentSettings from './currentSettings';
import * as device from './device';
import * as deviceActivation from './deviceActivation';
import * as endingSessions from './endingSessions';
import { loadDataFiles } from './loadDataFiles';
import * as localItems from './localItems';
import { memory } from './memory';
import * as mobileData from './mobileData';
import * as pointOfSale from './pointOfSale';
import * as posEntry from './posEntry';
import * as scaleFactor from './scaleFactor';
import { areSecretsKept } from './secrets';
import * as storedUsers from './storedUsers';
import * as userSetters from './userSetters';
import * as userSettings from './userSettings';

export { Property } from './buildOptions';

/**
 * Everything that the application knows about the device, the server and the users of the device. Fields are kept only
 * in memory (`Configuration.languageChanged = true`). Stored values are read by functions, those of the current user by
 * `getSettings()`.
 */
export const Configuration = Object.assign(memory, {
  ...buildOptions,
  ...countries,
  ...currentSettings,
  ...device,
  ...deviceActivation,
  ...endingSessions,
  loadDataFiles,
  ...localItems,
  ...mobileData,
  ...pointOfSale,
  isPosMode: posEntry.isPosMode,
  hasAccessClient: posEntry.hasAccessClient,
  getPosEntry: posEntry.getPosEntry,
  ...scaleFactor,
  areSecretsKept,
  canKeepSecrets,
  ...storedUsers,
  ...userSetters,
  getCurrentUserId: userSettings.getCurrentUserId,
  getSettings: userSettings.getSettings,
});
