/*
 * Maps the status of an order to what the webshop displays. Besides a translation key for every
 * status name there is a coarser table of key and tone, which folds several statuses into one
 * label.
 */
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';
import type { StatusTone } from '@/client/widgets/display/status/createStatus';
import { OrderStatusEnum } from '@/rest/model/enums';
import type { Order } from '@/rest/model/marketplace/Order';

export const OrderStatusEnumTranslationHandler = translationHandler(
  keysByName(OrderStatusEnum, 'MARKETPLACE.status.'),
);

type ShortStatus = readonly [key: PlainKey, tone: StatusTone];

const SHORT_STATUSES: Partial<Record<OrderStatusEnum, ShortStatus>> = {
  pendingBuyer: ['MARKETPLACE.open', 'waiting'],
  pendingSeller: ['MARKETPLACE.pending', 'waiting'],
  paymentPending: ['MARKETPLACE.pending', 'waiting'],
  completed: ['MARKETPLACE.completed', 'accepted'],
};

/** Lists of orders show only four statuses, each with its colour. */
export function getShortStatus({ status }: Order): ShortStatus {
  // A missing status ends as canceled, and so does any status without an entry in the table above.
  return (status && SHORT_STATUSES[status]) || ['MARKETPLACE.canceled', 'neutral'];
}
