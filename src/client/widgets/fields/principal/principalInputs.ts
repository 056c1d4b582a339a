import { message } from '@/client/utils/text/TranslationHelper';
import { MaskedField } from '@/client/widgets/fields/text/MaskedField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { PrincipalType } from '@/rest/model/access/Auth';
import { PrincipalTypeKind } from '@/rest/model/enums';

/** The parts of an input field's placeholder. */
export interface Prompt {
  readonly label: string;
  /** The mask or an example of a valid value. */
  readonly detail?: string | undefined;
}

/** Null for a kind that this application doesn't know yet. */
export function getPrompt({ kind, name = '', mask, example, customField }: PrincipalType): Prompt | null {
  switch (kind) {
    case PrincipalTypeKind.ACCOUNT_NUMBER:
      return { label: message('USERS.accountNumber'), detail: mask };
    case PrincipalTypeKind.MOBILE_PHONE:
      return { label: message('PHONES.mobilePhone'), detail: example };
    case PrincipalTypeKind.EMAIL:
      return { label: message('USERS.email') };
    case PrincipalTypeKind.USERNAME:
      return { label: message('USERS.username') };
    case PrincipalTypeKind.CUSTOM_FIELD:
      return { label: customField?.name ?? name };
    case PrincipalTypeKind.TOKEN:
    case PrincipalTypeKind.ACCESS_CLIENT:
      return { label: name, detail: mask };
    default:
      return null;
  }
}

/** Their numbers and codes can have a mask. */
const MASKED: readonly (PrincipalTypeKind | undefined)[] = [
  PrincipalTypeKind.ACCOUNT_NUMBER,
  PrincipalTypeKind.MOBILE_PHONE,
  PrincipalTypeKind.TOKEN,
  PrincipalTypeKind.ACCESS_CLIENT,
];

/** A text input with the mask and the keyboard of the type. Without a type, it takes any text. */
export function createTextInput(type: PrincipalType | null): TextField {
  const input = MASKED.includes(type?.kind) ? new MaskedField(type?.mask ?? null) : new TextField();
  if (type?.kind === PrincipalTypeKind.MOBILE_PHONE) input.setInputType('tel');
  if (type?.kind === PrincipalTypeKind.EMAIL) input.setInputType('email');
  input.disableAutoCorrection();
  return input;
}
