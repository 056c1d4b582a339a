import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { DeliveryMethodTypeEnum, OrderStatusEnum } from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { Address } from '@/rest/model/users/Address';
import type { User } from '@/rest/model/users/User';
import type { Product } from './ShoppingCart';

export interface DeliveryMethod {
  readonly name?: string;
  readonly deliveryType?: DeliveryMethodTypeEnum;
  readonly price?: string;
  readonly minTime?: TimeInterval;
  readonly maxTime?: TimeInterval;
}

export interface OrderItem {
  readonly product?: Product;
  readonly price?: string;
  readonly quantity?: string;
  readonly totalPrice?: string;
}

/** What a member buys in the webshop of another. */
export interface Order {
  readonly id?: string;
  readonly number?: string;
  readonly creationDate?: string;
  readonly status?: OrderStatusEnum;
  readonly pendingByAdmin?: boolean;
  readonly canAccept?: boolean;
  readonly canReject?: boolean;
  readonly currency?: Currency;
  readonly totalPrice?: string;
  readonly seller?: User;
  /** Only sent in lists: the seller of a purchase or the buyer of a sale, and a picture of one of the products. */
  readonly relatedUser?: User;
  readonly image?: StoredFile;
  readonly deliveryMethod?: DeliveryMethod;
  readonly deliveryAddress?: Address;
  readonly remarks?: string;
  readonly items?: readonly OrderItem[];

  // Sent by servers before 4.15 in place of the delivery method
  readonly deliveryMethodName?: string;
  readonly deliveryPrice?: string;
  readonly minDeliveryTime?: TimeInterval;
  readonly maxDeliveryTime?: TimeInterval;
  readonly deliveryTime?: TimeInterval;
}

export interface OrderDataForAccept {
  readonly paymentTypes?: readonly Entity[];
  readonly confirmationPasswordInput?: PasswordInput;
}
