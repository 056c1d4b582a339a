/*
 * Loads an order, shows it, and lets the buyer accept or reject it where the server's flags allow
 * that. Both actions send their write through writeOnce, show the outcome and then reload the
 * page, so what is shown afterwards comes from a freshly loaded order. The flag hasJustActed
 * outlives that reload and leads to a notice that fits the new status. An order with several items
 * has a second view for them, which takes turns with the main one.
 */
import { CircleStatus } from '@/client/model/CircleStatus';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { lookUp, message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { OrdersApi } from '@/rest/api/marketplace/OrdersApi';
import type { OrderStatusEnum } from '@/rest/model/enums';
import type { Order, OrderDataForAccept } from '@/rest/model/marketplace/Order';
import { AbstractOrderPage } from '../AbstractOrderPage';
import { describeSeller } from '../descriptions';
import { createChoice, createCommentField } from '../fields';
import { createOrderDetails } from './createOrderDetails';
import { OrderItemsSimpleList } from './OrderItemsSimpleList';
import { OrderStatusEnumTranslationHandler } from './orderStatus';

/**
 * A status without an entry here, such as paymentDenied, gives no notice after the reload.
 */
const OUTCOMES: Partial<Record<OrderStatusEnum, PlainKey>> = {
  paymentPending: 'MARKETPLACE.pendingPayment',
  completed: 'MARKETPLACE.accepted',
  rejectedByBuyer: 'MARKETPLACE.rejected',
};

/**
 * The states an order may be in once it has been accepted. If a write has to be explained and the
 * order is in one of these, this page's own acceptance may be the cause, so findObstacle doesn't
 * report it.
 */
const AFTER_ACCEPTING: readonly OrderStatusEnum[] = [
  'completed',
  'paymentPending',
  'paymentDenied',
  'paymentCanceled',
  'paymentExpired',
];

/** One order. Here the buyer accepts or rejects it, once the seller has named the price of the delivery. */
export class OrderDetailsPage extends AbstractOrderPage {
  protected override readonly title = 'MARKETPLACE.orderDetailsHeading';
  protected override readonly lookUpButton = {
    key: 'MARKETPLACE.orderDetails',
    onTap: () => this.showAnew(),
  } as const;
  /**
   * Empty until the first load, so describeOrder can be called before that.
   */
  private order: Order = {};
  /** Set after accepting or rejecting, so that the reloaded page shows a notice about the result. */
  private hasJustActed = false;

  private get id(): string {
    return this.parameters.getRequiredString('id');
  }

  protected override async createWidget(): Promise<PageContent> {
    const key = { order: this.id };
    const order = await this.load(OrdersApi.viewOrder, key);
    // The data for accepting is requested only if the order can be accepted. Otherwise the empty
    // object leads to no payment types and no password input.
    const data = order.canAccept ? await this.load(OrdersApi.getOrderDataForAcceptByBuyer, key) : {};
    // Must come before the next two calls, which read the status, the amount and the seller from
    // this field.
    this.order = order;
    this.announceOutcome();
    return this.createContent(order, data);
  }

  protected override describeOrder() {
    const { currency, totalPrice, seller } = this.order;
    return { amount: formatMoney(currency, totalPrice), party: describeSeller(seller) };
  }

  private createContent(order: Order, data: OrderDataForAccept): Content {
    const { canAccept, canReject, status } = order;
    const { paymentTypes = [], confirmationPasswordInput } = data;
    const { amount, party } = this.describeOrder();
    const itemCount = order.items?.length ?? 0;
    const items = new OrderItemsSimpleList(order);
    const comment = createCommentField();
    const types = createChoice('paymentType', message('PAYMENTS.selectTransferType'), paymentTypes);
    // The server accepts a payment type and remarks only for an order that waits for the buyer.
    const ifAsked = <Body>(body: Body) => (status === 'pendingBuyer' ? body : {});
    const accept = () =>
      this.credential.run(confirmationPasswordInput, (password) => {
        // Read inside the callback, so that the values are those at the time of sending. A sole
        // payment type isn't shown below but is preselected, and so is sent as well.
        const paymentType = EntityHelper.getIdentifier(types.getValue());
        return this.accept(ifAsked({ paymentType, remarks: comment.getValue() }), password);
      });
    const actions = ActionPanel.ranked(
      canAccept && { key: 'MARKETPLACE.accept', onTap: accept },
      canReject && {
        key: 'MARKETPLACE.reject',
        onTap: () => this.reject(ifAsked({ remarks: comment.getValue() })),
      },
      itemCount > 1 && { key: 'MARKETPLACE.viewItems', onTap: () => this.showItems(items, true) },
    );
    // A single item stands within the main view. Several items go beside it, hidden until the
    // button asks for them, and an order without items shows no list at all.
    this.credential.around(
      new DetailsHead({ heading: messageHtml('MARKETPLACE.purchaseOf', amount), party }),
      createOrderDetails(order),
      itemCount === 1 && items,
      (canAccept || canReject) && new FormPanel(comment, paymentTypes.length > 1 && types),
      actions,
    );
    items.setVisible(itemCount === 1);
    return column(this.credential, itemCount > 1 && items);
  }

  private showItems(items: OrderItemsSimpleList, areShown: boolean): void {
    items.setVisible(areShown);
    this.credential.setVisible(!areShown);
    // While the items are shown, going back returns to the order instead of leaving the page. Null
    // removes that action again once the order is back in view.
    this.navigation.setBackAction(areShown ? () => this.showItems(items, false) : null);
    ScriptBridge.refreshScroll(true);
  }

  private async accept(
    acceptOrderByBuyer: { paymentType?: string | null; remarks?: string },
    confirmationPassword: string | null,
  ): Promise<void> {
    const acceptance = { order: this.id, acceptOrderByBuyer, confirmationPassword };
    // If the write fails with an error, the await throws and conclude is skipped, so no success is
    // shown.
    await this.writeOnce(OrdersApi.acceptOrderByBuyer, acceptance, () => this.findObstacle(AFTER_ACCEPTING));
    this.conclude(CircleStatus.ACCEPTED, message('MARKETPLACE.accepted'));
  }

  private async reject(rejectOrder: { remarks?: string }): Promise<void> {
    const rejection = { order: this.id, rejectOrder };
    await this.writeOnce(OrdersApi.rejectOrder, rejection, () => this.findObstacle(['rejectedByBuyer']));
    this.conclude(CircleStatus.CANCELED, message('MARKETPLACE.rejected'));
  }

  /** Tells what has become of the order meanwhile, unless this page may have done that. */
  private async findObstacle(results: readonly OrderStatusEnum[]): Promise<string | null> {
    const { status } = await OrdersApi.viewOrder({ order: this.id });
    // Null means that the status explains nothing: it is unknown, still waits for the buyer, or
    // may be this page's own doing. With 'completed', for example, accepting gets null, but
    // rejecting gets the translated status, since its results hold just 'rejectedByBuyer'.
    if (!status || status === 'pendingBuyer' || results.includes(status)) return null;
    return `${message('MARKETPLACE.status')}: ${OrderStatusEnumTranslationHandler.translate(status)}`;
  }

  private conclude(status: CircleStatus, text: string): void {
    this.showOutcome(status, text);
    this.showAnew();
  }

  private showAnew(): void {
    // Set before the reload, because createWidget runs again and checks it. The look-up button
    // comes this way too, and the notice then depends on the status that the order turns out to
    // have.
    this.hasJustActed = true;
    this.layout.reload();
  }

  private announceOutcome(): void {
    const outcome = this.hasJustActed && this.order.status && OUTCOMES[this.order.status];
    if (outcome) this.notificationHandler.deferToNextPage().showInfo(lookUp(outcome));
  }
}
