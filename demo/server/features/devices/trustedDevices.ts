/*
 * Turns a member's phone into a trusted one, and lets members rename or remove it. A phone is
 * first nominated as the member's candidate, then proves itself by a code or by another phone's
 * approval, and `activate` finally stores a fresh key in the owner's `trustedDevices`. The
 * member's activation mode in `DevicePolicies` decides which of these steps is open, and the
 * server version decides which routes and fields are used.
 */
import { randomUUID } from 'node:crypto';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { DevicesApi, type SendActivationCode } from '@/rest/api/access/DevicesApi';
import { DevicesApi as OldDevicesApi } from '@/rest/api/compatibility/DevicesApi';
import type { ActivationResult, SendActivationCodeResult } from '@/rest/model/access/DeviceActivation';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { dataForSendingOtp, mobilesOf } from '../../bank/Credentials';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { found, permit } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { DevicePolicies } from './DevicePolicies';
import { checkName } from './devicePins';

/** A phone that is to become trusted: it waits for its code, or for the approval of another phone. */
interface Candidate {
  readonly id: string;
  readonly owner: Member;
  /**
   * Missing until `sendCode` has run; sending again replaces it, so the earlier code stops
   * working.
   */
  code?: string;
}

/** Adds phones to their owners' `trustedDevices`, in the steps that the bank requires. */
export class TrustedDevices {
  /**
   * By device id, and filled at nomination, before the phone is trusted. The routes read a name
   * only after `own` has found the phone among the trusted ones.
   */
  readonly names = new Map<string, string>();
  /**
   * One candidate for each member, so nominating a second phone ends the first one's chance to be
   * activated.
   */
  readonly candidates = new Map<Member, Candidate>();

  constructor(private readonly bank: Bank) {}

  /** Notes a phone that is to become trusted, in place of the member's former candidate. */
  nominate(owner: Member, name: string | null): Candidate {
    const candidate = { id: this.bank.nextId(), owner };
    // Throws on a bad name before the candidate is replaced, so the member's former candidate
    // stays valid.
    this.names.set(candidate.id, checkName(name));
    this.candidates.set(owner, candidate);
    return candidate;
  }

  getCandidate(owner: Member, id: string): Candidate {
    const candidate = this.candidates.get(owner);
    return found(candidate?.id === id ? candidate : null, 'TrustedDevice');
  }

  sendCode(candidate: Candidate, request: SendActivationCode): SendActivationCodeResult {
    const { id, owner } = candidate;
    if (!request.medium) throw invalid('medium', 'Medium is required.');
    const sentTo = request.medium === 'email' ? owner.email : this.findNumber(owner, request);
    candidate.code = this.bank.outbox.sendCode(request.medium, [sentTo], 'Your code to trust a phone');
    return { sentTo, device: { id } };
  }

  activateByCode(code: string, context: Context): ActivationResult {
    const candidate = this.candidates.get(context.member);
    // The first test refuses a candidate that was never sent a code, such as one that waits for
    // approval.
    if (!candidate?.code || candidate.code !== code) throw invalid('code', 'The confirmation code is wrong.');
    return this.activate(candidate, context);
  }

  /**
   * Checks no proof itself: callers must have verified the code, the approval or the policy
   * before.
   */
  activate({ id, owner }: Candidate, { session }: Context): ActivationResult {
    const key = randomUUID();
    owner.trustedDevices.set(id, key);
    // Without this, the same code could activate the phone again and give it another key.
    this.candidates.delete(owner);
    if (session) session.isOnTrustedPhone = true;
    return { device: { id }, key };
  }

  private findNumber(owner: Member, request: SendActivationCode): string {
    const wanted = this.bank.isOlderThan('4.16') ? request.mobilePhoneId : request.mobilePhone;
    // Exactly one number must remain. With phones 1 and 2 and none wanted, `another` is phone 2
    // and the request is refused; if 2 is wanted, only that one remains and is used. A member with
    // a single phone needn't name it.
    const [phone, another] = mobilesOf(owner).filter(({ id }) => !wanted || id === wanted);
    if (!phone || another) throw invalid('mobilePhone', 'Phone is required.');
    return phone.number;
  }
}

