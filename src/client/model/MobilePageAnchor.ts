/*
 * Keeps one table of the application's pages and answers from it in which mode a link may open a
 * page, which pages a link's command names, and to which page a notification leads. The type and
 * the constant `MobilePageAnchor` both derive from the table's keys, so a new entry is known to
 * the lookups at once. The lookups scan the anchors in table order and read the entries through
 * `dataOf`. A command can yield several pages, whereas a notification yields the first match or
 * null.
 */
import { nameOf } from '@/rest/model/enums/serverEnum';
import { NotificationEntityTypeEnum } from '@/rest/model/enums/userEnums';
import { isBlank, toCamelCase } from '@/utils/MobileUtils';
import { AppMode } from './AppMode';

/**
 * Every field is optional. An empty entry such as that of `ACCOUNTS` still makes a page that the
 * command `accounts` opens in `USER` mode, but no notification leads to it.
 */
interface AnchorData {
  /** The mode in which a link may open the page; `USER` by default. */
  readonly mode?: AppMode;
  /** The commands by which links open the page, besides the anchor's name in camel case. */
  readonly commands?: readonly string[];
  /** Notifications about this type of entity open the page. */
  readonly entityType?: NotificationEntityTypeEnum;
  /** The server's names for the page, in notifications and in the rows of custom operations. */
  readonly locations?: readonly string[];
}

/**
 * The order of the entries is the order of the results: `identityProviderLogin` gives
 * `CONFIRM_OPERATION`, `LOGIN` and `QUICK_PAYMENT`. Spelling counts in `locations`, as
 * `adQuestionCreated` belongs to `AD_QUESTION_DETAILS` but `AD_QUESTION_CREATED` to `VIEW_AD`.
 * `satisfies` checks each entry and keeps the literal keys; a type annotation with string keys
 * would widen `MobilePageAnchor` to any string.
 */
