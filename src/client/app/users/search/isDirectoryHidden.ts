import { Configuration } from '@/client/utils/store/Configuration';

/** Users of a hidden directory can't be browsed, only found by keywords. */
export function isDirectoryHidden(): boolean {
  return Configuration.getDataForUser()?.hideUsersSearchMenu === true;
}
