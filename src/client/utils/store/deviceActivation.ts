import { isOlderThan } from '@/rest/isOlderThan';
import type { UserData } from '@/rest/model/common/MobileData';
import { DeviceActivationModeEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { getIntegerProperty, Property } from './buildOptions';
import { getDataForUser } from './currentSettings';
import { noBackup } from './documents';
import { isPosMode } from './posEntry';
import { saveBackupData, saveNoBackupData } from './scaleFactor';
import { changeBackedUpSettings, changeDeviceSettings, getSettings } from './userSettings';
import { toInteger } from './values';

type Prompt = 'pinPrompt' | 'trustedDevicePrompt';

const OPTIONS = { pinPrompt: Property.PIN_PROMPT, trustedDevicePrompt: Property.TRUSTED_DEVICE_PROMPT };

/** If the server or the build sets this number of prompts, the user is asked without limit. */
const ALWAYS = 9;

const REQUIRING_MODES: readonly (DeviceActivationModeEnum | null)[] = [
  'required',
  'requiredWithDevice',
  'requiredNoMediums',
];

/** How many more times the user is asked after the login whether they want a PIN for this device. */
export const getPinPrompt = () => getPrompt('pinPrompt');
export const decrementPinPrompt = () => decrementPrompt('pinPrompt');
export const disablePinPrompt = () => setPrompt('pinPrompt', 0);

/** How many more times the user is asked whether this phone should become a trusted device. */
export const getTrustedDevicePrompt = () => getPrompt('trustedDevicePrompt');
export const decrementTrustedDevicePrompt = () => decrementPrompt('trustedDevicePrompt');
export const disableTrustedDevicePrompt = () => setPrompt('trustedDevicePrompt', 0);

/** Null without data, since it is unknown then whether the phone may be activated. */
export function getDeviceActivationMode(data: UserData | null): DeviceActivationModeEnum | null {
  if (!data) return null;
  if (!isOlderThan(13, 0)) return JsonHelper.getEnum(data, DeviceActivationModeEnum, 'deviceActivationMode');
  return JsonHelper.getBoolean(data, 'canActivateAsTrustedDevice') ? 'optional' : 'disabled';
}

/** Whether the server requires a trusted device for this user, whether or not this phone is one. */
export function isTrustedDeviceDemanded(): boolean {
  return !isPosMode() && REQUIRING_MODES.includes(getDeviceActivationMode(getDataForUser()));
}

export function isTrustedDeviceActivationRequired(): boolean {
  return canActivate() && isTrustedDeviceDemanded();
}

export function shouldOfferTrustedDeviceActivation(): boolean {
  if (!canActivate()) return false;
  if (getDeviceActivationMode(getDataForUser()) === 'disabled') return false;
  return isTrustedDeviceActivationRequired() || getTrustedDevicePrompt() > 0;
}

function canActivate(): boolean {
  return !isPosMode() && getSettings().deviceActivation === null;
}

function getPrompt(prompt: Prompt): number {
  const offers = JsonHelper.getInteger(getDataForUser(), prompt) ?? getIntegerProperty(OPTIONS[prompt]) ?? 0;
  if (offers === 0) return 0;
  const left = getLeft(prompt) ?? -1;
  if (left !== -1) return left;
  changeDeviceSettings({ [prompt]: offers });
  return offers;
}

/** Null if the user hasn't been asked yet. */
function getLeft(prompt: Prompt): number | null {
  const { [prompt]: left, promptsWithoutKey } = getSettings();
  return left ?? toInteger(promptsWithoutKey?.[prompt]);
}

function decrementPrompt(prompt: Prompt): void {
  const left = getLeft(prompt);
  setPrompt(prompt, left !== null && left > 0 && left < ALWAYS ? left - 1 : left);
}

function setPrompt(prompt: Prompt, left: number | null): void {
  changeDeviceSettings({ [prompt]: left });
  saveNoBackupData();
  if (noBackup.isRead()) return;
  // An Android phone whose screen lock was off once can't read that file again before it gets a new secret.
  changeBackedUpSettings({ promptsWithoutKey: { ...getSettings().promptsWithoutKey, [prompt]: left } });
  saveBackupData();
}
