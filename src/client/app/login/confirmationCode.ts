import { HandOver } from '@/client/model/HandOver';
import { parseParameters } from '@/client/ui/links/parseParameters';
import { Configuration } from '@/client/utils/store/Configuration';
import { capitalize, isBlank } from '@/utils/MobileUtils';

const APPROVE = '&approve=true';

/** What a QR code or a link asks the trusted phone to confirm. */
export interface ConfirmationCode {
  /** What the phone signs: letter for letter as it came. */
  readonly text: string;
  readonly id: string;
  readonly operation: string;
  readonly details: readonly (readonly [label: string, value: string])[];
  readonly language: string;
}

/** The text for which the user has just logged in. */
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

/** Has the confirmation opened again once the user's data are there, and approved without a second question. */
export function approveAfterLogin({ text }: ConfirmationCode): void {
  approvedByLogin.give(text);
  // As a link by itself, a text that begins like a web address would open the browser.
  Configuration.setCustomUrlScheme(`tesmar://confirmOperation?url=${encodeURIComponent(text + APPROVE)}`);
}

/** Anybody can write into a link that it's approved: it counts only for the text of the login before, and once. */
export function takeApproval(scanned: string): boolean {
  const text = approvedByLogin.peek();
  approvedByLogin.clear();
  return text !== null && scanned === text + APPROVE;
}
