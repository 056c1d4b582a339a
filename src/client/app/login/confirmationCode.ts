import { HandOver } from '@/client/model/HandOver';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { decode, listParameters } from '@/client/ui/links/parseParameters';
import { Configuration } from '@/client/utils/store/Configuration';
import { capitalize, isBlank } from '@/utils/MobileUtils';

const APPROVE = '&approve=true';

/** The server encodes all other characters: a text with one of them was changed on its way to the phone. */
const SIGNED_CHARACTERS = /^[\u0020-\u007e\u00a0-\u00ff]*$/;

/** What a QR code or a link asks the trusted phone to confirm. */
export interface ConfirmationCode {
  /** The text that the phone signs, exactly as it was scanned. */
  readonly text: string;
  readonly id: string;
  readonly operation: string;
  readonly details: readonly (readonly [label: string, value: string])[];
  readonly language: string;
}

/** The text of the confirmation that the user has just approved by logging in. */
const approvedByLogin = new HandOver<string>();

/** Null when the text names no confirmation, or could show the user something else than what the phone signs. */
export function readConfirmationCode(scanned: string): ConfirmationCode | null {
  const text = scanned.split(APPROVE).join('');
  const parameters = listParameters(text);
  const { id = '', op = '', fields = '', lang = '' } = Object.fromEntries(parameters);
  const isClear = SIGNED_CHARACTERS.test(text) && new Map(parameters).size === parameters.length;
  const details = splitDetails(text, fields).flatMap((entry) => {
    const [label = '', ...value] = entry.split(':');
    return isBlank(entry) ? [] : [[capitalize(label), value.join(':')] as const];
  });
  return isBlank(id) || !isClear ? null : { text, id, operation: op, details, language: lang };
}

/**
 * Where the text separates its details by "|", another "|" in it is encoded and belongs to a detail, such as a payment's
 * description: it must not begin a line that looks like the bank's own. Some servers encode the separators, too.
 */
function splitDetails(text: string, decoded: string): string[] {
  const values = [...text.matchAll(/[?&]fields=([^&]*)/g)].map(([, value = '']) => value);
  const encoded = values.find((value) => value.includes('|'));
  return encoded?.split('|').map(decode) ?? decoded.split('|');
}

/** Once the user's data have loaded, the confirmation opens again and is approved without asking a second time. */
export function approveAfterLogin({ text }: ConfirmationCode): void {
  approvedByLogin.give(text);
  openLater(text + APPROVE);
}

/** Ends the use of this phone as a point of sale, and opens the confirmation again for its owner to log in. */
export function leaveTillFor({ text }: ConfirmationCode): void {
  openLater(text);
  Configuration.setLastUser(Configuration.getCurrentUserId());
  LoggedUser.logout();
}

/**
 * Wraps the text in a link of the application: on its own, a text that begins like a web address would open the browser.
 */
function openLater(text: string): void {
  Configuration.setCustomUrlScheme(`tesmar://confirmOperation?url=${encodeURIComponent(text)}`);
}

/**
 * Whether the user has already approved the confirmation by logging in. Anybody can write the approval into a link, so
 * it counts only once, and only for the text that was approved at the login.
 */
export function takeApproval(scanned: string): boolean {
  const text = approvedByLogin.peek();
  approvedByLogin.clear();
  return text !== null && scanned === text + APPROVE;
}
