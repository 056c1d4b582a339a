import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { MessagePopup } from './MessagePopup';

/** Asks whether to log out or, if the session has expired, whether to log in again. */
export class LogoutPopup extends MessagePopup {
  constructor(isSessionExpired = false) {
    super(message(getKey(isSessionExpired)), [
      { key: 'LOGIN.yes', onTap: () => shell().logout() },
      { key: 'LOGIN.no', isSecondary: true },
    ]);
  }
}

function getKey(isSessionExpired: boolean): PlainKey {
  if (isSessionExpired) return 'LOGIN.sessionExpired';
  return Configuration.isPosMode() ? 'LOGIN.posLogoutMessage' : 'LOGIN.logoutMessage';
}
