/*
 * Builds frozen tables for menus, custom fields, formats, documents, custom operations and
 * wizards, and pairs them with union types of the same names. Values are JSON texts derived from
 * the names by serverEnum, so they can be compared directly with received data. Most underscores
 * vanish into camel case, but a triple underscore leaves one in the text, and the two forms must
 * not be swapped. Several tables share texts, so a value has meaning only together with the table
 * it belongs to.
 */
import { type ConstantOf, serverEnum } from './serverEnum';

export const AdminMenuEnum = serverEnum(
  'CONTENT_MANAGEMENT',
  'REPORTS',
  'SYSTEM_BANKING',
  'SYSTEM_MANAGEMENT',
  'USER_MANAGEMENT',
);
export type AdminMenuEnum = ConstantOf<typeof AdminMenuEnum>;

/**
 * DISABLED is the non-empty text "disabled", so a truthiness test would count it as available.
 * Compare with the constants.
 */
export const AvailabilityEnum = serverEnum('DISABLED', 'OPTIONAL', 'REQUIRED');
export type AvailabilityEnum = ConstantOf<typeof AvailabilityEnum>;

/**
 * TEXTAREA is one word and gives "textarea", whereas RICH_EDITOR gives "richEditor". Splitting the
 * former with an underscore would change its text to "textArea".
 */
export const CustomFieldControlEnum = serverEnum(
  'CHECKBOX',
  'ENTITY_SELECTION',
  'MULTI_SELECTION',
  'RADIO',
  'RICH_EDITOR',
  'SINGLE_SELECTION',
  'TEXT',
  'TEXTAREA',
  'UPLOAD',
);
export type CustomFieldControlEnum = ConstantOf<typeof CustomFieldControlEnum>;

/**
 * The triple underscore keeps one underscore in the text: CUSTOM___OPERATION is
 * "custom_operation", while CONTACT_INFO is "contactInfo". With a single underscore the result
 * would be "customOperation", and constantOf would then return null for "custom_operation".
 */
export const CustomFieldKind = serverEnum(
  'CONTACT',
  'CONTACT_INFO',
  'CUSTOM___OPERATION',
  'CUSTOM___WIZARD',
  'DOCUMENT',
  'MARKETPLACE',
  'RECORD',
  'TRANSACTION',
  'USER',
  'VOUCHER',
);
export type CustomFieldKind = ConstantOf<typeof CustomFieldKind>;

/**
 * MULTI_SELECTION, SINGLE_SELECTION and TEXT have the same texts in CustomFieldControlEnum. A type
 * and a control are still separate choices: RICH_TEXT exists only here and RICH_EDITOR only there.
 */
export const CustomFieldTypeEnum = serverEnum(
  'BOOLEAN',
  'DATE',
  'DECIMAL',
  'DYNAMIC_MULTI_SELECTION',
  'DYNAMIC_SELECTION',
  'FILE',
  'IMAGE',
  'INTEGER',
  'LINKED_ENTITY',
  'MULTI_SELECTION',
  'RICH_TEXT',
  'SINGLE_SELECTION',
  'STRING',
  'TEXT',
  'URL',
);
export type CustomFieldTypeEnum = ConstantOf<typeof CustomFieldTypeEnum>;

/**
 * These are identifiers, not format patterns. DMY_SLASH is "dmySlash", so code that formats or
 * parses dates has to map a constant to its field order and separator first.
 */
export const DateFormatEnum = serverEnum(
  'DMY_DASH',
  'DMY_PERIOD',
  'DMY_SLASH',
  'MDY_DASH',
  'MDY_PERIOD',
  'MDY_SLASH',
  'YMD_DASH',
  'YMD_PERIOD',
  'YMD_SLASH',
);
export type DateFormatEnum = ConstantOf<typeof DateFormatEnum>;

export const DocumentKind = serverEnum('DYNAMIC', 'STATIC', 'USER');
export type DocumentKind = ConstantOf<typeof DocumentKind>;

/**
 * Constants stand for groups of files and are not MIME types themselves: IMAGE is just "image",
 * which can't be used as a content type. OD___TEXT gives "od_text" and TEXT gives "text", so the
 * prefix keeps the two apart.
 */