const ANCHORS = {
  ACCOUNTS: {},
  ACCOUNT_DETAILS: { commands: ['history'], locations: ['accountHistory'] },
  ACCOUNT_VISIBILITY: {},
  AD_QUESTIONS: {},
  AD_QUESTION_DETAILS: {
    entityType: NotificationEntityTypeEnum.AD_QUESTION,
    locations: ['adQuestionCreated'],
  },
  AD_INTERESTS: {},
  EDIT_AD_INTEREST: {},
  BUY_VOUCHER: {},
  SEND_VOUCHER: {},
  BUY_VOUCHER_PREVIEW: {},
  CHANGE_LANGUAGE: {},
  CHANGE_DEVICE_NAME: {},
  CONFIRM_OPERATION: { mode: AppMode.BOTH, commands: ['confirm', 'identityProviderLogin'] },
  DOCUMENTS: {},
  DIRECTORY: {},
  DISABLE_PHONE_FOR_SMS: {},
  ENABLE_PHONE_FOR_SMS: {},
  EDIT_ADDRESS: {},
  EDIT_CONTACT_INFO: {},
  EDIT_PHONE: {},
  EDIT_USER: {},
  GUEST_CONFIGURATION: {},
  USER_CONFIGURATION: { entityType: NotificationEntityTypeEnum.PASSWORD_TYPE, locations: ['password'] },
  PENDING_AGREEMENTS: { mode: AppMode.BOTH },
  USER_AGREEMENTS: {},
  CONTACT_SEARCH: {},
  EDIT_CONTACT: {},
  CUSTOM_CONTENT: { mode: AppMode.BOTH, commands: ['content'] },
  INFORMATION: { mode: AppMode.BOTH },
  HELP: { mode: AppMode.BOTH },
  HOME: { mode: AppMode.BOTH },
  PUBLIC_INITIAL_GROUP_SELECT: { commands: ['register'] },
  USER_INITIAL_GROUP_SELECT: { mode: AppMode.BOTH },
  LOAD_GENERAL_DATA: { mode: AppMode.BOTH },
  LOGIN: { commands: ['validateRegistration', 'identityProviderLogin'] },
  WELCOME: {},
  FORGOT_PASSWORD_REQUEST: {},
  CHANGE_FORGOTTEN_PASSWORD: { commands: ['forgotPassword'] },
  MAKE_PAYMENT: { mode: AppMode.BOTH, commands: ['pay'] },
  SEND_PAYMENT_REQUEST: { mode: AppMode.BOTH, commands: ['paymentRequest'] },
  PAY_EXTERNAL_USER: { mode: AppMode.BOTH, commands: ['externalPayment'] },
  MY_PROFILE: {},
  CARD_MANAGEMENT: {},
  PAYMENTS: { mode: AppMode.BOTH },
  PAYMENT_CONTACT_SELECT: { mode: AppMode.BOTH },
  PAYMENT_USER_SELECT: { mode: AppMode.BOTH },
  PAYMENT_PAYER_CONTACT_SELECT: { mode: AppMode.BOTH },
  PAYMENT_PAYER_USER_SELECT: { mode: AppMode.BOTH },
  PAYMENT_PAYER_SELECT: { mode: AppMode.BOTH },
  PAYMENT_PRINCIPAL_SELECT: { mode: AppMode.BOTH },
  PAYMENT_ALLOWED_USER_SELECT: { mode: AppMode.BOTH },
  PAYMENT_DETAILS: { mode: AppMode.BOTH },
  PAYMENT_SETTINGS: {},
  EXTERNAL_PAYMENTS: { mode: AppMode.BOTH },
  PAYMENT_REQUESTS: { mode: AppMode.BOTH },
  PAYMENT_REQUEST_SEARCH: { mode: AppMode.BOTH },
  EXTERNAL_PAYMENT_SEARCH: { mode: AppMode.BOTH },
  SCHEDULED_PAYMENTS: {},
  PUBLIC_REGISTRATION: { commands: ['identityProviderRegister'] },
  USER_REGISTRATION: { mode: AppMode.BOTH },
  INITIALIZE_CARD: {},
  INITIALIZE_PERSONALIZE_CARD: {},
  INITIALIZE_USER_SELECT: {},
  INITIALIZE_USER_SEARCH_SELECT: {},
  INITIALIZE_FOR_USER: {},
  PERSONALIZE_USER_SELECT: { mode: AppMode.BOTH },
  PERSONALIZE_USER_SEARCH_SELECT: { mode: AppMode.BOTH },
  PERSONALIZE_OPERATOR_SEARCH_SELECT: { mode: AppMode.BOTH },
  PERSONALIZE_FOR_USER: { mode: AppMode.BOTH },
  POS_ASSIGN: {},
  POS_INFORMATION: { mode: AppMode.POS },
  NFC_PAYMENT: { mode: AppMode.BOTH },
  NFC_FORMAT: {},
  NFC_READ: {},
  NFC_PERSONALIZE: { mode: AppMode.BOTH },
  NFC_INITIALIZE: {},
  NFC_FINISH_INITIALIZE: {},
  PIN_CONFIGURATION: {},
  FINISH_RECEIVE_PAYMENT: { mode: AppMode.BOTH },
  RECEIVE_PAYMENT: { mode: AppMode.BOTH, commands: ['receive'] },
  TRANSACTIONS: { mode: AppMode.POS },
  TRANSACTION_SEARCH: { mode: AppMode.POS },
  TRANSFER_DETAILS: {
    mode: AppMode.BOTH,
    entityType: NotificationEntityTypeEnum.TRANSFER,
    locations: ['transfer'],
  },
  TRANSACTION_DETAILS: {
    mode: AppMode.BOTH,
    entityType: NotificationEntityTypeEnum.TRANSACTION,
    locations: ['transaction'],
  },
  TRUSTED_DEVICE_ACTIVATION: {},
  CONFIRM_PAYMENT: { mode: AppMode.BOTH },
  CONFIRM_RECEIVE_PAYMENT: { mode: AppMode.BOTH },
  QUICK_PAYMENT: { mode: AppMode.BOTH, commands: ['identityProviderLogin'] },
  USER_PROFILE: {
    commands: ['profile'],
    entityType: NotificationEntityTypeEnum.USER,
    locations: ['userProfile'],
  },
  USER_SEARCH: {},
  VOUCHERS: {},
  REDEEM_VOUCHER: { mode: AppMode.BOTH, commands: ['redeem'] },
  TOPUP_VOUCHER: { mode: AppMode.BOTH, commands: ['topup'] },
  CONFIRM_REDEEM_VOUCHER: { mode: AppMode.BOTH, commands: ['confirmRedeem'] },
  CONFIRM_TOPUP_VOUCHER: { mode: AppMode.BOTH },
  PREVIEW_REDEEM_VOUCHER: { mode: AppMode.BOTH },
  PREVIEW_TOPUP_VOUCHER: { mode: AppMode.BOTH },
  VOUCHER_SEARCH: { mode: AppMode.BOTH },
  VOUCHER_DETAILS: {
    mode: AppMode.BOTH,
    entityType: NotificationEntityTypeEnum.VOUCHER,
    locations: ['voucher'],
  },
  VOUCHER_TYPE_SELECT: {},
  VOUCHER_TRANSACTION: {
    mode: AppMode.BOTH,
    entityType: NotificationEntityTypeEnum.VOUCHER_TRANSACTION,
    locations: ['voucherTransaction'],
  },
  VOUCHER_TRANSACTION_SEARCH: { mode: AppMode.BOTH },
  VOUCHER_USER_TRANSACTION_SEARCH: { mode: AppMode.BOTH },
  CREATE_TICKET: { mode: AppMode.BOTH },
  USER_IDENTIFICATIONS: { mode: AppMode.BOTH },
  VIEW_USER_IDENTIFICATION: { mode: AppMode.BOTH },
  RUN_CUSTOM_OPERATION: { mode: AppMode.BOTH, commands: ['runOperation', 'externalRedirect'] },
  RUN_CUSTOM_WIZARD: {
    mode: AppMode.BOTH,
    commands: ['runWizard', 'wizardExternalRedirect', 'identityProviderWizard'],
  },
  REGISTER_TYPE_SELECT: { mode: AppMode.BOTH },
  CHANGE_PASSWORD: {},
  CHANGE_EXPIRED_PASSWORD: {},
  MANAGE_FINGERPRINT: {},
  BROWSE_AD_CATEGORIES: { commands: ['marketplace'] },
  AD_MAP_SEARCH: {},
  AD_SEARCH: {},
  AD_DETAILS: {},
  VIEW_AD: {
    entityType: NotificationEntityTypeEnum.MARKETPLACE,
    locations: ['advertisement', 'orderStock', 'adQuestionAnswered', 'AD_QUESTION_CREATED'],
  },
  MY_ADVERTISEMENTS: {},
  MY_PURCHASES: {},
  SHOPPING_CART: {},
  SHOPPING_CART_ITEMS: {},
  ORDER_DETAILS: { entityType: NotificationEntityTypeEnum.ORDER, locations: ['order'] },
  CHECKOUT: {},
  PRINT_SETTINGS: {},
  NOTIFICATIONS: {},
  DISABLE_TRUSTED_DEVICE: {},
  REFERENCES_SEARCH: {},
  REFERENCE_DETAILS: { entityType: NotificationEntityTypeEnum.REFERENCE, locations: ['reference'] },
  FEEDBACKS: {},
  FEEDBACKS_SEARCH: {},
  PAYMENTS_AWAITING_FEEDBACK: {},
  PAYMENT_FEEDBACK_IGNORED_USERS: {},
  ADD_USER_TO_IGNORE_LIST: {},
  FEEDBACK_DETAILS: { entityType: NotificationEntityTypeEnum.FEEDBACK, locations: ['feedback'] },
  RECORD_SYSTEM_TILED: {},
  RECORD_SYSTEM_SEARCH: {},
  RECORD_USER_TILED: {},
  RECORD_USER_SEARCH: {},
  RECORD_MY_TILED: {},
  RECORD_MY_SEARCH: {},
  RECORD_DETAILS: {},
  RECORD_VIEW: { locations: ['record'] },
  TICKETS: {},
  SECURITY_SETTINGS: {},
  MESSAGES: { locations: ['message'] },
  EDIT_MESSAGE: {},
  VIEW_MESSAGE: {},
  SEND_INVITE: {},
  GENERAL_SETTINGS: {},
  DYNAMIC_DOCUMENT: {},
  NOTIFICATION_SETTINGS: { locations: ['notificationSetting'] },
} as const satisfies Record<string, AnchorData>;

