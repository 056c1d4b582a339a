import { createHmac } from 'node:crypto';
import type { DataForSendingOtp } from '@/rest/model/access/DeviceActivation';
import type { PasswordInput, PasswordType } from '@/rest/model/access/PasswordInput';
import type { CredentialTypeEnum, DeviceConfirmationStatusEnum, SendMediumEnum } from '@/rest/model/enums';
import { forbidden } from '../http/refusals';
import { invalid } from '../http/Validation';
import { Attempts } from './Attempts';
import type { Bank } from './Bank';
import type { Member } from './Members';
import { isAmong } from './search';

/**
 * The credentials that each confirmation mode accepts. "keyboard" is the password, typed on keys that the server lays
 * out; "otp" is a code that the server sends.
 */
const ALLOWED = {
  none: [],
  password: ['password'],
  keyboard: ['password'],
  otp: ['password'],
  pin: ['pin'],
  device: ['device'],
  deviceOrPassword: ['device', 'password'],
} as const satisfies Record<string, readonly CredentialTypeEnum[]>;

/** How a member confirms payments and changes. */
export type ConfirmationMode = keyof typeof ALLOWED;

/** A request to approve an operation on the member's trusted phone. */
export interface DeviceConfirmation {
  readonly id: string;
  readonly member: Member;
  status: DeviceConfirmationStatusEnum;
}

type Undo = () => void;

export const PASSWORD: PasswordType = {
  id: '1',
  internalName: 'login',
  name: 'Password',
  mode: 'manual',
  inputMethod: 'textBox',
};

const CODE: PasswordType = {
  id: '2',
  internalName: 'otp',
  name: 'Confirmation code',
  mode: 'otp',
  inputMethod: 'textBox',
  onlyNumeric: true,
  maxLength: 6,
};

/** Each key stands for two digits, so that an onlooker doesn't learn the password. */
const KEYS = ['1 7', '4 0', '2 9', '6 3', '8 5'];
const KEYBOARD_ID = 'keyboard';
const KEYBOARD: PasswordType = {
  ...PASSWORD,
  inputMethod: 'virtualKeyboard',
  maxLength: 4,
  buttonsPerRow: 3,
  numberOfButtons: KEYS.length,
};

/** Creates and checks the credentials with which members confirm operations. */
export class Credentials {
  readonly deviceConfirmations = new Map<string, DeviceConfirmation>();
  private readonly codes = new Map<Member, string>();
  private readonly attempts = new Attempts();

  constructor(private readonly bank: Bank) {}

  acceptsPhone({ confirmation }: Member): boolean {
    const allowed: readonly CredentialTypeEnum[] = ALLOWED[confirmation];
    return allowed.includes('device');
  }

  /** Tells the application which credential to ask for, in the format of the server's version. */
  inputFor(member: Member): PasswordInput | undefined {
    const mode = member.confirmation;
    if (mode === 'none') return undefined;
    const allowed: readonly CredentialTypeEnum[] = ALLOWED[mode];
    const active = allowed.filter((type) => this.has(member, type));
    const passwordType = mode === 'otp' ? CODE : mode === 'keyboard' ? KEYBOARD : PASSWORD;
    const common = {
      ...(mode === 'otp' && { otpSendMediums: mediumsOf(member) }),
      ...(mode === 'pin' && { pinInput: { maxLength: 4 } }),
      ...(mode === 'keyboard' && { virtualKeyboardId: KEYBOARD_ID, buttons: [0, 1, 2, 3].map(rotatedKeys) }),
    };
    if (!this.bank.isOlderThan('4.16')) {
      return { ...common, passwordType, allowedCredentials: allowed, activeCredentials: active };
    }
    const availability = (type: CredentialTypeEnum) =>
      !allowed.includes(type) ? 'disabled' : allowed.length === 1 ? 'required' : 'optional';
    return {
      ...common,
      ...passwordType,
      hasActivePassword: active.includes('password'),
      hasActiveDevice: active.includes('device'),
      deviceAvailability: availability('device'),
      passwordAvailability: availability('password'),
      pinAvailability: availability('pin'),
    };
  }

  /** Sends a new one-time code and returns its recipients. Without `phoneIds`, an SMS goes to all mobile phones. */
  sendCode(member: Member, medium: SendMediumEnum, phoneIds: readonly string[] = []): string[] {
    const recipients = recipientsOf(member, medium, phoneIds);
    this.codes.set(member, this.bank.outbox.sendCode(medium, recipients, 'Your confirmation code'));
    return recipients;
  }

