import { HandOver } from '@/client/model/HandOver';
import { parseParameters } from '@/client/ui/links/parseParameters';
import { Configuration } from '@/client/utils/store/Configuration';
import { capitalize, isBlank } from '@/utils/MobileUtils';

const APPROVE = '&approve=true';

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

/** Null when the text names no confirmation. */
export function readConfirmationCode(scanned: string): ConfirmationCode | null {
  const text = scanned.split(APPROVE).join('');
  const { id = '', op = '', fields = '', lang = '' } = Object.fromEntries(parseParameters(text));
  const details = fields.split('|').flatMap((entry) => {
    const [label = '', ...value] = entry.split(':');
    return isBlank(entry) ? [] : [[capitalize(label), value.join(':')] as const];
  });
  return isBlank(id) ? null : { text, id, operation: op, details, language: lang };
}

/** Once the user's data have loaded, the confirmation opens again and is approved without asking a second time. */
export function approveAfterLogin({ text }: ConfirmationCode): void {
  approvedByLogin.give(text);
  // Wrap the text in a link of the application: on its own, a text that begins like a web address would open the
  // browser.
  Configuration.setCustomUrlScheme(`tesmar://confirmOperation?url=${encodeURIComponent(text + APPROVE)}`);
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
