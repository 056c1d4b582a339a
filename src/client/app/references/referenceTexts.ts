/*
 * Builds the handlers that turn reference directions and levels into translated texts. Directions
 * have one key prefix per usage, so the same direction can read differently for a reference, a
 * payment feedback and a type.
 */
import {
  keysByName,
  translationHandler,
  usageTranslationHandler,
} from '@/client/utils/text/translationHandler';
import { ReferenceDirectionEnum, ReferenceLevelEnum } from '@/rest/model/enums';

export type ReferenceDirectionEnumUsage = 'REFERENCE' | 'PAYMENT_FEEDBACK' | 'TYPE';

export const ReferenceDirectionEnumTranslationHandler = usageTranslationHandler<
  ReferenceDirectionEnumUsage,
  ReferenceDirectionEnum
>({
  REFERENCE: keysByName(ReferenceDirectionEnum, 'REFERENCES.references.'),
  PAYMENT_FEEDBACK: keysByName(ReferenceDirectionEnum, 'REFERENCES.paymentFeedback.'),
  TYPE: keysByName(ReferenceDirectionEnum, 'REFERENCES.type.'),
});

export const ReferenceLevelEnumTranslationHandler = translationHandler(
  keysByName(ReferenceLevelEnum, 'REFERENCES.level.'),
);
