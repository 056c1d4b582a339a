import type { PrincipalType } from '@/rest/model/access/Auth';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { IdentificationMethodEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { Account } from './Account';
import type { Currency } from './Currency';
import type { PaymentTypeData } from './PaymentTypeData';
import type { TransferType } from './Transaction';

/** How the user can name the other party of a payment and, once that party is known, the accounts and payment types. */
export interface PaymentData {
  readonly principalTypes?: readonly PrincipalType[];
  /** The id or the internal name of one of the `principalTypes`. */
  readonly defaultPrincipalType?: string;
  readonly defaultIdMethod?: IdentificationMethodEnum;
  readonly allowAutocomplete?: boolean;
  readonly allowContacts?: boolean;
  readonly allowScanQrCode?: boolean;
  /** If present, only these users can be paid. */
  readonly allowedUsers?: readonly User[];

  readonly accounts?: readonly Account[];
  readonly paymentTypes?: readonly TransferType[];
  /** The data of the requested payment type, or else of the first type. */
  readonly paymentTypeData?: PaymentTypeData;
  readonly toUser?: User;
  /** The payer at a point of sale. */
  readonly fromUser?: User;
}

/** The payment that the link of an easy invoice asks for, with the user and the currency that the link names. */
export interface EasyInvoiceData {
  readonly to?: User;
  readonly amount?: string;
  readonly currency?: Currency;
  readonly customValues?: readonly CustomFieldValue[];
  readonly paymentTypes?: readonly TransferType[];
  readonly paymentTypeData?: PaymentTypeData;
}
