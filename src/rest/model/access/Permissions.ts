/*
 * Describes the rights that arrive with `Auth`, and so with a login result too. Nearly everything
 * is optional, so a reader must go down through the groups with a fallback at each step and treat
 * a missing flag as not granted. Some rights are single flags, others are lists with one set of
 * flags per entry. Fields of older servers stand beside the newer ones, so a check that supports
 * both has to look at both.
 */
import type { RecordType } from '@/rest/model/operations/CustomRecord';

/** What the user may do with vouchers of one type. The server sends a list with an entry for each type. */
export interface VoucherPermissions {
  readonly buy?: boolean;
  readonly redeem?: boolean;
  readonly send?: boolean;
  readonly topUp?: boolean;
  readonly viewTransactions?: boolean;
  readonly viewVouchers?: boolean;
}

/**
 * The card types in `Cards.ts` use this shape too, so a change here also reaches the data for
 * initializing and personalizing cards.
 */
export interface TokenType {
  readonly id?: string;
  readonly internalName?: string;
  readonly name?: string;
  readonly tokenType?: string;
  /** The kind of token, as servers before 4.17 send it. */
  readonly physicalType?: string;
}

export interface TokenPermissions {
  readonly type?: TokenType;
  readonly create?: boolean;
  readonly activate?: boolean;
}

/** Sent by servers before 4.12.1. */
export interface NfcPermissions {
  readonly type?: TokenType;
  readonly initialize?: boolean;
  readonly personalize?: boolean;
}

export interface ClientPermissions {
  readonly allowedForAccessInCurrentChannel?: boolean;
  readonly activate?: boolean;
  readonly unassign?: boolean;
}

/**
 * `singleRecordId` is the one field here that isn't `readonly`: it can be filled in on the object
 * already held, without loading the permissions again.
 */
export interface RecordPermissions {
  readonly type?: RecordType;
  /** For types that allow only one record: the identifier of that record, once it is saved. */
  singleRecordId?: string;
}

/** What the user may do. A group is missing if nothing in it is allowed. */
export interface Permissions {
  readonly agreements?: { readonly view?: boolean };
  readonly banking?: {
    /**
     * The flag belongs to an entry, so whether the user may view any status takes a search through
     * the list, such as with `some`.
     */
    readonly accounts?: readonly { readonly viewStatus?: boolean }[];
    readonly accountVisibilitySettings?: boolean;
    readonly externalPayments?: {
      readonly view?: boolean;
      readonly cancel?: boolean;
      readonly perform?: boolean;
    };
    readonly paymentRequests?: {
      readonly view?: boolean;
      readonly sendToSystem?: boolean;
      readonly sendToUser?: boolean;
    };
    readonly payments?: {
      readonly pos?: boolean;
      readonly self?: boolean;
      readonly system?: boolean;
      readonly user?: boolean;
    };
    readonly scheduledPayments?: { readonly view?: boolean };
    readonly tickets?: { readonly approve?: boolean; readonly create?: boolean; readonly view?: boolean };
  };
  readonly clients?: { readonly my?: readonly ClientPermissions[] };
  readonly contacts?: { readonly enable?: boolean };
  /**
   * The entries of `viewShared` are typed as plain objects, so only their presence can be checked.
   * An empty list is truthy in JavaScript, so test its length, not the list itself.
   */
  readonly documents?: { readonly viewIndividual?: boolean; readonly viewShared?: readonly object[] };
  readonly invite?: { readonly send?: boolean };
  readonly marketplace?: {
    readonly favorites?: boolean;
    readonly interests?: boolean;
    readonly mySimple?: { readonly enable?: boolean; readonly questions?: boolean };
    readonly myWebshop?: { readonly questions?: boolean };
    readonly userSimple?: { readonly view?: boolean };
    readonly userWebshop?: { readonly purchase?: boolean; readonly view?: boolean };
    /** Sent by servers before 4.15. */
    readonly ownAdvertisements?: boolean;
    /** Sent by servers before 4.15. */
    readonly search?: boolean;
  };
  readonly messages?: {
    readonly my?: { readonly view?: boolean };
    readonly system?: { readonly view?: boolean };
  };
  readonly myProfile?: { readonly editProfile?: boolean };
  readonly notifications?: { readonly enable?: boolean };
  readonly notificationSettings?: { readonly enable?: boolean };
  readonly operators?: { readonly manageOperators?: boolean };
  /**
   * Unlike most groups, this is a list itself, with no object around it.
   */
  readonly passwords?: readonly { readonly change?: boolean }[];
  readonly paymentFeedbacks?: { readonly give?: boolean; readonly receive?: boolean };
  readonly records?: {
    readonly user?: readonly RecordPermissions[];
    readonly system?: readonly RecordPermissions[];
  };
  readonly references?: { readonly give?: boolean; readonly receive?: boolean };
  /**
   * `my`, `user` and `nfc` are separate lists with different flags: the first two tell about
   * creating and activating, `nfc` about initializing and personalizing.
   */
  readonly tokens?: {
    readonly my?: readonly TokenPermissions[];
    readonly user?: readonly TokenPermissions[];
    readonly personalizeNfcTokensAsMember?: readonly object[];
    readonly nfc?: readonly NfcPermissions[];
  };
  readonly users?: {
    readonly map?: boolean;
    readonly registerAsAdmin?: boolean;
    readonly registerAsMember?: boolean;
    readonly search?: boolean;
    readonly viewProfile?: boolean;
  };
  /**
   * The name occurs twice: the outer one is the group, the inner one its list of entries by
   * voucher type.
   */
  readonly vouchers?: { readonly vouchers?: readonly VoucherPermissions[] };
}
