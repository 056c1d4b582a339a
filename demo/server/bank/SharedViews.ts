import type { Auth } from '@/rest/model/access/Auth';
import type { Permissions } from '@/rest/model/access/Permissions';
import type { Transaction, Transfer } from '@/rest/model/banking/Transaction';
import type { DataForLogin, GuestData, UserData } from '@/rest/model/common/MobileData';
import type { OperationScopeEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { UserProfile } from '@/rest/model/users/UserProfile';
import type { LedgerTransfer } from './accounts';
import type { Context } from './Context';
import type { Member } from './Members';
import { View } from './View';
import { userView } from './views';

/** The responses that one feature sends, and to which other features add properties. */
export class SharedViews {
  readonly guestData = new View<null, GuestData>();
  readonly dataForLogin = new View<null, DataForLogin>();
  readonly userData = new View<Member, UserData>();
  readonly auth = new View<Member, Auth>();
  readonly permissions = new View<Member, Permissions>();
  /** The profile of the given member, as the member who sent the request sees it. */
  readonly profile = new View<Member, UserProfile>();
  readonly transfer = new View<LedgerTransfer, Transfer>();
  readonly transaction = new View<{ readonly id: string }, Transaction>();
  /** The operations that can be run on an advertisement, a record, a contact and the like. */
  readonly operations = new View<
    { readonly scope: OperationScopeEnum; readonly id: string },
    { readonly operations?: readonly CustomOperation[] }
  >();

  authOf(member: Member, context: Context): Auth {
    return this.auth.of(member, context, {
      user: userView(member),
      role: member.role,
      global: false,
      permissions: this.permissions.of(member, context, {}),
    });
  }
}
