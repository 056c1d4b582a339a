/*
 * Maps sellers and products to the plain options that heads and list rows take, so that a seller
 * or product looks the same wherever it is shown. Both functions accept a missing value.
 */
import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Party } from '@/client/widgets/display/DetailsHead';
import { pictureOf } from '@/client/widgets/images/createPicture';
import type { ListRowOptions } from '@/client/widgets/lists/ListRow';
import type { Product } from '@/rest/model/marketplace/ShoppingCart';
import type { User } from '@/rest/model/users/User';
import type { Maybe } from '@/utils/Maybe';

// How carts, the checkout and orders show sellers and products.

export function describeSeller(seller: Maybe<User>): Party | null {
  // Null leaves it to the caller's head to do without a party.
  return seller ? { picture: pictureOf(seller), name: formatter().formatDisplayName(seller) } : null;
}

/**
 * Without a product the row still gets its icon, and without a product number it gets no label for
 * one.
 */
export function describeProduct(product: Maybe<Product>): ListRowOptions {
  return {
    picture: { image: product?.image, icon: Icon.NO_IMAGE },
    title: product?.name,
    sub: product?.productNumber && message('MARKETPLACE.numberValue', product.productNumber),
  };
}
