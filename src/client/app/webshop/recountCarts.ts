import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { askPatiently } from '@/client/utils/askPatiently';
import { Actor } from '@/client/utils/store/Actor';
import { ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';

/** Counts the entries in the carts after the response that contained their number was lost. */
export async function recountCarts(): Promise<void> {
  const buyer = Actor.current;
  // The badge with the number is shown on all pages, so leaving a page must not cancel the request.
  const carts = await askPatiently({ wait: (answer) => answer }, () => ShoppingCartsApi.getShoppingCarts({}));
  if (!carts || !buyer.isHere()) return;
  NotificationHelper.setShoppingCartCount(carts.reduce((count, { items = [] }) => count + items.length, 0));
}
