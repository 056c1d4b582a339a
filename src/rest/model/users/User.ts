import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { Address } from './Address';

/** A user as others see them. */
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
  /** In search results the values are texts, in a profile whole objects. */
  readonly customValues?: CustomValues | readonly CustomFieldValue[];
  /** True if absent. */
  readonly canViewProfile?: boolean;
  /** For an operator: the user for whom they work. */
  readonly user?: User;
  /** What was typed to find the user, such as a phone number, if their identifier is hidden. */
  readonly locator?: string;
  readonly locatorPrincipal?: { readonly value?: string };
  readonly principal?: string;
  readonly principalType?: string;
}
