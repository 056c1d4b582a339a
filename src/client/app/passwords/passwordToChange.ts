import { HandOver } from '@/client/model/HandOver';
import type { PasswordData, PasswordInput } from '@/rest/model/access/PasswordInput';

export interface PasswordToChange {
  readonly passwordData: PasswordData;
  /** The credential that the server requires before it generates a new password. */
  readonly confirmationPasswordInput: PasswordInput | null;
}

/** Tells the page `CHANGE_PASSWORD` which password to change. */
export const passwordToChange = new HandOver<PasswordToChange>();
