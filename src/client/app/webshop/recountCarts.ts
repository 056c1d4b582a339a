import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { askPatiently } from '@/client/utils/askPatiently';
import { Configuration } from '@/client/utils/store/Configuration';
import { ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';
import { ask } from '@/rest/ask';

/** For when the answer is lost that would have told how many entries the carts still hold. */
export async function recountCarts(): Promise<void> {
  const buyer = Configuration.getSessionUserId();
  // The badge stands on all pages: no page that is left ends the question.
  const carts = await askPatiently({ wait: (answer) => answer }, () =>
    ask(ShoppingCartsApi.getShoppingCarts, {}),
  );
  if (!carts || Configuration.getSessionUserId() !== buyer) return;
  NotificationHelper.setShoppingCartCount(carts.reduce((count, { items = [] }) => count + items.length, 0));
}
