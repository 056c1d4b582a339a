/*
 * Decides by permissions, role and device what the viewer may do with a user, and turns it into
 * buttons and menu entries. Payment and messages go to the panel under the name, the rest to the
 * menu. The helpers return falsy values for what isn't allowed, and `present` drops them at the
 * end. Building the entries changes nothing, since pages are opened, users handed over and
 * contacts changed only in the tap handlers.
 */
import { personalizeForUser, userForInitializeCard } from '@/client/app/cards/chosenUsers';
import { OperationsHelper } from '@/client/app/operations/OperationsHelper';
import { WizardsHelper } from '@/client/app/wizards/WizardsHelper';
import type { HandOver } from '@/client/model/HandOver';
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { ParameterValues } from '@/client/model/Parameters';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { canRemoveContact } from '@/client/utils/compatibility/contacts';
import {
  canInitializeAndPersonalizeAsManager,
  canManageUserTokens,
  getPersonalizableTokenTypes,
} from '@/client/utils/compatibility/tokens';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { getItemIcon } from '@/client/utils/entities/getItemIcon';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { opens } from '@/client/widgets/core/opens';
import { type Optional, present } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import type { RecordPermissions } from '@/rest/model/access/Permissions';
import { MobileAppOperationEnum, OperationScopeEnum, RecordLayoutEnum, RoleEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { User } from '@/rest/model/users/User';
import type { UserProfile } from '@/rest/model/users/UserProfile';
import { firstPresent } from '@/utils/MobileUtils';

export interface ViewedProfile {
  readonly user: UserProfile;
  /**
   * The id for which the page was opened, passed on its own beside the loaded `user`.
   */
  readonly userId: string;
  readonly anchor: MobilePageAnchor;
  /**
   * Both callbacks come from the page, because they need its layout, navigation and parameters.
   */
  readonly addContact: () => void;
  readonly removeContact: () => void;
}

type Entries = Optional<MenuEntry | ActionButton>[];

/** The most frequent actions, right under the name, because the profile of a shop can be several screens long. */
export function createMainActions({ user, userId }: ViewedProfile): ActionPanel | null {
  const { payment, messages } = user.permissions ?? {};
  // Administrators aren't offered messages here, even if the profile's permissions allow them.
  const maySend = messages?.send && !LoggedUser.isAdministrator();
  const panel = ActionPanel.ranked(
    payment?.userToUser && { key: 'USERS.payUser', onTap: open('MAKE_PAYMENT', { id: userId }) },
    maySend && { key: 'USERS.sendMessage', onTap: open('EDIT_MESSAGE', { userId }) },
  );
  // There may be no panel, and then null is returned to the page.
  panel?.addStyleName('profileActions');
  return panel;
}

/** All actions that the viewer may take on this profile, except those of `createMainActions`. */
export function getProfileActions(profile: ViewedProfile): (MenuEntry | ActionButton)[] {
  const { user, userId, anchor } = profile;
  const { permissions } = user;
  // Without permissions there are no entries at all, not even for a contact. This is why a user
  // built from page parameters needs permissions for the removal to be offered.
  if (!permissions) return [];
  // Operators who look at their own profile get a link to the user they work for. It uses another
  // anchor, so the link doesn't appear again on the page it opens.
  const employer =
    anchor === 'MY_PROFILE' && Actor.current.role === RoleEnum.OPERATOR && LoggedUser.getUser()?.user;
  // The order of this array is the order of the menu.
  return present([
    employer && link(Icon.PROFILE, 'USERS.viewUserProfile', 'USER_PROFILE', { id: employer.id }),
    ...getCardEntries(user),
    getContactEntry(profile),
    ...(LoggedUser.isCurrentUser(userId) ? [] : getEntriesForOthers(profile)),
    ...(permissions.records ?? []).map((records) => getRecordsEntry(records, user)),
    ...getOperationButtons(user.contact?.operations, user.contact?.id, OperationScopeEnum.CONTACT),
    ...getOperationButtons(permissions.operations, user.id, OperationScopeEnum.USER),
    ...(permissions.wizards ?? []).map((wizard) => WizardsHelper.createButton(wizard, userId)),
  ]);
}

/** @param scope for operations that don't name their scope */
function getOperationButtons(
  operations: readonly CustomOperation[] | undefined,
  contextId: string | undefined,
  scope: OperationScopeEnum,
): ActionButton[] {
  // The scope of the operation itself takes precedence. The context has to fit the scope, so
  // callers pass the contact's id with CONTACT and the user's id with USER.
  return (operations ?? []).map((operation) =>
    OperationsHelper.createOperationButton(operation, contextId, operation.scope ?? scope),
  );
}

function open(anchor: MobilePageAnchor, values: ParameterValues): () => void {
  return opens(anchor, () => values);
}

function link(icon: Icon, key: PlainKey, anchor: MobilePageAnchor, values: ParameterValues): MenuEntry {
  return { icon, key, onTap: open(anchor, values) };
}

function getCardEntries(user: UserProfile): Entries {
  // Without NFC the list is empty. Both entries then disappear, as `some` is false for an empty
  // list.
  const types = Configuration.isNfcSupported() ? getPersonalizableTokenTypes(user.permissions) : [];
  const entry = (key: PlainKey, handOver: HandOver<User>, anchor: MobilePageAnchor): MenuEntry => ({
    icon: Icon.CARD_MANAGEMENT,
    key,
    onTap: () => {
      // The user has to be handed over before the page is opened, because the anchor is opened
      // without parameters that would name the user.
      handOver.give(user);
      shell().navigation.open(anchor);
    },
  });
  // Two conditions must hold: the user's tokens may be managed, and at least one of the types can
  // be both initialized and personalized by a manager.
  const mayInitialize = canManageUserTokens(user) && types.some(canInitializeAndPersonalizeAsManager);
  return [
    types.length > 0 && entry('USERS.activateNfcCard', personalizeForUser, 'PERSONALIZE_FOR_USER'),
    mayInitialize && entry('USERS.initializeAndPersonalizeCard', userForInitializeCard, 'INITIALIZE_CARD'),
  ];
}

function getContactEntry({ user, addContact, removeContact }: ViewedProfile): Optional<MenuEntry> {
  // In POS mode and for global users contacts are not offered, whatever the permissions say.
  if (Configuration.isPosMode() || LoggedUser.isGlobal()) return null;
  const { add, remove } = user.permissions?.contact ?? {};
  // If both rights are set, adding wins and the removal isn't shown.
  if (add) return { icon: Icon.ADD, key: 'USERS.addToContacts', onTap: addContact };
  // The right alone isn't enough, as `canRemoveContact` must also accept the contact's id, which
  // may be undefined.
  if (!remove || !canRemoveContact(user.contact?.id)) return null;
  return { icon: Icon.REMOVE, key: 'USERS.removeFromContacts', onTap: removeContact };
}

function getEntriesForOthers({ user, userId }: ViewedProfile): Entries {
  const { references, marketplace } = user.permissions ?? {};
  // Needs the right to view this user's references as well as the viewer's own permission to give
  // some.
  const mayRefer =
    references?.view && MobilePermissions.hasPermission(MobileAppOperationEnum.GIVE_REFERENCES);
  // Ads and webshop open the same page, which tells them apart by `kind`.
  const browse = (key: PlainKey, kind: string) =>
    link(Icon.MARKETPLACE, key, 'BROWSE_AD_CATEGORIES', { kind, seller: user.id });
  return [
    mayRefer && link(Icon.STAR_OUTLINE, 'USERS.setReference', 'REFERENCE_DETAILS', { userId }),
    marketplace?.simple?.view && browse('MARKETPLACE.viewAds', 'SIMPLE'),
    marketplace?.webshop?.view && browse('MARKETPLACE.viewWebshop', 'WEBSHOP'),
  ];
}

function getRecordsEntry(records: RecordPermissions, user: UserProfile): MenuEntry {
  const { type = {}, singleRecordId } = records;
  // Serves as the entry's id and as the key for the count in `user.records`. For a type with the
  // key "notes" and the plural name "Notes", a count of 3 gives "Notes (3)", and a missing count
  // gives "Notes (0)".
  const key = EntityHelper.getInternalNameOrId(type) ?? '';
  // Only the SINGLE layout leads to a particular record. For the others the page gets the type and
  // the user.
  const id = type.layout === RecordLayoutEnum.SINGLE ? singleRecordId : null;
  return {
    id: key,
    icon: getItemIcon(type, Icon.RECORD),
    text: `${firstPresent(type.pluralName, type.name)} (${user.records?.[key]?.count ?? 0})`,
    onTap: open(getRecordsAnchor(records), { recordTypeId: type.id, userId: user.id, id }),
  };
}

/**
 * A missing type or layout ends up at the search. For SINGLE the view page needs both
 * `useViewPage` and an existing record, so a user without a record yet is sent to `RECORD_DETAILS`
 * even if the type prefers the view page.
 */
function getRecordsAnchor({ type, singleRecordId }: RecordPermissions): MobilePageAnchor {
  if (type?.layout === RecordLayoutEnum.TILED) return 'RECORD_USER_TILED';
  if (type?.layout !== RecordLayoutEnum.SINGLE) return 'RECORD_USER_SEARCH';
  return type.useViewPage && singleRecordId ? 'RECORD_VIEW' : 'RECORD_DETAILS';
}
