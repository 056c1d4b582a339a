import * as buildOptions from './store/buildOptions';
import * as countries from './store/countries';
import * as currentSettings from './store/currentSettings';
import * as device from './store/device';
import * as deviceActivation from './store/deviceActivation';
import { loadDataFiles } from './store/loadDataFiles';
import * as localItems from './store/localItems';
import { memory } from './store/memory';
import * as mobileData from './store/mobileData';
import * as pointOfSale from './store/pointOfSale';
import * as posEntry from './store/posEntry';
import * as scaleFactor from './store/scaleFactor';
import * as storedUsers from './store/storedUsers';
import * as userSetters from './store/userSetters';
import * as userSettings from './store/userSettings';

export { Property } from './store/buildOptions';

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
  ...storedUsers,
  ...userSetters,
  getCurrentUserId: userSettings.getCurrentUserId,
  getSettings: userSettings.getSettings,
});
