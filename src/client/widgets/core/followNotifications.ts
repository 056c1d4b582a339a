import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { whileShown } from './whileShown';

/**
 * Renews what an element shows with each notification, and after each gap between events, also when the user comes back
 * to it.
 * @param getGaps the number of gaps up to which nothing is missing: `PushNotifications.gaps` before the last request
 */
export function followNotifications(element: Element, getGaps: () => number, renew: () => unknown): void {
  whileShown(element, () => {
    // The phone may have slept while the user was on another page, or something may have come.
    if (getGaps() !== PushNotifications.gaps) renew();
    const handlers = [
      PushNotifications.addCatchUpHandler(renew),
      PushNotifications.addHandler('newNotification', renew),
    ];
    return () => {
      for (const handler of handlers) handler.removeHandler();
    };
  });
}
