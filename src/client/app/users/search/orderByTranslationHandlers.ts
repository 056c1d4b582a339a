/*
 * Gives the orders of users and of contacts their message keys, under a prefix that both share, so
 * equally named orders have the same text.
 */
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';
import { ContactOrderByEnum, UserOrderByEnum } from '@/rest/model/enums';

export const UserOrderByEnumTranslationHandler = translationHandler(
  keysByName(UserOrderByEnum, 'USERS.orderBy.'),
);

export const ContactOrderByEnumTranslationHandler = translationHandler(
  keysByName(ContactOrderByEnum, 'USERS.orderBy.'),
);
