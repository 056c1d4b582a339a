/*
 * Turns an advertisement's status into a display part with a translated text and one of four
 * tones; pending and scheduled share a tone, and without a status the result is undefined.
 */
import type { Part } from '@/client/widgets/core/parts';
import { createStatus } from '@/client/widgets/display/status/createStatus';
import type { AdStatusEnum } from '@/rest/model/enums';
import { AdStatusEnumTranslationHandler } from './adTranslationHandlers';

const TONES = {
  active: 'accepted',
  pending: 'waiting',
  scheduled: 'waiting',
  draft: 'neutral',
  hidden: 'neutral',
  expired: 'canceled',
  disabled: 'canceled',
} as const;

export function createAdStatus(status: AdStatusEnum | undefined): Part {
  return status && createStatus(AdStatusEnumTranslationHandler.translate(status), TONES[status]);
}
