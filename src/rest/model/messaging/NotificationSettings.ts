import type { AccountType } from '@/rest/model/banking/Account';
import type { Entity } from '@/rest/model/common/Entity';
import type { NotificationTypeEnum, SystemAlertTypeEnum, UserAlertTypeEnum } from '@/rest/model/enums';
import type { NumberRange } from '@/rest/model/json/ranges';

/** The channels that deliver notifications of one type. A channel that the type doesn't support is missing. */
export interface NotificationTypeMediums {
  readonly type?: NotificationTypeEnum;
  readonly internal?: boolean;
  readonly email?: boolean;
  readonly sms?: boolean;
  readonly app?: boolean;
}

export interface NotificationSettings {
  readonly notifications?: readonly NotificationTypeMediums[];
  /** The amounts for which the user is notified of payments, by account. */
  readonly userAccounts?: Readonly<Record<string, { readonly paymentAmount?: NumberRange }>>;
  readonly forwardMessages?: boolean;
  readonly forwardMessageCategories?: readonly string[];
  readonly emailMailings?: boolean;
  readonly smsMailings?: boolean;
  readonly appMailings?: boolean;

  // For administrators, who choose the items that they are notified of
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

  // The items from which administrators choose those that they are notified of
  readonly externalPayments?: readonly Entity[];
  readonly voucherConfigurations?: readonly Entity[];
  readonly authorizablePayments?: readonly Entity[];
  readonly payments?: readonly Entity[];
  readonly paymentRequests?: readonly Entity[];
  readonly userGroups?: readonly Entity[];
}
