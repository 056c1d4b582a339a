import { HandOver } from '@/client/model/HandOver';
import type { PasswordData, PasswordInput } from '@/rest/model/access/PasswordInput';

export interface PasswordToChange {
  readonly passwordData: PasswordData;
  /** With what the server wants a new generated password confirmed. */
  readonly confirmationPasswordInput: PasswordInput | null;
}

/** For `CHANGE_PASSWORD`. */
export const passwordToChange = new HandOver<PasswordToChange>();
