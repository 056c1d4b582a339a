import { Market } from '../../demo/server/features/marketplace/Market';
import { Carts } from '../../demo/server/features/webshop/Carts';
import type { App } from './App';

export function productOf({ server: { bank } }: App, name: string) {
  return bank.use(Market).getProduct(name);
}

/** Fills a cart of `demo` with products of one seller, and returns its id. */
export function fillCart(app: App, basket: Record<string, string>): string {
  const { bank } = app.server;
  const [cart] = Object.entries(basket).map(([name, quantity]) =>
    bank.use(Carts).put(bank.members.get('demo'), productOf(app, name), quantity),
  );
  return cart?.id ?? '';
}
