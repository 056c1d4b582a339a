/*
 * Shows the closing view of the checkout and holds the total that the rest of the checkout relies
 * on. The cart and the delivery method arrive separately: setCart replaces the list of items, and
 * showFor computes the total from the current cart and the given method. describeOrder hands out
 * the result of the last showFor, so after a new cart showFor has to run again before the amount
 * is read.
 */
import type { Outcome } from '@/client/ui/frames/showOutcome';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { AdDeliveryMethod } from '@/rest/model/marketplace/Advertisement';
import type { ShoppingCart } from '@/rest/model/marketplace/ShoppingCart';
import { Decimal } from '@/utils/Decimal';
import { ShoppingCartItemsSimpleList } from '../cart/ShoppingCartItemsSimpleList';
import { describeSeller } from '../descriptions';

/** What the order will cost with the chosen delivery, and what is in it. */
export class CheckoutSummary extends AbstractWidget {
  private readonly head = new DetailsHead();
  private readonly prices = new DetailsBox();
  private readonly hint = new HintField();
  private readonly items = element('div');
  /**
   * Formatted, and empty until showFor has run for the first time.
   */
  private total = '';

  constructor(private cart: ShoppingCart) {
    super();
    this.initWidget(createBlock('', this.head, this.prices, new FormPanel(this.hint), this.items));
    this.setCart(cart);
  }

  setCart(cart: ShoppingCart): void {
    this.cart = cart;
    this.items.replaceChildren(new ShoppingCartItemsSimpleList(cart).element);
  }

  describeOrder(): Pick<Outcome, 'amount' | 'party'> {
    return { amount: this.total, party: describeSeller(this.cart.seller) };
  }

  showFor(method: AdDeliveryMethod | null): void {
    const format = (amount: Decimal) => formatMoney(this.cart.currency, amount);
    const goods = JsonHelper.getBigDecimal(this.cart, 'totalPrice') ?? Decimal.ZERO;
    const charge = JsonHelper.getBigDecimal(method, 'chargeAmount') ?? Decimal.ZERO;
    const isOpen = !method || method.chargeType === 'negotiated';
    // An open charge is left out of the total: goods of 20 and a fixed charge of 5 give 25, but
    // with a negotiated charge, or no method, the total is 20.
    this.total = format(isOpen ? goods : goods.add(charge));
    // The hint below explains the asterisk.
    const amount = isOpen ? `${this.total} *` : this.total;
    const title = message(isOpen ? 'MARKETPLACE.confirmOrder' : 'MARKETPLACE.confirmOrderAndPay');
    // The total must be set by now, because describeOrder reads it. The amount comes after the
    // spread so that the one with the asterisk wins, while describeOrder itself keeps returning
    // the plain total, which Checkout compares.
    this.head.show({ title, ...this.describeOrder(), amount });
    this.hint.setText(
      message(isOpen ? 'MARKETPLACE.deliveryPriceToBeConfirmed' : 'MARKETPLACE.reserveAmount'),
    );
    this.prices.clear();
    this.prices.addRows(
      [
        message('MARKETPLACE.deliveryPrice'),
        isOpen ? message('MARKETPLACE.toBeConfirmedBySeller') : format(charge),
      ],
      [message('MARKETPLACE.totalPrice'), element('span', 'totalPrice', amount)],
    );
  }
}
