import type { Currency } from '@/rest/model/banking/Currency';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type {
  AdKind,
  AdStatusEnum,
  DeliveryMethodChargeTypeEnum,
  DeliveryMethodTypeEnum,
} from '@/rest/model/enums';
import type { DatePeriod, TimeInterval } from '@/rest/model/json/ranges';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { Address } from '@/rest/model/users/Address';
import type { User } from '@/rest/model/users/User';
import type { AdCategory } from './AdCategory';

/** The properties that an advertisement has both in lists and on its own page. */
export interface BasicAd extends Entity {
  /** HTML that a member wrote. */
  readonly description?: string;
  readonly image?: StoredFile;
  readonly publicationPeriod?: DatePeriod;
  readonly price?: string;
  readonly promotionalPrice?: string;
  /** The user who offers the goods. */
  readonly user?: User;
  /** Sent by servers before 4.13 in place of `user`. */
  readonly owner?: User;
}

/** An advertisement as a search returns it. */
export interface AdResult extends BasicAd {
  /** The key of one of the currencies in the search data. */
  readonly currency?: string;
  readonly favoriteForViewer?: boolean;
  /** Where the map shows the advertisement. */
  readonly address?: Address;
}

export interface Advertisement extends BasicAd {
  readonly kind?: AdKind;
  readonly status?: AdStatusEnum;
  readonly additionalImages?: readonly StoredFile[];
  readonly favorite?: boolean;
  readonly categories?: readonly AdCategory[];
  readonly currency?: Currency;
  readonly promotionalPeriodActive?: boolean;
  readonly promotionalPeriod?: DatePeriod;
  readonly customValues?: readonly CustomFieldValue[];
  readonly adAddresses?: readonly Address[];
  readonly lastAuthorizationComments?: string;
  readonly operations?: readonly CustomOperation[];
  readonly questionsEnabled?: boolean;
  readonly questions?: readonly AdQuestion[];

  readonly canBuy?: boolean;
  readonly canAsk?: boolean;
  readonly canHide?: boolean;
  readonly canUnhide?: boolean;
  readonly canRequestAuthorization?: boolean;
  readonly canSetAsDraft?: boolean;
  readonly canEdit?: boolean;
  readonly canRemove?: boolean;

  // For products of a webshop
  readonly unlimitedStock?: boolean;
  readonly allowDecimal?: boolean;
  readonly stockQuantity?: string;
  readonly minAllowedInCart?: string;
  readonly maxAllowedInCart?: string;
  readonly deliveryMethods?: readonly AdDeliveryMethod[];
  readonly productNumber?: string;
}

/** A delivery method that a seller offers, which can also be picking up the product. */
export interface AdDeliveryMethod extends Entity {
  readonly description?: string;
  readonly deliveryType?: DeliveryMethodTypeEnum;
  readonly chargeType?: DeliveryMethodChargeTypeEnum;
  readonly chargeAmount?: string;
  readonly minDeliveryTime?: TimeInterval;
  readonly maxDeliveryTime?: TimeInterval;
  /** Sent by servers before 4.13 in place of `maxDeliveryTime`. */
  readonly deliveryTime?: TimeInterval;
  /** Where the buyer picks the product up. */
  readonly address?: Address;
}

export interface AdQuestion {
  readonly id?: string;
  readonly advertisement?: BasicAd;
  /** The user who asked the question. */
  readonly user?: User;
  readonly question?: string;
  readonly questionDate?: string;
  readonly answer?: string;
  readonly answerDate?: string;
}
