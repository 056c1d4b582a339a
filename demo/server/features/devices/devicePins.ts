/*
 * Lets members set, rename and remove PINs, and tells the application whether a PIN is active. The
 * record of a PIN is kept in `DevicePins`, its secret in the owner's `devicePins` under the
 * principal, so setting and removing touch both places. A request to set a PIN runs through the
 * credential, the PIN's digits and the phone before it changes anything. `checkName` and the
 * login's creation token are also offered to other features.
 */
import { createHash, randomUUID } from 'node:crypto';
import { type DevicePinCredential, DevicePinsApi } from '@/rest/api/access/DevicePinsApi';
import type { InputError } from '@/rest/model/errors/InputError';
import type { Context } from '../../bank/Context';
import { isTypedOnKeys } from '../../bank/Credentials';
import type { Member } from '../../bank/Members';
import type { Session } from '../../bank/Sessions';
import type { Feature } from '../../Feature';
import { forbidden, found, permit } from '../../http/refusals';
import { invalid, Validation } from '../../http/Validation';
import { DevicePolicies } from './DevicePolicies';

const PIN_LENGTH = 4;

interface Pin {
  readonly id: string;
  readonly principal: string;
  readonly owner: Member;
  name: string;
}

/** The ids and names of the PINs. A PIN is active as long as its owner's `devicePins` contain it. */
export class DevicePins {
  readonly all: Pin[] = [];

  /** Finds a PIN by its id or principal. */
  find(key: string | null): Pin | undefined {
    return this.all.find(({ id, principal }) => key === id || key === principal);
  }

  remove(pin: Pin): void {
    // The PIN must still be in `all`: for an absent one `indexOf` gives -1, and `splice` would
    // then take out the last entry.
    pin.owner.devicePins.delete(pin.principal);
    this.all.splice(this.all.indexOf(pin), 1);
  }
}

/** The login returns this token. It replaces the password when a PIN is set in the same session. */
export function pinCreationTokenOf({ token }: Session): string {
  // Derived from the session's token, so nothing has to be stored: `setDevicePin` computes it
  // again and compares. A token from another session doesn't match.
  return createHash('sha256').update(`pin ${token}`).digest('hex');
}

export const devicePins: Feature = (bank, routes) => {
  const { views } = bank;
  const pins = bank.use(DevicePins);
  const api = DevicePinsApi;
  // Another member's PIN is refused in the same way as an unknown key, since both reach `found` as
  // null.
  const own = (key: string, { member }: Context) => {
    const pin = pins.find(key);
    return found(pin?.owner === member ? pin : null, 'DevicePin');
  };
  const loginInput = (context: Context) => views.dataForLogin.of(null, context, {}).loginPasswordInput;
  const isActive = (pin?: Pin) => pin?.owner.devicePins.has(pin.principal) === true;

  views.auth.add((_, { session }) => !session?.isPointOfSale && { pinInput: { maxLength: PIN_LENGTH } });
  views.userData.add((member) => ({ pinPrompt: bank.use(DevicePolicies).of(member).offers }));
  views.dataForLogin.add((_, { request: { query } }) => {
    const key = query.get(bank.isOlderThan('4.13') ? 'pinId' : 'pinPrincipal') ?? '';
    // The second test matches principals that a member's `devicePins` hold without a record in
    // `pins.all`.
    return { pinActive: isActive(pins.find(key)) || bank.members.all.some((one) => one.devicePins.has(key)) };
  });

  routes.on(api.setDevicePin, ({ createDevicePin: request }, context) => {
    const { member, session } = context;
    // Looked up before the credential check, which compares `currentPin` with the secret of this
    // former PIN.
    const former = request.pinLocator ? own(request.pinLocator, context) : null;
    if (!bank.isOlderThan('4.13')) {
      if (!request.pinCreationToken) checkCredential(member, request, former);
      else permit(session !== null && request.pinCreationToken === pinCreationTokenOf(session));
    }
    const fault = findFault(request.pin);
    if (fault) throw invalid('pin', fault);
    if (request.deviceId) found(member.trustedDevices.get(request.deviceId), 'TrustedDevice');
    // The former PIN goes only after the checks above have passed, so a refused request leaves it
    // working.
    if (former) pins.remove(former);
    const [id, principal, salt] = [bank.nextId(), randomUUID(), randomUUID()];
    pins.all.push({ id, principal, owner: member, name: request.name ?? '' });
    // The secret is the salt directly followed by the PIN: salt "ab" and PIN 2580 give "ab2580".
    // `checkCredential` compares `currentPin` with this joined text, so the bare digits don't
    // match.
    member.devicePins.set(principal, salt + request.pin);
    return { pin: { id }, principal, salt };
  });
  routes.on(api.deleteDevicePin, ({ key, devicePinRemoveParams }, context) => {
    const pin = own(key, context);
    // A PIN that is no longer active is removed without a credential.
    if (isActive(pin) && !bank.isOlderThan('4.13')) checkCredential(pin.owner, devicePinRemoveParams, pin);
    pins.remove(pin);
  });
  routes.on(api.getDevicePinDataForEdit, ({ key }, context) => ({ pin: { name: own(key, context).name } }));
  routes.on(api.updateDevicePin, ({ key, devicePinEdit }, context) => {
    own(key, context).name = checkName(devicePinEdit.name);
  });

  const since = { since: '4.13' } as const;
  routes.on(api.validateDevicePinValue, ({ value }) => toInputError(findFault(value)), since);
  routes.on(api.getPasswordInputForCreateDevicePin, (_, context) => loginInput(context) ?? null, since);
  routes.on(
    api.viewDevicePin,
    ({ key }, context) => own(key, context) && { passwordInput: loginInput(context) },
    since,
  );
};

/** Returns the trimmed name of a PIN or a device; throws when it is missing or too long. */
export function checkName(name: string | null | undefined): string {
  const validation = new Validation();
  const text = validation.required('name', 'Name', name);
  validation.check(text.length <= 100, 'name', 'Name can have at most 100 characters.').done();
  return text;
}

function checkCredential(member: Member, credential: DevicePinCredential, pin: Pin | null): void {
  const { currentPin, currentPassword } = credential;
  // A `currentPin` takes precedence, and the password is then ignored. Without a former PIN, a
  // `currentPin` is refused; an empty one falls back to the password.
  const isRight = currentPin
    ? pin !== null && currentPin === member.devicePins.get(pin.principal)
    : currentPassword === member.password || isTypedOnKeys(member.password, currentPassword ?? '');
  if (!isRight) throw forbidden('invalidPassword');
}

function findFault(pin: string): string | null {
  if (!/^\d+$/.test(pin) || pin.length !== PIN_LENGTH) return `The PIN must have ${PIN_LENGTH} digits.`;
  // A set keeps different digits only: 7777 leaves one and is refused, while 7778 leaves two and
  // passes.
  return new Set(pin).size === 1 ? 'This PIN is too easy to guess.' : null;
}

function toInputError(fault: string | null): InputError | null {
  return fault === null ? null : { code: 'validation', generalErrors: [fault] };
}
