import type { TopBarButtonType } from '@/client/model/TopBarButtonType';

type Counter = Extract<TopBarButtonType, 'MESSAGES' | 'NOTIFICATIONS' | 'SHOPPING_CART'>;
type BadgeListener = (counter: Counter) => void;

const counts: Record<Counter, number> = { MESSAGES: 0, NOTIFICATIONS: 0, SHOPPING_CART: 0 };
const listeners = new Set<BadgeListener>();

/** 0 removes the badge. */
function updateBadge(count: number, counter: Counter): void {
  counts[counter] = count;
  for (const listener of listeners) listener(counter);
}

/**
 * The numbers of unread messages, unread notifications and shopping carts, for the badges of the top bar and of the
 * home page.
 */
export const NotificationHelper = {
  get shoppingCartCount(): number {
    return counts.SHOPPING_CART;
  },

  updateBadge,
  setMessageCount: (count: number) => updateBadge(count, 'MESSAGES'),
  setNotificationCount: (count: number) => updateBadge(count, 'NOTIFICATIONS'),
  setShoppingCartCount: (count: number) => updateBadge(count, 'SHOPPING_CART'),

  /** The number on a badge, as text; null if there is no badge to show. */
  getBadge: (counter: Counter): string | null => (counts[counter] === 0 ? null : String(counts[counter])),

  /** Calls the listener on every change, until the returned function is called. */
  addBadgeListener(listener: BadgeListener): () => void {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};
