import type { AccountType } from '@/rest/model/banking/Account';
import type { Entity } from '@/rest/model/common/Entity';
import type { NotificationTypeEnum, SystemAlertTypeEnum, UserAlertTypeEnum } from '@/rest/model/enums';
import type { NumberRange } from '@/rest/model/json/ranges';

/** On which ways one type of notification travels; a way that the type doesn't have is absent. */
export interface NotificationTypeMediums {
  readonly type?: NotificationTypeEnum;
  readonly internal?: boolean;
  readonly email?: boolean;
  readonly sms?: boolean;
  readonly app?: boolean;
}

export interface NotificationSettings {
  readonly notifications?: readonly NotificationTypeMediums[];
  /** The amounts from which payments are told, by account. */
  readonly userAccounts?: Readonly<Record<string, { readonly paymentAmount?: NumberRange }>>;
  readonly forwardMessages?: boolean;
  readonly forwardMessageCategories?: readonly string[];
  readonly emailMailings?: boolean;
  readonly smsMailings?: boolean;
  readonly appMailings?: boolean;

  // Of administrators: the things of which each type tells
  readonly notifyActionsByMyself?: boolean;
  readonly externalPaymentsExpired?: readonly string[];
  readonly externalPaymentsFailed?: readonly string[];
  readonly voucherConfigurations?: readonly string[];
  readonly voucherConfigurationsBuying?: readonly string[];
  readonly authorizablePayments?: readonly string[];
  readonly payments?: readonly string[];
  readonly systemPaymentRequests?: readonly string[];
  readonly userGroups?: readonly string[];
  readonly systemAlerts?: readonly SystemAlertTypeEnum[];
  readonly userAlerts?: readonly UserAlertTypeEnum[];
}

export interface NotificationSettingsDataForEdit {
  readonly settings?: NotificationSettings;
  readonly userAccounts?: readonly AccountType[];
  readonly smsAllowed?: boolean;
  readonly smsCountThisMonth?: number;
  readonly maxSmsPerMonth?: number;
  readonly forwardMessagesAllowed?: boolean;
  readonly messageCategories?: readonly Entity[];
  readonly emailMailingsAllowed?: boolean;
  readonly smsMailingsAllowed?: boolean;
  readonly appMailingsAllowed?: boolean;

  // Among which administrators choose
  readonly externalPayments?: readonly Entity[];
  readonly voucherConfigurations?: readonly Entity[];
  readonly authorizablePayments?: readonly Entity[];
  readonly payments?: readonly Entity[];
  readonly paymentRequests?: readonly Entity[];
  readonly userGroups?: readonly Entity[];
}
