import type { TranslationHandler } from '@/client/utils/text/translationHandler';
import { createStatus } from './createStatus';
import { type BankingStatus, toneOfStatus } from './toneOfStatus';

/** The chip for the status of a transaction or an installment; null when there is no status. */
export function createStatusChip<Status extends BankingStatus>(
  handler: TranslationHandler<Status>,
  status: Status | null | undefined,
): HTMLElement | null {
  return createStatus(handler.translate(status), toneOfStatus(status));
}
