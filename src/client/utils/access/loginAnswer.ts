import { Configuration } from '@/client/utils/store/Configuration';
import { isOlderThan } from '@/rest/isOlderThan';
import type { DataForLogin } from '@/rest/model/common/MobileData';
import { restSettings } from '@/rest/restHooks';

/** The device and the PIN that a question for the login data names. Servers before 4.13 know a PIN by its id. */
export interface LoginQuestion {
  readonly deviceId?: string | null;
  readonly pinId?: string | null;
  readonly pinPrincipal?: string | null;
}

const questions = new WeakMap<DataForLogin, LoginQuestion>();

export function getLoginQuestion(): LoginQuestion {
  const { deviceActivation, pinResult } = Configuration.getSettings();
  const takesPinId = isOlderThan(13, 0);
  // A server of unknown version counts as the oldest. It gets both, or a newer one would know no such PIN.
  const takesPrincipal = !takesPinId || restSettings.getServerVersion() === null;
  return {
    deviceId: deviceActivation?.device?.id ?? null,
    ...(takesPinId && { pinId: pinResult?.pin?.id ?? null }),
    ...(takesPrincipal && { pinPrincipal: pinResult?.principal ?? null }),
  };
}

/** From now on the answer judges what its question named, and nothing else. */
export function noteLoginQuestion(answer: DataForLogin | undefined, question: LoginQuestion): void {
  if (answer) questions.set(answer, question);
}

/** Null as long as the server wasn't asked about this device, also for a phone that isn't trusted. */
export function isDeviceTrusted(): boolean | null {
  return wasNamed('deviceId') ? Boolean(getAnswer().deviceConfirmation) : null;
}

/** Null as long as the server wasn't asked about this PIN, also for a phone without one. */
export function isPinActive(): boolean | null {
  return wasNamed('pinId', 'pinPrincipal') ? getAnswer().pinActive === true : null;
}

/** The phone has a trust or a PIN of which the server has said nothing yet. */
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
