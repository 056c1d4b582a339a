import type { TokenStatusEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { PasswordInput } from './PasswordInput';
import type { TokenType } from './Permissions';

export interface NfcDataForInitialize {
  /** "initilize" is how the server spells it. */
  readonly initilizeTypes?: readonly TokenType[];
  readonly personalizeTypes?: readonly TokenType[];
}

export interface NfcDataForPersonalize {
  readonly confirmationPasswordInput?: PasswordInput;
  readonly tokenType?: TokenType;
}

/** The keys of a card. They are passed from the server to the card, and must not be shown or stored. */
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
  /** Absent if nobody holds the card, or if the current user may not see its holder. */
  readonly user?: User;
}
