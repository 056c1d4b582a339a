import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { host } from '@/host/HostLibrary';
import { clearAuthentication } from '@/rest/authentication';
import { Actor } from './Actor';
import { backup } from './documents';
import { memory } from './memory';
import { getAccessClientOwnerId, getPosData } from './mobileData';
import { changePosEntry, changePosMode, getPosEntry, hasAccessClient, isPosMode } from './posEntry';
import { saveBackupData, saveNoBackupData } from './scaleFactor';
import { saveSecret } from './secrets';
import { setCurrentUser } from './storedUsers';
import { getCurrentUserId, getSettings } from './userSettings';
import { toText } from './values';

/** Switches the use as a point of sale on or off. When it ends, the former user becomes the current one again. */
export function setPosMode(on: boolean): void {
  const isSwitch = on !== isPosMode();
  const { scaleFactor } = getSettings();
  changePosMode(on);
  if (!on) clearAuthentication();
  // This function also runs whenever a point of sale starts. In that case the home page still needs the card that
  // started the application, and the former user is already stored.
  if (isSwitch || !on) host.cardStart = false;
  if (on && isSwitch) {
    changePosEntry({ scaleFactor });
    setLastUser(getCurrentUserId());
  }
  if (!on) changePosEntry({ scaleFactor: null });
  memory.accounts = null;
  saveNoBackupData();
  const lastUser = toText(backup.data.lastUser);
  if (!on && lastUser !== null) {
    setLastUser(null);
    setCurrentUser(lastUser);
  }
}

/** Stores the credentials of the device as a point of sale; four nulls remove them. */
export function setAccessClient(
  id: string | null,
  prefix: string | null,
  value: string | null,
  ownerId: string | null,
): Promise<boolean> {
  changePosEntry({
    accessClientId: id,
    accessClientPrefix: prefix,
    accessClientValue: value,
    accessClientOwnerId: ownerId,
  });
  return saveSecret(value);
}

export function getAccessClientId(): string | null {
  return getPosEntry().accessClientId ?? toText(getPosData()?.auth?.accessClient?.id);
}

export function getAccessClientToken(): string | null {
  const { accessClientPrefix, accessClientValue } = getPosEntry();
  return accessClientPrefix && accessClientValue && accessClientPrefix + accessClientValue;
}

/** Whether this phone may log its owner in by itself: not if it's also used as a till, because others hold it then. */
export function isPersonalDevice(): boolean {
  return !hasAccessClient();
}

/** Whether this device is a point of sale of the logged-in user. */
export function ownsAccessClient(): boolean {
  const { kind, userId } = Actor.current;
  return kind === 'member' && hasAccessClient() && getAccessClientOwnerId() === toText(userId);
}

/**
 * Whether the user may turn this device into a point of sale, or end its use as one. That of somebody else can only be
 * cleared once the server has removed it.
 */
export function canManagePos(): boolean {
  const { kind, data, role } = Actor.current;
  if (kind !== 'member' || !data || role === 'administrator') return false;
  return ownsAccessClient() || MobilePermissions.hasAnyPermission(['unassignPos', 'assignPos']);
}

/** Sets who becomes the current user when the use as a point of sale ends. */
export function setLastUser(userId: string | null): void {
  backup.set({ lastUser: userId });
  saveBackupData();
}
