/*
 * Builds frozen lookup tables for accounts, payments, transfers, advertisements, orders and
 * vouchers, one table per set of constants. serverEnum turns the names into the texts used in
 * JSON, so a table is read by name and yields the text to send or compare. A type with the same
 * name as its table is the union of those texts, which lets one import serve as both value and
 * type. The spelling of a name decides its text, so renaming a constant changes what goes over the
 * wire. The order of the names is the order in which valuesOf lists them.
 */
import { type ConstantOf, serverEnum } from './serverEnum';

export const AccountKind = serverEnum('SYSTEM', 'USER');
/**
 * Resolves to "system" | "user". A plain literal "user" therefore type-checks without importing
 * the table, while the name "USER" does not.
 */
export type AccountKind = ConstantOf<typeof AccountKind>;

export const ExternalPaymentStatusEnum = serverEnum('CANCELED', 'EXPIRED', 'FAILED', 'PENDING', 'PROCESSED');
export type ExternalPaymentStatusEnum = ConstantOf<typeof ExternalPaymentStatusEnum>;

/**
 * PROCESSED and SETTLED are separate outcomes here, so code that looks for finished installments
 * has to decide about both.
 */
export const InstallmentStatusEnum = serverEnum(
  'BLOCKED',
  'CANCELED',
  'FAILED',
  'PROCESSED',
  'SCHEDULED',
  'SETTLED',
);
export type InstallmentStatusEnum = ConstantOf<typeof InstallmentStatusEnum>;

export const MaturityPolicyEnum = serverEnum('ALWAYS', 'HISTORY', 'ZERO');
export type MaturityPolicyEnum = ConstantOf<typeof MaturityPolicyEnum>;

/**
 * Words after the first are capitalized when joined: EASY_INVOICE becomes "easyInvoice" and
 * VOUCHER_TOP_UP becomes "voucherTopUp". POS has no underscore and is simply "pos".
 */
export const PaymentCreationTypeEnum = serverEnum(
  'DIRECT',
  'EASY_INVOICE',
  'EXTERNAL',
  'IMPORT',
  'ORDER',
  'POS',
  'REQUEST',
  'TICKET',
  'VOUCHER_BUYING',
  'VOUCHER_REDEEMING',
  'VOUCHER_REFUNDING',
  'VOUCHER_TOP_UP',
);
export type PaymentCreationTypeEnum = ConstantOf<typeof PaymentCreationTypeEnum>;

/**
 * Has the same texts as PaymentSchedulingEnum, so the two types are interchangeable to the
 * compiler. It will not report a value of one passed where the other is meant.
 */
export const PaymentRequestSchedulingEnum = serverEnum('DIRECT', 'RECURRING', 'SCHEDULED');
export type PaymentRequestSchedulingEnum = ConstantOf<typeof PaymentRequestSchedulingEnum>;

export const PaymentRequestStatusEnum = serverEnum(
  'CANCELED',
  'DENIED',
  'EXPIRED',
  'OPEN',
  'PROCESSED',
  'SCHEDULED',
);
export type PaymentRequestStatusEnum = ConstantOf<typeof PaymentRequestStatusEnum>;

export const PaymentSchedulingEnum = serverEnum('DIRECT', 'RECURRING', 'SCHEDULED');
export type PaymentSchedulingEnum = ConstantOf<typeof PaymentSchedulingEnum>;

export const ReceiptPartAlignEnum = serverEnum('CENTER', 'LEFT', 'RIGHT');
export type ReceiptPartAlignEnum = ConstantOf<typeof ReceiptPartAlignEnum>;

/**
 * NORMAL is "normal" here and in ReceiptPartStyleEnum too, so the text alone does not tell a size
 * from a style.
 */
export const ReceiptPartSizeEnum = serverEnum('DOUBLE', 'NORMAL');
export type ReceiptPartSizeEnum = ConstantOf<typeof ReceiptPartSizeEnum>;

export const ReceiptPartStyleEnum = serverEnum('BOLD', 'NORMAL', 'UNDERLINE');
export type ReceiptPartStyleEnum = ConstantOf<typeof ReceiptPartStyleEnum>;

/**
 * Lists the same four constants as ScheduledPaymentStatusEnum. A constant added to one table only
 * makes the types differ, and assignments from the larger to the smaller stop compiling.
 */
export const RecurringPaymentStatusEnum = serverEnum('BLOCKED', 'CANCELED', 'CLOSED', 'OPEN');
export type RecurringPaymentStatusEnum = ConstantOf<typeof RecurringPaymentStatusEnum>;

