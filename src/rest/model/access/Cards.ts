import type { TokenStatusEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { PasswordInput } from './PasswordInput';
import type { TokenType } from './Permissions';

export interface NfcDataForInitialize {
  /** The server spells it so. */
  readonly initilizeTypes?: readonly TokenType[];
  readonly personalizeTypes?: readonly TokenType[];
}

export interface NfcDataForPersonalize {
  readonly confirmationPasswordInput?: PasswordInput;
  readonly tokenType?: TokenType;
}

/** They go from the server to the card, and nowhere else. */
export interface CardKeys {
  /** The master key, which erases the card. */
  readonly tagKey: string;
  readonly applicationKey: string;
  readonly operationalKey: string;
}

/** A card as the server knows it. */
export interface CardToken {
  readonly status?: TokenStatusEnum;
  readonly type?: TokenType;
  /** Absent also where the asker may not see him. */
  readonly user?: User;
}
