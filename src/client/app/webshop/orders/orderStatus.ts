export const OrderStatusEnumTranslationHandler = translationHandler(keysByName(OrderStatusEnum, 'MARKETPLACE.status.'));

type ShortStatus = readonly [key: PlainKey, tone: StatusTone];

const SHORT_STATUSES: Partial<Record<OrderStatusEnum, ShortStatus>> = {
  pendingBuyer: ['MARKETPLACE.open', 'waiting'],
  pendingSeller: ['MARKETPLACE.pending', 'waiting'],
  paymentPending: ['MARKETPLACE.pending', 'waiting'],
  completed: ['MARKETPLACE.completed', 'accepted'],
};

/** Lists tell only four states apart. */
export function getShortStatus({ status }: Order): ShortStatus {
  return (status && SHORT_STATUSES[status]) ?? ['MARKETPLACE.canceled', 'neutral'];
}
