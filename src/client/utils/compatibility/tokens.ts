import { isNfcTagToken } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { isOlderThan } from '@/rest/isOlderThan';
import type { TokenType } from '@/rest/model/access/Permissions';
import type { UserProfile, UserProfilePermissions } from '@/rest/model/users/UserProfile';
import type { Maybe } from '@/utils/Maybe';

/** The kinds of cards that may be given to a user. */
export function getPersonalizableTokenTypes(
  permissions: Maybe<UserProfilePermissions>,
): readonly TokenType[] {
  if (isOlderThan(12, 1)) return permissions?.personalizeNfcTokens ?? [];
  return (permissions?.tokens ?? []).flatMap(({ type, activate }) =>
    type && activate && isNfcTagToken(type) ? [type] : [],
  );
}

/** Whether the user may initialize cards and assign them to other users. Null stands for any type of card. */
export function canInitializeAndPersonalizeAsManager(type: TokenType | null): boolean {
  const { nfc = [], user = [] } = Configuration.getAuth()?.permissions?.tokens ?? {};
  const allowed = isOlderThan(12, 1)
    ? nfc.filter(({ initialize, personalize }) => initialize && personalize)
    : user.filter((token) => token.create && token.activate && token.type && isNfcTagToken(token.type));
  return allowed.some((token) => type === null || EntityHelper.areSame(token.type, type));
}

/** Whether the user manages the owner of the profile: as an administrator, or as the owner's broker. */
export function canManageUserTokens(profile: Maybe<UserProfile>): boolean {
  if (Actor.current.role === 'administrator') return true;
  const auth = Configuration.getAuth();
  if (auth?.role !== 'broker') return false;
  return (
    isOlderThan(11, 0) ||
    (profile?.brokers ?? []).some(({ broker }) => EntityHelper.haveSameId(broker, auth.user))
  );
}
