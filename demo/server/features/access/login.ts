import { createHmac } from 'node:crypto';
import { AuthApi } from '@/rest/api/AuthApi';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { forbidden } from '../../http/refusals';

const USERNAME: PrincipalType = { id: '1', internalName: 'username', name: 'Username', kind: 'username' };
const TRUSTED_DEVICE: PrincipalType = {
  id: '2',
  internalName: 'device',
  name: 'Trusted device',
  kind: 'trustedDevice',
};

/** What a trusted device signs to log its owner in. */
const LOGIN_CONFIRMATION = { id: '1', qrContent: 'confirm?id=1&type=login' };

export const login: Feature = (bank, routes) => {
  const { views, sessions } = bank;
  const forGuests = { access: 'guests' } as const;

  views.guestData.add(() => ({ dataForDeviceConfirmationApproval: { allowGuest: true } }));
  views.dataForLogin.add((_, { request }) =>
    findOwner(bank, request.query.get('deviceId'))
      ? { principalTypes: [USERNAME, TRUSTED_DEVICE], deviceConfirmation: LOGIN_CONFIRMATION }
      : { principalTypes: [USERNAME] },
  );
  views.auth.add(({ username, expiredPassword }) => ({
    principal: username,
    principalType: USERNAME,
    passwordType: { id: '1', name: 'Password' },
    expiredPassword,
  }));

  routes.on(
    AuthApi.getAuth,
    (_, context) => (context.session ? views.authOf(context.member, context) : { permissions: {} }),
    forGuests,
  );
  routes.on(AuthApi.getDataForLogin, (_, context) => views.dataForLogin.of(null, context, {}), forGuests);
  routes.on(
    AuthApi.login,
    ({ deviceConfirmationId, deviceId = '', hmac }, context) => {
      const member = deviceConfirmationId
        ? authenticateDevice(bank, deviceConfirmationId, deviceId, hmac)
        : context.member;
      const session = sessions.start(member);
      return { ...views.authOf(member, context.as(session)), sessionToken: session.token };
    },
    forGuests,
  );
  routes.on(AuthApi.logout, (_, { session }) => {
    if (session) sessions.end(session);
  });
};

function findOwner(bank: Bank, device: string | null): Member | undefined {
  return bank.members.all.find(({ trustedDevices }) => device !== null && trustedDevices.has(device));
}

/** A device that the owner trusts logs him in by its signature. */
function authenticateDevice(bank: Bank, confirmation: string, device: string, signature?: string): Member {
  const owner = findOwner(bank, device);
  const key = owner?.trustedDevices.get(device) ?? '';
  const expected = createHmac('sha256', key).update(LOGIN_CONFIRMATION.qrContent).digest('hex');
  if (!owner || confirmation !== LOGIN_CONFIRMATION.id || signature !== expected) {
    throw forbidden('invalidDeviceConfirmation');
  }
  return owner;
}
