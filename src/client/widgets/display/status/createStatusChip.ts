import type { TranslationHandler } from '@/client/utils/text/translationHandler';
import { createStatus } from './createStatus';
import { type BankingStatus, toneOfStatus } from './toneOfStatus';

/** The chip of a transaction's or an installment's status; null without one. */
export function createStatusChip<Status extends BankingStatus>(
  handler: TranslationHandler<Status>,
  status: Status | null | undefined,
): HTMLElement | null {
  return createStatus(handler.translate(status), toneOfStatus(status));
}
