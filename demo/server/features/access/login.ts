import { AuthApi } from '@/rest/api/access/AuthApi';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { Bank } from '../../bank/Bank';
import { isSignedBy, PASSWORD } from '../../bank/Credentials';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import type { DemoRequest } from '../../http/DemoRequest';
import { FOR_GUESTS } from '../../http/Routes';
import { forbidden, unauthorized } from '../../http/refusals';
import { compact } from '../../http/Validation';
import { pinCreationTokenOf } from '../devices/devicePins';
import { IdentityProviders } from './identityProviders';

export const USERNAME: PrincipalType = {
  id: '1',
  internalName: 'username',
  name: 'Login name',
  kind: 'username',
};
const TRUSTED_DEVICE: PrincipalType = {
  id: '2',
  internalName: 'device',
  name: 'Trusted device',
  kind: 'trustedDevice',
};
export const EMAIL: PrincipalType = { id: '3', internalName: 'email', name: 'E-mail', kind: 'email' };
export const PHONE: PrincipalType = {
  id: '4',
  internalName: 'mobilePhone',
  name: 'Mobile phone',
  kind: 'mobilePhone',
};
export const ACCOUNT: PrincipalType = {
  id: '5',
  internalName: 'accountNumber',
  name: 'Account number',
  kind: 'accountNumber',
};

/** How the administration has set up the login. */
export class LoginSettings {
  /** With a default, the user chooses the type of login name; without one, the server tries all types. */
  defaultPrincipalType: string | undefined;
  /** The types of login names that the bank takes. */
  principalTypes = [USERNAME, EMAIL, PHONE, ACCOUNT, TRUSTED_DEVICE];
  /** Whether a trusted device may approve operations while nobody is logged in on it. */
  guestsMayApprove = true;
  /** The id of the confirmation that a trusted device signs to log its owner in. Changing it expires the former one. */
  confirmationId = '1';
}

export const login: Feature = (bank, routes) => {
  const { views, sessions } = bank;
  const settings = bank.use(LoginSettings);

  views.guestData.add(() => ({
    dataForDeviceConfirmationApproval: { allowGuest: settings.guestsMayApprove },
  }));
  views.dataForLogin.add((_, { request: { query } }) => {
    const isTrusted = findOwner(bank, query.get('deviceId')) !== undefined;
    return {
      principalTypes: settings.principalTypes,
      defaultPrincipalType: settings.defaultPrincipalType,
      loginPasswordInput: {
        ...(bank.isOlderThan('4.16') ? PASSWORD : { passwordType: PASSWORD }),
        pinInput: { maxLength: 4 },
      },
      deviceConfirmation: isTrusted ? getLoginConfirmation(bank) : undefined,
    };
  });
  views.auth.add(({ username, expiredPassword }) => ({
    principal: username,
    principalType: USERNAME,
    passwordType: { id: PASSWORD.id, name: PASSWORD.name },
    expiredPassword,
  }));

  routes.on(
    AuthApi.getAuth,
    (_, context) => (context.session ? views.authOf(context.member, context) : { permissions: {} }),
    FOR_GUESTS,
  );
  routes.on(AuthApi.getDataForLogin, (_, context) => views.dataForLogin.of(null, context, {}), FOR_GUESTS);
  routes.on(
    AuthApi.login,
    ({ deviceConfirmationId, deviceId = '', hmac, identityProviderRequestId }, context) => {
      const owner = deviceConfirmationId
        ? authenticateDevice(bank, deviceConfirmationId, deviceId, hmac)
        : null;
      const member = context.session?.member ?? owner ?? context.member;
      const used = identify(member, context.request);
      const { principalType } = used;
      if (principalType && !settings.principalTypes.some(({ id }) => id === principalType.id))
        throw forbidden('inaccessiblePrincipal');
      bank.use(IdentityProviders).link(identityProviderRequestId, member);
      const session = sessions.start(member, member === owner);
      return {
        ...views.authOf(member, context.as(session)),
        ...used,
        sessionToken: session.token,
        pinCreationToken: pinCreationTokenOf(session),
      };
    },
    FOR_GUESTS,
  );
  routes.on(AuthApi.logout, (_, { session }) => {
    if (session) sessions.end(session);
  });
};

/**
 * The login name that the member used, with its type. Refuses the login if the member chose another type for this name.
 * Empty after a login by PIN or device.
 */
function identify(
  member: Member,
  request: DemoRequest,
): { principal?: string; principalType?: PrincipalType } {
  const chosen = request.header('Principal-Type');
  const { principal } = request.login;
  if (principal === '' || chosen === '#') return {};

  const isPhone = member.phones.some(({ number }) => compact(number) === compact(principal));
  const isUsername = principal.trim().toLowerCase() === member.username.toLowerCase();
  const principalType = isUsername ? USERNAME : principal.includes('@') ? EMAIL : isPhone ? PHONE : ACCOUNT;
  if (chosen && chosen !== principalType.id && chosen !== principalType.internalName)
    throw unauthorized('login');
  return { principal, principalType };
}

function getLoginConfirmation(bank: Bank) {
  const id = bank.use(LoginSettings).confirmationId;
  return { id, qrContent: `confirm?id=${id}&type=login` };
}

function findOwner(bank: Bank, device: string | null): Member | undefined {
  return bank.members.all.find(({ trustedDevices }) => device !== null && trustedDevices.has(device));
}

/** Returns the owner of a trusted device, if the device's signature is right. */
function authenticateDevice(bank: Bank, confirmation: string, device: string, signature?: string): Member {
  const owner = findOwner(bank, device);
  const { id, qrContent } = getLoginConfirmation(bank);
  if (confirmation !== id) throw unauthorized('login', { invalidDeviceConfirmation: 'invalidConfirmation' });
  if (!owner || !isSignedBy(owner, device, qrContent, signature)) {
    throw unauthorized('login', { invalidDeviceConfirmation: 'invalidDevice' });
  }
  return owner;
}
