import { message } from '@/client/utils/text/TranslationHelper';
import { MaskedField } from '@/client/widgets/fields/text/MaskedField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { PrincipalTypeKind } from '@/rest/model/enums';

/** The parts of an input field's placeholder. */
export interface Prompt {
  readonly label: string;
  /** The mask or an example of a valid value. */
  readonly detail?: string | undefined;
}

/** Null for a kind that this application doesn't know yet. */
export function getPrompt({ kind, name = '', mask, example, customField }: PrincipalType): Prompt | null {
  switch (kind) {
    case 'accountNumber':
      return { label: message('USERS.accountNumber'), detail: mask };
    case 'mobilePhone':
      return { label: message('PHONES.mobilePhone'), detail: example };
    case 'email':
      return { label: message('USERS.email') };
    case 'username':
      return { label: message('USERS.username') };
    case 'customField':
      return { label: customField?.name ?? name };
    case 'token':
    case 'accessClient':
      return { label: name, detail: mask };
    default:
      return null;
  }
}

/** Their numbers and codes can have a mask. */
const MASKED: readonly (PrincipalTypeKind | undefined)[] = [
  'accountNumber',
  'mobilePhone',
  'token',
  'accessClient',
];

/** A text input with the mask and the keyboard of the type. Without a type, it takes any text. */
export function createTextInput(type: PrincipalType | null): TextField {
  const input = MASKED.includes(type?.kind) ? new MaskedField(type?.mask ?? null) : new TextField();
  if (type?.kind === 'mobilePhone') input.setInputType('tel');
  if (type?.kind === 'email') input.setInputType('email');
  input.disableAutoCorrection();
  return input;
}
