import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type {
  AdStatusEnum,
  ShoppingCartItemAvailabilityEnum,
  ShoppingCartItemQuantityAdjustmentEnum,
} from '@/rest/model/enums';
import type { Address, AddressConfiguration } from '@/rest/model/users/Address';
import type { User } from '@/rest/model/users/User';
import type { AdDeliveryMethod } from './Advertisement';

/** A product of a webshop, as it appears in carts and orders. */
export interface Product {
  readonly id?: string;
  readonly name?: string;
  readonly productNumber?: string;
  readonly image?: StoredFile;
  readonly status?: AdStatusEnum;
  readonly allowDecimalQuantity?: boolean;
  readonly minAllowedInCart?: string;
  readonly maxAllowedInCart?: string;
  readonly stockQuantity?: string;
}

export interface ShoppingCartItem {
  readonly product?: Product;
  readonly quantity?: string;
  /** The price of one unit. */
  readonly price?: string;
  readonly totalPrice?: string;
  readonly availability?: ShoppingCartItemAvailabilityEnum;
  /** Why the server has just changed the quantity that the user chose. */
  readonly quantityAdjustment?: ShoppingCartItemQuantityAdjustmentEnum;
}

/** What a member is about to buy from one seller. */
export interface ShoppingCart {
  readonly id?: string;
  readonly seller?: User;
  readonly currency?: Currency;
  readonly totalPrice?: string;
  readonly insufficientBalance?: boolean;
  readonly items?: readonly ShoppingCartItem[];
}

export interface ShoppingCartDataForCheckout {
  readonly cart?: ShoppingCart;
  readonly deliveryMethods?: readonly AdDeliveryMethod[];
  readonly addresses?: readonly Address[];
  readonly addressConfiguration?: AddressConfiguration;
  readonly paymentTypes?: readonly Entity[];
  readonly confirmationPasswordInput?: PasswordInput;
}