export const ScheduledPaymentStatusEnum = serverEnum('BLOCKED', 'CANCELED', 'CLOSED', 'OPEN');
export type ScheduledPaymentStatusEnum = ConstantOf<typeof ScheduledPaymentStatusEnum>;

export const TicketStatusEnum = serverEnum('APPROVED', 'CANCELED', 'EXPIRED', 'OPEN', 'PROCESSED');
export type TicketStatusEnum = ConstantOf<typeof TicketStatusEnum>;

/**
 * The sort direction is part of the constant, as in "amountAsc" and "amountDesc", so no separate
 * direction value goes with it.
 */
export const TransOrderByEnum = serverEnum('AMOUNT_ASC', 'AMOUNT_DESC', 'DATE_ASC', 'DATE_DESC');
export type TransOrderByEnum = ConstantOf<typeof TransOrderByEnum>;

export const TransactionAuthorizationStatusEnum = serverEnum(
  'AUTHORIZED',
  'CANCELED',
  'DENIED',
  'EXPIRED',
  'PENDING',
);
export type TransactionAuthorizationStatusEnum = ConstantOf<typeof TransactionAuthorizationStatusEnum>;

export const TransactionAuthorizationTypeEnum = serverEnum('LEVEL', 'OPERATOR');
export type TransactionAuthorizationTypeEnum = ConstantOf<typeof TransactionAuthorizationTypeEnum>;

/**
 * Shares CHARGEBACK, IMPORT and PAYMENT with TransferKind. Comparing a transaction kind with a
 * transfer kind compiles and is true for those texts, so keep track of which of the two a value
 * came from.
 */
export const TransactionKind = serverEnum(
  'CHARGEBACK',
  'EXTERNAL_PAYMENT',
  'IMPORT',
  'PAYMENT',
  'PAYMENT_REQUEST',
  'RECURRING_PAYMENT',
  'SCHEDULED_PAYMENT',
  'TICKET',
);
export type TransactionKind = ConstantOf<typeof TransactionKind>;

export const TransactionSearchContextEnum = serverEnum('AUTHORIZED', 'SPECIFIC_KINDS');
export type TransactionSearchContextEnum = ConstantOf<typeof TransactionSearchContextEnum>;

/**
 * NONE is the text "none", which is truthy. Compare with the constant instead of testing whether a
 * value is present.
 */
export const TransactionSubjectsEnum = serverEnum('BOTH', 'FROM', 'NONE', 'TO');
export type TransactionSubjectsEnum = ConstantOf<typeof TransactionSubjectsEnum>;

export const TransferDirectionEnum = serverEnum('CREDIT', 'DEBIT');
export type TransferDirectionEnum = ConstantOf<typeof TransferDirectionEnum>;

export const TransferKind = serverEnum(
  'ACCOUNT_FEE',
  'BALANCE_DISPOSAL',
  'CHARGEBACK',
  'IMPORT',
  'INITIAL_CREDIT',
  'INSTALLMENT',
  'PAYMENT',
  'TRANSFER_FEE',
);
export type TransferKind = ConstantOf<typeof TransferKind>;

/**
 * Lacks the PRIMARY of UserAddressResultEnum but shares its other constants. A value of this type
 * fits the user type, but not the other way round.
 */
export const AdAddressResultEnum = serverEnum('ALL', 'NEAREST', 'NONE');
export type AdAddressResultEnum = ConstantOf<typeof AdAddressResultEnum>;

export const AdInitialSearchTypeEnum = serverEnum('ADS', 'CATEGORIES');
export type AdInitialSearchTypeEnum = ConstantOf<typeof AdInitialSearchTypeEnum>;

export const AdKind = serverEnum('SIMPLE', 'WEBSHOP');
export type AdKind = ConstantOf<typeof AdKind>;

/**
 * Only the price comes in two directions, "priceAsc" and "priceDesc". The other orders have a
 * single constant, so a control that flips the direction can't be built for them from this table.
 */
export const AdOrderByEnum = serverEnum('DATE', 'DISTANCE', 'PRICE_ASC', 'PRICE_DESC', 'RANDOM', 'RELEVANCE');
export type AdOrderByEnum = ConstantOf<typeof AdOrderByEnum>;

export const AdStatusEnum = serverEnum(
  'ACTIVE',
  'DISABLED',
  'DRAFT',
  'EXPIRED',
  'HIDDEN',
  'PENDING',
  'SCHEDULED',
);
export type AdStatusEnum = ConstantOf<typeof AdStatusEnum>;

export const DeliveryMethodChargeTypeEnum = serverEnum('FIXED', 'NEGOTIATED');
export type DeliveryMethodChargeTypeEnum = ConstantOf<typeof DeliveryMethodChargeTypeEnum>;

