/*
 * Ties notification types to the choices by which an administrator can narrow them down. A type is
 * paired with entities from the server's data, or with a list built here from an alert enum, and
 * with the settings property that stores the selection. `createTypeSections` looks the pairs up by
 * type; a missing entry or an empty offer gives a row without a chooser.
 */
import {
  keysByName,
  type TranslationHandler,
  translationHandler,
} from '@/client/utils/text/translationHandler';
import type { Entity } from '@/rest/model/common/Entity';
import { type NotificationTypeEnum, SystemAlertTypeEnum, UserAlertTypeEnum } from '@/rest/model/enums';
import { valuesOf } from '@/rest/model/enums/serverEnum';
import type {
  NotificationSettings,
  NotificationSettingsDataForEdit,
} from '@/rest/model/messaging/NotificationSettings';

const SystemAlertTypeEnumTranslationHandler = translationHandler(
  keysByName(SystemAlertTypeEnum, 'GENERAL.systemAlert.'),
);

const UserAlertTypeEnumTranslationHandler = translationHandler(
  keysByName(UserAlertTypeEnum, 'GENERAL.userAlert.'),
);

/**
 * Resolves to the names of the settings whose value is a list of strings, as other members become
 * `never` and vanish from the union. Without `-?`, optional members would add `undefined` to it.
 */
type KeyList = {
  [Member in keyof NotificationSettings]-?: NonNullable<
    NotificationSettings[Member]
  > extends readonly string[]
    ? Member
    : never;
}[keyof NotificationSettings];

/** What an administrator can choose from, and the property of `NotificationSettings` that lists what they chose. */
export type TypeOptions = readonly [offered: readonly Entity[] | undefined, member: KeyList];

/**
 * Both entries for generated vouchers store in `voucherConfigurations`, so a choice made for one
 * counts for the other. `voucherBuyingAboutToExpire` offers the same entities but keeps its own
 * list.
 */
export function getAdministrativeOptions(
  data: NotificationSettingsDataForEdit,
): Partial<Record<NotificationTypeEnum, TypeOptions>> {
  return {
    externalUserPaymentExpired: [data.externalPayments, 'externalPaymentsExpired'],
    externalUserPaymentPerformedFailed: [data.externalPayments, 'externalPaymentsFailed'],
    generatedVouchersAboutToExpire: [data.voucherConfigurations, 'voucherConfigurations'],
    generatedVouchersExpired: [data.voucherConfigurations, 'voucherConfigurations'],
    voucherBuyingAboutToExpire: [data.voucherConfigurations, 'voucherConfigurationsBuying'],
    paymentAwaitingAdminAuthorization: [data.authorizablePayments, 'authorizablePayments'],
    paymentPerformed: [data.payments, 'payments'],
    systemPaymentRequest: [data.paymentRequests, 'systemPaymentRequests'],
    userRegistration: [data.userGroups, 'userGroups'],
    systemAlert: [
      toOptions(valuesOf(SystemAlertTypeEnum), SystemAlertTypeEnumTranslationHandler),
      'systemAlerts',
    ],
    userAlert: [toOptions(valuesOf(UserAlertTypeEnum), UserAlertTypeEnumTranslationHandler), 'userAlerts'],
  };
}

/**
 * The alerts have no id, so the enum value itself becomes `internalName` and identifies a choice.
 */
function toOptions<Alert extends string>(
  alerts: readonly Alert[],
  texts: TranslationHandler<Alert>,
): Entity[] {
  return alerts.map((alert) => ({ internalName: alert, name: texts.translate(alert) }));
}
