/*
 * Translates phone kinds through message keys that start with `PHONES.phoneType.`.
 */
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';
import { PhoneKind } from '@/rest/model/enums';

export const PhoneKindTranslationHandler = translationHandler(keysByName(PhoneKind, 'PHONES.phoneType.'));
