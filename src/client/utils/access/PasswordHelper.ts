import type { PasswordStatusEnum } from '@/rest/model/enums';

const CHANGE_REQUIRED: readonly (PasswordStatusEnum | null | undefined)[] = [
  'neverCreated',
  'pending',
  'expired',
  'reset',
];

export const PasswordHelper = {
  /** Whether the password can't be used until the user has chosen a new one. */
  isChangeRequired: (status: PasswordStatusEnum | null | undefined): boolean =>
    CHANGE_REQUIRED.includes(status),
};
