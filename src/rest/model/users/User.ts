import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { Address } from './Address';

/** A user as others see him. */
export interface User {
  readonly id?: string;
  readonly display?: string;
  readonly name?: string;
  readonly username?: string;
  readonly email?: string;
  readonly phone?: string;
  readonly accountNumber?: string;
  readonly address?: Address;
  readonly image?: StoredFile;
  /** Texts in the rows of a search, whole values in a profile. */
  readonly customValues?: CustomValues | readonly CustomFieldValue[];
  /** Allowed unless the server says no. */
  readonly canViewProfile?: boolean;
  /** Whom an operator works for. */
  readonly user?: User;
  /** By what the user was found, where his identifier is hidden. */
  readonly locator?: string;
  readonly locatorPrincipal?: { readonly value?: string };
  readonly principal?: string;
  readonly principalType?: string;
}