  /**
   * Asks the member's trusted phone for an approval. Once the status is "approved", the credential "confirmation:" plus
   * the id confirms one operation.
   */
  askDevice(member: Member): DeviceConfirmation {
    const confirmation: DeviceConfirmation = { id: this.bank.nextId(), member, status: 'pending' };
    this.deviceConfirmations.set(confirmation.id, confirmation);
    return confirmation;
  }

  /** Refuses a wrong credential, and uses up one that is valid only once. Returns a function that restores it. */
  spend(member: Member, credential: string | null): Undo {
    const allowed: readonly CredentialTypeEnum[] = ALLOWED[member.confirmation];
    if (allowed.length === 0) return () => {};
    const [, approval] = /^confirmation:(.*)$/.exec(credential ?? '') ?? [];
    if (approval !== undefined && this.acceptsPhone(member)) return this.spendApproval(member, approval);

    if (this.attempts.isBlocked(member)) throw forbidden('temporarilyBlocked');
    const isRight = this.attempts.count(member, !!credential && this.isRight(member, credential));
    if (!isRight || !credential) throw forbidden('invalidPassword');
    if (member.confirmation !== 'otp') return () => {};
    this.codes.delete(member);
    return () => this.codes.set(member, credential);
  }

  /** Uses up an approval by the member's trusted phone, even if their confirmation mode doesn't accept approvals. */
  spendApproval(member: Member, id: string): Undo {
    const confirmation = this.deviceConfirmations.get(id);
    if (confirmation?.member !== member || confirmation.status !== 'approved') {
      throw forbidden('invalidDeviceConfirmation', { invalidDeviceConfirmation: 'invalidConfirmation' });
    }
    this.deviceConfirmations.delete(id);
    // Wait until the request has ended: a failed request has put the approval back into the map by then.
    setImmediate(() => this.sendFeedback(confirmation, !this.deviceConfirmations.has(id)));
    return () => this.deviceConfirmations.set(id, confirmation);
  }

  /**
   * Tells the approving phone whether the operation succeeded. Guests get the event too, because that phone can approve
   * without a logged-in user.
   */
  private sendFeedback({ id, member }: DeviceConfirmation, successful: boolean): void {
    if (this.bank.isOlderThan('4.13')) return;
    for (const listener of [member, null]) {
      this.bank.push.send(listener, 'deviceConfirmationFeedback', { deviceConfirmation: { id }, successful });
    }
  }

  private has(member: Member, type: CredentialTypeEnum): boolean {
    if (type === 'device') return member.trustedDevices.size > 0;
    if (type === 'pin') return member.devicePins.size > 0;
    return member.confirmation !== 'otp' || this.codes.has(member);
  }

  private isRight(member: Member, credential: string): boolean {
    switch (member.confirmation) {
      case 'otp':
        return credential === this.codes.get(member);
      case 'pin':
        return [...member.devicePins.values()].includes(credential);
      case 'keyboard':
        return isTypedOnKeys(member.password, credential);
      case 'device':
        return false;
      default:
        return credential === member.password;
    }
  }
}

export function mobilesOf({ phones }: Member) {
  return phones.filter(({ kind }) => kind === 'mobile');
}

export function mediumsOf(member: Member): SendMediumEnum[] {
  return mobilesOf(member).length > 0 ? ['email', 'sms'] : ['email'];
}

/** The order of the keys changes with each character of the password. */
function rotatedKeys(position: number): string[] {
  return [...KEYS.slice(position), ...KEYS.slice(0, position)];
}

export function isTypedOnKeys(password: string, credential: string): boolean {
  const [id, ...keys] = credential.split('|');
  return (
    (id === KEYBOARD_ID || id === KEYBOARD.id) &&
    keys.length === password.length &&
    keys.every((key, position) => KEYS.includes(key) && key.includes(password.charAt(position)))
  );
}

export function isSignedBy(
  { trustedDevices }: Member,
  device: string,
  text: string,
  signature?: string,
): boolean {
  const key = trustedDevices.get(device);
  return key !== undefined && signature === createHmac('sha256', key).update(text).digest('hex');
}

/**
 * The recipients of a code: the member's e-mail address, or their mobile phones. `phoneIds` limits the phones,
 * unless it is empty. Throws if an SMS has no recipient.
 */
export function recipientsOf(
  member: Member,
  medium: SendMediumEnum,
  phoneIds: readonly string[] = [],
): string[] {
  if (medium === 'email') return [member.email];
  const phones = mobilesOf(member).filter(({ id }) => isAmong(id, phoneIds));
  if (phones.length === 0) throw invalid(null, 'There is no mobile phone to send the code to.');
  return phones.map(({ number }) => number);
}

export function dataForSendingOtp(member: Member): DataForSendingOtp {
  return {
    mediums: mediumsOf(member),
    phones: mobilesOf(member).map(({ id, name, number }) => ({ id, name, number })),
  };
}