/** One name for every page of the application. */
export type MobilePageAnchor = keyof typeof ANCHORS;

/**
 * `Object.keys` is typed as plain strings, so the cast restores the anchor type. It keeps the
 * table's order, on which both lookups rely.
 */
const anchors = Object.keys(ANCHORS) as MobilePageAnchor[];

/**
 * Maps each name to itself, so that `MobilePageAnchor.LOGIN` is the text `LOGIN`.
 * `Object.fromEntries` loses the names of the keys, hence the cast.
 */
export const MobilePageAnchor = Object.fromEntries(anchors.map((anchor) => [anchor, anchor])) as {
  /**
   * Gives each property its own literal type instead of the whole union, so a misspelt anchor
   * fails to compile.
   */
  readonly [Anchor in MobilePageAnchor]: Anchor;
};

/**
 * For example, `POS_INFORMATION` gives `POS` and `HOME` gives `BOTH`, while `ACCOUNTS` names no
 * mode and falls back to `USER`.
 */
export function appModeOf(anchor: MobilePageAnchor): AppMode {
  return dataOf(anchor).mode ?? AppMode.USER;
}

/**
 * The pages that the command of a link can open. If no page has this command, the command may also be an anchor itself,
 * in upper or lower case, such as `account_details`.
 */
export function resolveCommand(command: string): MobilePageAnchor[] {
  if (isBlank(command)) return [];
  // Collects all matches instead of stopping at the first, because pages can share a command; the
  // caller has to choose among them. Case matters here: `accountDetails` and `history` both give
  // `ACCOUNT_DETAILS`, but `AccountDetails` doesn't match.
  const named = anchors.filter(
    (anchor) => toCamelCase(anchor) === command || dataOf(anchor).commands?.includes(command),
  );
  // The fallback yields one page at most, as anchor names are unique. `account_details` becomes
  // `ACCOUNT_DETAILS` and is found, whereas `AccountDetails` becomes `ACCOUNTDETAILS` and gives an
  // empty list.
  return named.length > 0 ? named : anchors.filter((anchor) => anchor === command.toUpperCase());
}

