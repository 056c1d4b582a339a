/*
 * Supplies and stores each member's choice of how to be notified. The form gets two things: an
 * offer of what can be chosen, which depends on the role, and the current settings. Until a member
 * saves for the first time, those are defaults computed on each request. Saving replaces the whole
 * stored object, and the map that holds it is shared through the bank.
 */
import { NotificationSettingsApi } from '@/rest/api/messaging/NotificationSettingsApi';
import type { Entity } from '@/rest/model/common/Entity';
import type { NotificationTypeEnum } from '@/rest/model/enums';
import type {
  NotificationSettings,
  NotificationSettingsDataForEdit,
} from '@/rest/model/messaging/NotificationSettings';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { accountTypeView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { invalid } from '../../http/Validation';
import { CATEGORIES } from './Mailboxes';

/** The settings that each member has saved. */
export class SavedNotificationSettings {
  /**
   * A member without an entry has never saved, and readers have to fall back on firstSettings.
   */
  readonly byMember = new Map<Member, NotificationSettings>();
}

/**
 * Types listed here get an sms switch in the defaults, turned off at first. Those in the next list
 * get no such field.
 */
const WITH_SMS: readonly NotificationTypeEnum[] = [
  'passwordStatusChanged',
  'paymentReceived',
  'paymentRequestReceived',
  'scheduledPaymentFailed',
];

const WITHOUT_SMS: readonly NotificationTypeEnum[] = [
  'brokerAssigned',
  'newToken',
  'limitChange',
  'voucherAboutToExpire',
  'adQuestionCreated',
  'adExpired',
  'orderCreated',
  'feedbackCreated',
  'feedbackReplyCreated',
  'referenceCreated',
  'referenceChanged',
];

/**
 * Added to the lists above for brokers only, whose defaults thus hold 17 types where other members
 * have 15.
 */
const OF_BROKERS: readonly NotificationTypeEnum[] = ['memberAssigned', 'memberUnassigned'];

/**
 * Administrators get these types instead of the members' lists, not in addition to them.
 */
const OF_ADMINISTRATORS: readonly NotificationTypeEnum[] = [
  'applicationError',
  'paymentAwaitingAdminAuthorization',
  'paymentPerformed',
  'systemPaymentRequest',
  'generatedVouchersAboutToExpire',
  'generatedVouchersExpired',
  'systemAlert',
  'userAlert',
  'userRegistration',
];

function firstSettings({ role }: Member): NotificationSettings {
  // By default a notification shows up internally and in the app, but sends no e-mail.
  const plain = (type: NotificationTypeEnum) => ({ type, internal: true, email: false, app: true });
  if (role === 'administrator')
    return { notifications: OF_ADMINISTRATORS.map(plain), systemAlerts: ['applicationRestarted'] };
  return {
    notifications: [
      ...WITH_SMS.map((type) => ({ ...plain(type), sms: false })),
      ...[...WITHOUT_SMS, ...(role === 'broker' ? OF_BROKERS : [])].map(plain),
    ],
    emailMailings: true,
    appMailings: true,
  };
}

function offerToAdministrator({ ledger, members }: Bank): NotificationSettingsDataForEdit {
  // Copies only the id and name, so that the other fields of payment types and groups stay out of
  // the response.
  const named = ({ id, name }: Entity) => ({ id, name });
  return {
    messageCategories: CATEGORIES,
    payments: ledger.paymentTypes.map(named),
    authorizablePayments: ledger.paymentTypes
      .filter(({ internalName }) => internalName === 'trade')
      .map(named),
    voucherConfigurations: [
      { internalName: 'gifts', name: 'Gift vouchers' },
      { internalName: 'meals', name: 'Meal vouchers' },
    ],
    userGroups: members.groups.map(named),
  };
}

function offerToMember({ ledger }: Bank, member: Member): NotificationSettingsDataForEdit {
  return {
    userAccounts: ledger.accountsOf(member).map(({ type }) => accountTypeView(type)),
    smsAllowed: true,
    smsCountThisMonth: 3,
    maxSmsPerMonth: 20,
    forwardMessagesAllowed: true,
    emailMailingsAllowed: true,
    smsMailingsAllowed: true,
    appMailingsAllowed: true,
  };
}

export const notificationSettings: Feature = (bank, routes) => {
  const { byMember } = bank.use(SavedNotificationSettings);

  bank.views.permissions.add(() => ({ notificationSettings: { enable: true } }));

  routes.on(NotificationSettingsApi.getNotificationSettingsDataForEdit, ({ user }, { managed }) => {
    const member = managed(user);
    const offer = member.role === 'administrator' ? offerToAdministrator(bank) : offerToMember(bank, member);
    // Saved settings are returned as they are and not merged with the defaults, so a type that was
    // absent when they were saved stays absent.
    return { ...offer, settings: byMember.get(member) ?? firstSettings(member) };
  });
  routes.on(
    NotificationSettingsApi.saveNotificationSettings,
    ({ user, notificationSettingsEdit: settings }, { editable }) => {
      const member = editable(user);
      for (const { paymentAmount } of Object.values(settings.userAccounts ?? {})) {
        // The amounts are compared as numbers, since as text "9" would exceed "10". A missing
        // lower limit counts as 0 and a missing upper one as infinity: 50 with no upper limit
        // passes, 50 to 20 is refused. The error is thrown before anything is stored, so the
        // earlier settings stay in force.
        if (Number(paymentAmount?.min ?? 0) > Number(paymentAmount?.max ?? Number.POSITIVE_INFINITY))
          throw invalid(null, 'The lower amount must not exceed the upper one.');
      }
      byMember.set(member, settings);
    },
  );
};
