/*
 * Manages the tills of shops, which live in the shared list `bank.sessions.tills`. A till moves
 * between unassigned and active: `activate` gives it a token, and unassigning removes the token
 * again. A phone takes over an existing unassigned till by its code, or creates a new till with a
 * code that was sent to the shop before. Lookups go through `tillsOf`, so a member reaches no
 * tills but the own ones.
 */
import { randomUUID } from 'node:crypto';
import { type ActivatedClient, ClientsApi } from '@/rest/api/access/ClientsApi';
import type { AccessClientType } from '@/rest/model/access/AccessClient';
import type { Context } from '../../bank/Context';
import { dataForSendingOtp, mobilesOf } from '../../bank/Credentials';
import { daysAgo, iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { isShop } from '../../bank/rights';
import type { Till } from '../../bank/Sessions';
import { getByKey } from '../../bank/search';
import type { Feature } from '../../Feature';
import { found, permit } from '../../http/refusals';
import { invalid } from '../../http/Validation';

const TYPE = { id: '1', internalName: 'till', name: 'Till' };
/**
 * Counts the tills a shop owns whatever their status, so unassigning one makes no room for a new
 * one.
 */
const MAX_TILLS = 4;

/**
 * Employees of a shop are left out, even where `isShop` holds for them.
 */
const ownsTills = (member: Member) => isShop(member) && !member.employer;

/** How a phone becomes a shop's point of sale, and ceases to be one. */
export const accessClients: Feature = (bank, routes) => {
  const { tills } = bank.sessions;
  // Holds one code per member: sending again replaces the earlier code. The map lives in memory
  // for as long as this bank does.
  const sentCodes = new Map<Member, string>();
  const shop = bank.members.get('shop');
  const activated = daysAgo(40);
  // One till starts out active with a token, the other unassigned, so that just the second can be
  // activated by its code.
  tills.push(
    { id: '1', name: 'Counter', owner: shop, status: 'active', code: '2468', token: 'shop-pos', activated },
    { id: '2', name: 'Market stall', owner: shop, status: 'unassigned', code: '0815' },
  );

  const clientRights = { allowedForAccessInCurrentChannel: true, activate: true, unassign: true };
  bank.views.permissions.add((member) => ownsTills(member) && { clients: { my: [clientRights] } });
  bank.views.userData.add(
    (member) => ownsTills(member) && bank.isOlderThan('4.17') && { allowedOperations: ['assignPos'] },
  );
  bank.views.auth.add((_, { session }) => session?.till && { accessClient: { id: session.till.id } });

  const tillsOf = (member: Member) => tills.filter(({ owner }) => owner === member);
  // Searches among the member's own tills, so the key of another shop's till is treated like an
  // unknown key.
  const ownTill = (key: string, { member }: Context) => getByKey(tillsOf(member), key, 'AccessClient');
  const typesOf = (member: Member): AccessClientType[] => {
    const own = tillsOf(member);
    const hasUnassigned = own.some(({ status }) => status === 'unassigned');
    // Undefined for versions before 4.16, which lack the routes to create a till. Later, a shop
    // with 3 tills may add one and a shop with 4 may not.
    const canActivateNew = bank.isOlderThan('4.16') ? undefined : own.length < MAX_TILLS;
    return ownsTills(member) ? [{ ...TYPE, hasUnassigned, canActivateNew, canManage: true }] : [];
  };
  const since = { since: '4.16' } as const;

  routes.on(ClientsApi.listClientTypesForUser, ({ user }, { managed }) => typesOf(managed(user)));
  routes.on(
    ClientsApi.getClientsDataForActivation,
    (_, { member }) => ({ types: typesOf(member), dataForSendingOtp: dataForSendingOtp(member) }),
    since,
  );

  routes.on(ClientsApi.activateClient, ({ code, prefix }, { member }) => {
    // The status counts as well as the code: an active till can't be taken over by another phone
    // with the same code.
    const till = tillsOf(member).find((own) => own.status === 'unassigned' && own.code === code);
    return activate(found(till, 'AccessClient'), prefix);
  });

  routes.on(
    ClientsApi.sendClientActivationCode,
    ({ sendOtp: { medium, mobilePhone } }, { member }) => {
      permit(ownsTills(member));
      // Takes the first phone if none was chosen. An id that isn't among the member's phones finds
      // nothing, which leads to the refusal below when the medium isn't e-mail.
      const phone = mobilesOf(member).find(({ id }) => !mobilePhone || id === mobilePhone);
      const sentTo = medium === 'email' ? member.email : phone?.number;
      if (!medium || !sentTo) throw invalid('medium', 'There is no way to send the code.');
      // Remembers the code that `sendCode` returns, for `createAndActivateClient` to compare.
      sentCodes.set(member, bank.outbox.sendCode(medium, [sentTo], 'Your code for a new point of sale'));
      return { sentTo };
    },
    since,
  );
  routes.on(
    ClientsApi.createAndActivateClient,
    ({ type, createClientParams: { code, prefix } }, { member }) => {
      // Compares with true, so that an undefined value counts as a refusal too. The limit is
      // checked here again because tills may have been added since the types were shown.
      permit(getByKey(typesOf(member), type, 'AccessClientType').canActivateNew === true);
      found(sentCodes.get(member) === code ? code : null, 'VerificationCode');
      // Deleted as soon as it has matched, so that one code creates one till.
      sentCodes.delete(member);
      // Numbers by the tills already owned: a shop with two gets `Till 3`.
      const name = `${TYPE.name} ${tillsOf(member).length + 1}`;
      const till: Till = { id: bank.nextId(), name, owner: member, status: 'unassigned', code };
      tills.push(till);
      return activate(till, prefix);
    },
    since,
  );

  routes.on(ClientsApi.viewClient, ({ key }, context) => {
    // A key that belongs to someone else already fails here, before any details are returned.
    const { id, name, status, activated: date } = ownTill(key, context);
    return {
      id,
      name,
      status,
      activationDate: date && iso(date),
      canUnassign: status === 'active',
      confirmationPasswordInput: context.confirmationInput(),
    };
  });
  routes.on(ClientsApi.unassignClient, ({ key }, context) => {
    const till = ownTill(key, context);
    permit(till.status === 'active');
    // Without the token the till no longer matches the phone that held it. Its code stays, so the
    // same till can be activated again by that code.
    Object.assign(till, { status: 'unassigned', token: undefined, activated: undefined });
  });
};

/** Returns the token without the prefix, because the phone adds the prefix itself before it uses the token. */
function activate(till: Till, prefix: string | null | undefined): ActivatedClient {
  const token = randomUUID();
  // The till keeps the prefixed token while the phone receives the bare one. With the prefix
  // `abc`, `abc` plus the UUID is stored and the UUID alone is returned; without a prefix the two
  // are equal.
  Object.assign(till, { status: 'active', token: (prefix ?? '') + token, activated: new Date() });
  return { accessClient: { id: till.id, name: till.name }, token };
}
