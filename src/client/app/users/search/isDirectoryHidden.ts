import { Configuration } from '@/client/utils/store/Configuration';

/** Users can't be browsed then, only found by keywords. */
export function isDirectoryHidden(): boolean {
  return Configuration.getDataForUser()?.hideUsersSearchMenu === true;
}
