import type { Currency } from '@/rest/model/banking/Currency';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { DeliveryMethodTypeEnum, OrderStatusEnum } from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { Address } from '@/rest/model/users/Address';
import type { User } from '@/rest/model/users/User';

export interface DeliveryMethod {
  readonly name?: string;
  readonly deliveryType?: DeliveryMethodTypeEnum;
  readonly price?: string;
  readonly minTime?: TimeInterval;
  readonly maxTime?: TimeInterval;
}

export interface OrderItem {
  readonly product?: {
    readonly name?: string;
    readonly productNumber?: string;
    readonly image?: StoredFile;
  };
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
  readonly deliveryMethod?: DeliveryMethod;
  readonly deliveryAddress?: Address;
  readonly remarks?: string;
  readonly items?: readonly OrderItem[];

  // In place of the delivery method before 4.15
  readonly deliveryMethodName?: string;
  readonly deliveryPrice?: string;
  readonly minDeliveryTime?: TimeInterval;
  readonly maxDeliveryTime?: TimeInterval;
  readonly deliveryTime?: TimeInterval;
}
