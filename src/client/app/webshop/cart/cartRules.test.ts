/*
 * Checks canChangeQuantity() against combinations of status, stock, limit and decimal quantities,
 * mostly around the smallest quantity, where the answer flips.
 */
import { expect, test } from 'vitest';
import type { Product } from '@/rest/model/marketplace/ShoppingCart';
import { canChangeQuantity } from './cartRules';

test.each<[Product, boolean]>([
  [{}, true],
  [{ status: 'hidden' }, false],
  [{ stockQuantity: '1' }, false],
  [{ stockQuantity: '1', allowDecimalQuantity: true }, true],
  [{ stockQuantity: '0.012', allowDecimalQuantity: true }, false],
  [{ stockQuantity: '3', maxAllowedInCart: '5' }, true],
  [{ stockQuantity: '1', maxAllowedInCart: '5' }, false],
  [{ stockQuantity: '9', maxAllowedInCart: '1' }, false],
])('the quantity of %o can be changed: %s', (product, expected) => {
  // Products are active unless the case sets its own status, because the spread comes last.
  expect(canChangeQuantity({ product: { status: 'active', ...product } })).toBe(expected);
});
