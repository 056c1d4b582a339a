import { Configuration } from '@/client/utils/store/Configuration';
import { isOlderThan } from '@/rest/isOlderThan';
import type { DataForLogin } from '@/rest/model/common/MobileData';
import { restSettings } from '@/rest/restHooks';
import { PrincipalTypeHelper } from './PrincipalTypeHelper';

/** The device and the PIN that a request for the login data names. Servers before 4.13 know a PIN by its id. */
export interface LoginQuestion {
  readonly deviceId?: string | null;
  readonly pinId?: string | null;
  readonly pinPrincipal?: string | null;
}

const questions = new WeakMap<DataForLogin, LoginQuestion>();

export function getLoginQuestion(): LoginQuestion {
  const { deviceActivation, pinResult } = Configuration.getSettings();
  const takesPinId = isOlderThan(13, 0);
  // A server of unknown version counts as the oldest, which expects `pinId`. Send it `pinPrincipal` too, because it may
  // be a newer server, which ignores `pinId`.
  const takesPrincipal = !takesPinId || restSettings.getServerVersion() === null;
  return {
    deviceId: deviceActivation?.device?.id ?? null,
    ...(takesPinId && { pinId: pinResult?.pin?.id ?? null }),
    ...(takesPrincipal && { pinPrincipal: pinResult?.principal ?? null }),
  };
}

/** Remembers which device and PIN the request named, because the response is only about these. */
export function noteLoginQuestion(answer: DataForLogin | undefined, question: LoginQuestion): void {
  if (answer) questions.set(answer, question);
}

/** Null until the server was asked about this device, and always if it isn't activated as a trusted device. */
export function isDeviceTrusted(): boolean | null {
  return wasNamed('deviceId') ? Boolean(getAnswer().deviceConfirmation) : null;
}

/** Null until the server was asked about this PIN, and always for a phone without a PIN. */
export function isPinActive(): boolean | null {
  return wasNamed('pinId', 'pinPrincipal') ? getAnswer().pinActive === true : null;
}

/** Whether the server lets a trusted device log its owner in. */
export function isDeviceLoginAccepted(): boolean {
  return PrincipalTypeHelper.hasKind(getAnswer().principalTypes, 'trustedDevice');
}

/** Whether this phone is activated as a trusted device or has a PIN, and the server wasn't asked about that yet. */
export function isLoginAnswerMissing(): boolean {
  const { deviceId, pinId, pinPrincipal } = getLoginQuestion();
  const hasPin = (pinId ?? pinPrincipal ?? null) !== null;
  return (deviceId !== null && isDeviceTrusted() === null) || (hasPin && isPinActive() === null);
}

function wasNamed(...members: (keyof LoginQuestion)[]): boolean {
  const [asked, own] = [questions.get(getAnswer()), getLoginQuestion()];
  return members.some((member) => own[member] != null && own[member] === asked?.[member]);
}

function getAnswer(): DataForLogin {
  return Configuration.getGuestData()?.dataForLogin ?? {};
}
