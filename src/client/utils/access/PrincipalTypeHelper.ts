import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { PrincipalTypeKind, TokenTypeEnum } from '@/rest/model/enums';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';

type Types = Maybe<readonly PrincipalType[]>;

/** Identifiers of these kinds are labelled with the name that the administration gave them, not with our own text. */
const NAMED_BY_SERVER: readonly Maybe<PrincipalTypeKind>[] = ['username', 'customField', 'token'];

const LABELS: Partial<Record<PrincipalTypeKind, PlainKey>> = {
  accountNumber: 'USERS.accountNumber',
  mobilePhone: 'PHONES.mobilePhone',
  email: 'USERS.email',
};

/** The ways to identify a user: by an account number, a phone, a card. */
export const PrincipalTypeHelper = {
  getLabel({ id, internalName, kind, name }: PrincipalType): string {
    // This type means that a user is chosen from a list.
    if (isBlank(id) && internalName === 'autocomplete') return message('UI.user');
    if (NAMED_BY_SERVER.includes(kind)) return name ?? '';
    const key = kind && LABELS[kind];
    return key ? message(key) : '';
  },

  findByKey: (key: Maybe<string>, types: Types): PrincipalType | null => EntityHelper.findByKey(types, key),

  isOfKind: (kind: PrincipalTypeKind, type: Maybe<PrincipalType>): boolean => type?.kind === kind,

  hasKind: (types: Types, kind: PrincipalTypeKind): boolean =>
    (types ?? []).some((type) => PrincipalTypeHelper.isOfKind(kind, type)),

  hasTokenType: (types: Types, tokenType: TokenTypeEnum): boolean =>
    (types ?? []).some((type) => type.tokenType === tokenType),

  /** Whether the camera can scan an identifier of this type. */
  isScannable: (type: Maybe<PrincipalType>): boolean =>
    type?.tokenType === 'barcode' || type?.tokenType === 'qrcode',

  hasScannableToken: (types: Types): boolean => (types ?? []).some(PrincipalTypeHelper.isScannable),
};