export const trustedDevices: Feature = (bank, routes) => {
  const state = bank.use(TrustedDevices);
  const policies = bank.use(DevicePolicies);
  const api = DevicesApi;
  const modeOf = (member: Member) => policies.of(member).activationMode;
  const own = (id: string, member: Member) =>
    found(member.trustedDevices.has(id) ? id : null, 'TrustedDevice');

  bank.views.userData.add((member) => ({
    trustedDevicePrompt: policies.of(member).offers,
    ...(bank.isOlderThan('4.13')
      ? { canActivateAsTrustedDevice: modeOf(member) !== 'disabled' }
      : { deviceActivationMode: modeOf(member) }),
  }));

  routes.on(api.getDevicesDataForSend, (_, { member }) => dataForSendingOtp(member), { before: '4.16' });
  // Where the policy activates at once, one request nominates and activates the phone. Otherwise
  // it only returns the data for sending a code, and no candidate is noted yet.
  routes.on(
    api.deviceActivationIfPossible,
    ({ activationRequest: { name } }, context) =>
      policies.of(context.member).activatesAtOnce
        ? { activationResult: state.activate(state.nominate(context.member, name), context) }
        : { dataForSendingOtp: dataForSendingOtp(context.member) },
    { since: '4.16' },
  );
  routes.on(api.sendDeviceActivationCode, ({ sendActivationCodeRequest: request }, { member }) => {
    permit(modeOf(member) !== 'disabled' && modeOf(member) !== 'requiredNoMediums');
    const candidate = state.nominate(member, request.name);
    // No code is sent in this mode. The application gets the id, which it later sends back to
    // `deviceActivation` together with the confirmation from another phone.
    return modeOf(member) === 'requiredWithDevice'
      ? { device: { id: candidate.id } }
      : state.sendCode(candidate, request);
  });
  routes.on(api.resendDeviceActivationCode, ({ id, sendOtpWithId }, { member }) => {
    permit(modeOf(member) !== 'requiredWithDevice');
    return state.sendCode(state.getCandidate(member, id), sendOtpWithId);
  });
  routes.on(OldDevicesApi.deviceActivation, ({ code }, context) => state.activateByCode(code, context), {
    before: '4.13',
  });
  routes.on(
    api.deviceActivation,
    ({ deviceActivation: proof }, context) => {
      if ('code' in proof) return state.activateByCode(proof.code, context);
      // Comes before the approval is spent, so that a wrong device id doesn't use it up.
      const candidate = state.getCandidate(context.member, proof.deviceId);
      bank.credentials.spendApproval(context.member, proof.deviceConfirmationId);
      return state.activate(candidate, context);
    },
    { since: '4.13' },
  );

  routes.on(api.getDeviceDataForEdit, ({ id }, { member }) => ({
    device: { name: state.names.get(own(id, member)) },
  }));
  routes.on(api.updateDevice, ({ id, deviceEdit }, { member }) => {
    state.names.set(own(id, member), checkName(deviceEdit.name));
  });

  // Members who can confirm only with a trusted phone remove their last one without confirming.
  const confirmsRemoval = ({ confirmation, trustedDevices }: Member) =>
    !bank.isOlderThan('4.13') && (confirmation !== 'device' || trustedDevices.size > 1);
  routes.on(
    api.getPasswordInputForRemoveDevice,
    ({ id }, { member }) => {
      own(id, member);
      // Null when the removal needs no confirmation, under the same rule that `deleteDevice`
      // applies.
      return (confirmsRemoval(member) && bank.credentials.inputFor(member)) || null;
    },
    { since: '4.13' },
  );
  routes.on(
    api.deleteDevice,
    ({ id }, { member, session, spend }) => {
      own(id, member);
      // Has to run before the deletion, because the rule counts the phones: a member who confirms
      // by device must confirm with two phones left, but not with one.
      if (confirmsRemoval(member)) spend();
      member.trustedDevices.delete(id);
      if (session) session.isOnTrustedPhone = false;
    },
    { confirmsItself: true },
  );

  // Stores nothing: the source decides whether a session times out, and sessions of the demonstration never do.
  routes.on(AuthApi.setSessionProperties, ({ sessionPropertiesEdit: { source } }, { member }) =>
    permit(source !== 'device' || member.trustedDevices.size > 0),
  );
};