export const FileMimeTypeEnum = serverEnum(
  'AUDIO',
  'HTML',
  'IMAGE',
  'MS___EXCEL',
  'MS___POWERPOINT',
  'MS___WORD',
  'OD___PRESENTATION',
  'OD___SPREADSHEET',
  'OD___TEXT',
  'OTHERS',
  'PDF',
  'RTF',
  'TEXT',
  'VIDEO',
);
export type FileMimeTypeEnum = ConstantOf<typeof FileMimeTypeEnum>;

export const LinkedEntityTypeEnum = serverEnum('ADVERTISEMENT', 'RECORD', 'TRANSACTION', 'TRANSFER', 'USER');
export type LinkedEntityTypeEnum = ConstantOf<typeof LinkedEntityTypeEnum>;

/**
 * Do not sort this list. SCHEDULED_PAYMENTS stands between EXTERNAL_PAYMENT_PERFORM and
 * FORMAT_NFC, and a test checks that valuesOf returns those three in this order. TOPUP_VOUCHER is
 * spelled as two words and gives "topupVoucher", unlike the "topUp" of VoucherTransactionKind.
 */
export const MobileAppOperationEnum = serverEnum(
  'ACCEPT_TICKET',
  'ACCOUNT_VISIBILITY_SETTINGS',
  'ACTIVATE_NFC_DEVICE',
  'AD_FAVORITES',
  'AD_QUESTIONS',
  'AD_INTERESTS',
  'AGREEMENTS',
  'ASSIGN_POS',
  'BOUGHT_VOUCHERS',
  'BUY_VOUCHER',
  'CREATE_TICKET',
  'DEACTIVATE_NFC_DEVICE',
  'DOCUMENTS',
  'EDIT_PROFILE',
  'EXTERNAL_PAYMENTS',
  'EXTERNAL_PAYMENT_CANCEL',
  'EXTERNAL_PAYMENT_PERFORM',
  'SCHEDULED_PAYMENTS',
  'FORMAT_NFC',
  'GIVE_REFERENCES',
  'GIVE_FEEDBACKS',
  'INITIALIZE_NFC',
  'MAKE_SYSTEM_PAYMENT',
  'MAKE_USER_PAYMENT',
  'MANAGE_CONTACTS',
  'MANAGE_OPERATORS',
  'MANAGE_PASSWORDS',
  'MAP_DIRECTORY',
  'MARKETPLACE',
  'MY_ADVERTISEMENTS',
  'NOTIFICATIONS',
  'NOTIFICATION_SETTINGS',
  'PAYMENT_REQUESTS',
  'PERSONALIZE_NFC',
  'PERSONALIZE_NFC_SELF',
  'PURCHASES',
  'READ_NFC',
  'RECEIVE_PAYMENT',
  'RECEIVE_REFERENCES',
  'RECEIVE_FEEDBACKS',
  'REDEEM_VOUCHER',
  'REGISTER_USERS_AS_MANAGER',
  'REGISTER_USERS_AS_MEMBER',
  'SEND_INVITE',
  'SELF_PAYMENT',
  'SEND_PAYMENT_REQUEST_TO_SYSTEM',
  'SEND_PAYMENT_REQUEST_TO_USER',
  'SEND_VOUCHER',
  'TICKETS',
  'TOPUP_VOUCHER',
  'UNASSIGN_POS',
  'USERS_SEARCH',
  'VIEW_ACCOUNT_INFORMATION',
  'VIEW_ADVERTISEMENTS',
  'VIEW_REDEEMED',
  'VIEW_USER_PROFILE',
);
export type MobileAppOperationEnum = ConstantOf<typeof MobileAppOperationEnum>;

export const NumberFormatEnum = serverEnum('COMMA_AS_DECIMAL', 'PERIOD_AS_DECIMAL');
export type NumberFormatEnum = ConstantOf<typeof NumberFormatEnum>;

/**
 * EXTERNAL_REDIRECT and URL are separate results, so a switch over this type needs a branch for
 * both.
 */
export const OperationResultTypeEnum = serverEnum(
  'EXTERNAL_REDIRECT',
  'FILE_DOWNLOAD',
  'FORM',
  'NOTIFICATION',
  'PLAIN_TEXT',
  'RESULT_PAGE',
  'RICH_TEXT',
  'URL',
);
export type OperationResultTypeEnum = ConstantOf<typeof OperationResultTypeEnum>;

