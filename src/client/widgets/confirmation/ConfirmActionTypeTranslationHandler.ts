/*
 * Gives a way to confirm its display text, using keys that start with
 * `DEVICES.confirmActionType.`.
 */
import { ConfirmActionType } from '@/client/model/access/ConfirmActionType';
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';

export const ConfirmActionTypeTranslationHandler = translationHandler(
  keysByName(ConfirmActionType, 'DEVICES.confirmActionType.'),
);