/** Finds the page by one of its `locations`, or by the name of its `entityType` constant, such as `AD_QUESTION`. */
export function findByNotificationType(name: string): MobilePageAnchor | null {
  // Both ways of matching are tried on one anchor before the next, so an earlier entry wins over a
  // later one, whichever way it matches.
  const leadsTo = (anchor: MobilePageAnchor) => {
    const { locations, entityType } = dataOf(anchor);
    // `TRANSACTION` isn't among the locations of `TRANSACTION_DETAILS`, which hold `transaction`,
    // but it matches the name of the entity type's constant. The check for undefined keeps entries
    // without an entity type away from `nameOf`.
    return (
      locations?.includes(name) ||
      (entityType !== undefined && nameOf(NotificationEntityTypeEnum, entityType) === name)
    );
  };
  // An unknown name such as `PAYMENT_PERFORMED` gives null, so callers must be ready for a
  // notification that leads to no page.
  return anchors.find(leadsTo) ?? null;
}

/** Custom operations name the page that a tap on a row opens. They use the same names as notifications. */
export const findByCommand = findByNotificationType;

/**
 * Widens an entry to `AnchorData`. The literal type of an entry such as `{}` lacks the optional
 * fields, so reading `mode` or `commands` directly from the table wouldn't compile.
 */
function dataOf(anchor: MobilePageAnchor): AnchorData {
  return ANCHORS[anchor];
}