export const DeliveryMethodTypeEnum = serverEnum('DELIVER', 'PICKUP');
export type DeliveryMethodTypeEnum = ConstantOf<typeof DeliveryMethodTypeEnum>;

/**
 * One table covers the cart, the waiting states of both parties and the payment outcomes. The
 * party is part of the text: PENDING_BUYER is "pendingBuyer" and REJECTED_BY_SELLER is
 * "rejectedBySeller", so a check for pending or rejected orders has to name both variants.
 */
export const OrderStatusEnum = serverEnum(
  'COMPLETED',
  'DISPOSED',
  'DRAFT',
  'PAYMENT_CANCELED',
  'PAYMENT_DENIED',
  'PAYMENT_EXPIRED',
  'PAYMENT_PENDING',
  'PENDING_BUYER',
  'PENDING_SELLER',
  'REJECTED_BY_BUYER',
  'REJECTED_BY_SELLER',
  'SHOPPING_CART',
);
export type OrderStatusEnum = ConstantOf<typeof OrderStatusEnum>;

export const ShoppingCartItemAvailabilityEnum = serverEnum('AVAILABLE', 'OUT_OF_STOCK', 'UNAVAILABLE');
export type ShoppingCartItemAvailabilityEnum = ConstantOf<typeof ShoppingCartItemAvailabilityEnum>;

export const ShoppingCartItemQuantityAdjustmentEnum = serverEnum('MAX', 'MIN', 'STOCK');
export type ShoppingCartItemQuantityAdjustmentEnum = ConstantOf<
  typeof ShoppingCartItemQuantityAdjustmentEnum
>;

export const VoucherCreationTypeEnum = serverEnum('BOUGHT', 'GENERATED', 'SENT');
export type VoucherCreationTypeEnum = ConstantOf<typeof VoucherCreationTypeEnum>;

/**
 * NEVER is the ordinary text "never" and has nothing to do with TypeScript's never type. The type
 * resolves to "always" | "choose" | "never".
 */
export const VoucherGiftEnum = serverEnum('ALWAYS', 'CHOOSE', 'NEVER');
export type VoucherGiftEnum = ConstantOf<typeof VoucherGiftEnum>;

export const VoucherOrderByEnum = serverEnum(
  'CREATION_DATE_ASC',
  'CREATION_DATE_DESC',
  'EXPIRATION_DATE_ASC',
  'EXPIRATION_DATE_DESC',
);
export type VoucherOrderByEnum = ConstantOf<typeof VoucherOrderByEnum>;

/**
 * NONE is a real constant with the text "none", distinct from a null or absent value.
 */
export const VoucherPinOnActivationEnum = serverEnum('INPUT', 'NONE', 'SEND');
export type VoucherPinOnActivationEnum = ConstantOf<typeof VoucherPinOnActivationEnum>;

export const VoucherPinStatusForRedeemEnum = serverEnum('BLOCKED', 'NOT_USED', 'REQUIRED', 'SUBSEQUENT');
export type VoucherPinStatusForRedeemEnum = ConstantOf<typeof VoucherPinStatusForRedeemEnum>;

/**
 * BOUGHT has the same text as in VoucherCreationTypeEnum, though the two tables are otherwise
 * different.
 */
export const VoucherRelationEnum = serverEnum('BOUGHT', 'REDEEMED');
export type VoucherRelationEnum = ConstantOf<typeof VoucherRelationEnum>;

/**
 * ACTIVATION_EXPIRED and EXPIRED are different constants, "activationExpired" and "expired". A
 * test for one does not cover the other.
 */
export const VoucherStatusEnum = serverEnum(
  'ACTIVATION_EXPIRED',
  'BLOCKED',
  'CANCELED',
  'EXPIRED',
  'INACTIVE',
  'OPEN',
  'PENDING',
  'REDEEMED',
);
export type VoucherStatusEnum = ConstantOf<typeof VoucherStatusEnum>;

/**
 * TOP_UP is written as two words and gives "topUp".
 */
export const VoucherTransactionKind = serverEnum('CHARGEBACK', 'REDEEM', 'TOP_UP');
export type VoucherTransactionKind = ConstantOf<typeof VoucherTransactionKind>;

/**
 * The names are in alphabetical order, so valuesOf starts with "fri", "mon", "sat". A position in
 * that list is not a day number, and code that shows or computes a week needs an order of its own.
 */
export const WeekDayEnum = serverEnum('FRI', 'MON', 'SAT', 'SUN', 'THU', 'TUE', 'WED');
export type WeekDayEnum = ConstantOf<typeof WeekDayEnum>;
