/*
 * Builds the handlers that translate advertisement statuses and sort orders, with message keys
 * below MARKETPLACE.adStatus and MARKETPLACE.orderBy.
 */
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';
import { AdOrderByEnum, AdStatusEnum } from '@/rest/model/enums';

export const AdStatusEnumTranslationHandler = translationHandler(
  keysByName(AdStatusEnum, 'MARKETPLACE.adStatus.'),
);

export const AdOrderByEnumTranslationHandler = translationHandler(
  keysByName(AdOrderByEnum, 'MARKETPLACE.orderBy.'),
);