export const OperationRowActionEnum = serverEnum('LOCATION', 'OPERATION', 'URL');
export type OperationRowActionEnum = ConstantOf<typeof OperationRowActionEnum>;

export const OperationScopeEnum = serverEnum(
  'ADVERTISEMENT',
  'BULK_ACTION',
  'CONTACT',
  'CONTACT_INFO',
  'INTERCEPTOR_ACTION',
  'INTERNAL',
  'MENU',
  'RECORD',
  'SYSTEM',
  'TRANSFER',
  'USER',
);
export type OperationScopeEnum = ConstantOf<typeof OperationScopeEnum>;

/**
 * MISSING_ANY and MISSING_REQUIRED become "missingAny" and "missingRequired", two conditions that
 * a caller has to evaluate differently.
 */
export const OperationShowFormEnum = serverEnum('ALWAYS', 'MISSING_ANY', 'MISSING_REQUIRED');
export type OperationShowFormEnum = ConstantOf<typeof OperationShowFormEnum>;

export const RecordLayoutEnum = serverEnum('LIST', 'SINGLE', 'TILED');
export type RecordLayoutEnum = ConstantOf<typeof RecordLayoutEnum>;

/**
 * Has one NUMBER where CustomFieldTypeEnum distinguishes INTEGER from DECIMAL, so the two sets of
 * types can't be used for each other.
 */
export const RunOperationResultColumnTypeEnum = serverEnum(
  'BOOLEAN',
  'CURRENCY_AMOUNT',
  'DATE',
  'NUMBER',
  'STRING',
);
export type RunOperationResultColumnTypeEnum = ConstantOf<typeof RunOperationResultColumnTypeEnum>;

/**
 * Ordered by name, not by length: "millis" comes between "hours" and "minutes". Comparing
 * positions in valuesOf would not tell which unit is longer.
 */
export const TimeFieldEnum = serverEnum(
  'DAYS',
  'HOURS',
  'MILLIS',
  'MINUTES',
  'MONTHS',
  'SECONDS',
  'WEEKS',
  'YEARS',
);
export type TimeFieldEnum = ConstantOf<typeof TimeFieldEnum>;

/**
 * A digit has no upper case, so the underscore simply disappears and H_12 becomes "h12".
 * constantNamed expects the name "H_24" and throws for the text "h24".
 */
export const TimeFormatEnum = serverEnum('H_12', 'H_24');
export type TimeFormatEnum = ConstantOf<typeof TimeFormatEnum>;

export const UserMenuEnum = serverEnum('BANKING', 'COMMUNITY', 'MARKETPLACE', 'PERSONAL');
export type UserMenuEnum = ConstantOf<typeof UserMenuEnum>;

export const WizardActionEnum = serverEnum('ALREADY_EXECUTED', 'EXTERNAL_REDIRECT', 'FINISH', 'STEP');
export type WizardActionEnum = ConstantOf<typeof WizardActionEnum>;

export const WizardKind = serverEnum('MENU', 'REGISTRATION', 'SYSTEM', 'USER');
export type WizardKind = ConstantOf<typeof WizardKind>;

export const WizardResultTypeEnum = serverEnum('PLAIN_TEXT', 'REGISTRATION', 'RICH_TEXT');
export type WizardResultTypeEnum = ConstantOf<typeof WizardResultTypeEnum>;

/**
 * CUSTOM_PROFILE_FIELD has single underscores and gives "customProfileField", unlike the CUSTOM___
 * names of CustomFieldKind, which keep one.
 */
export const WizardStepFieldKind = serverEnum(
  'AGREEMENTS',
  'BASIC_PROFILE_FIELD',
  'CAPTCHA',
  'CONTACT_INFO',
  'CUSTOM_PROFILE_FIELD',
  'PASSWORDS',
  'SECURITY_QUESTION',
  'WIZARD_FIELD',
);
export type WizardStepFieldKind = ConstantOf<typeof WizardStepFieldKind>;

/**
 * GROUP and IDENTITY_PROVIDER are steps in their own right beside FORM_FIELDS, so not every step
 * is a form to fill in.
 */
export const WizardStepKind = serverEnum(
  'EMAIL_VERIFICATION',
  'FORM_FIELDS',
  'GROUP',
  'IDENTITY_PROVIDER',
  'PHONE_VERIFICATION',
);
export type WizardStepKind = ConstantOf<typeof WizardStepKind>;
