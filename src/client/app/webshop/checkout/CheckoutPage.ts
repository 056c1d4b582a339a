import { CircleStatus } from '@/client/model/CircleStatus';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { withCountries } from '@/client/utils/entities/withCountries';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { message } from '@/client/utils/text/TranslationHelper';
import { column } from '@/client/widgets/forms/column';
import { type ShoppingCartCheckout, ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';
import { AbstractOrderPage } from '../AbstractOrderPage';
import { isShort } from '../cart/cartRules';
import { recountCarts } from '../recountCarts';
import { Checkout } from './Checkout';

/** Turns a cart into an order. */
export class CheckoutPage extends AbstractOrderPage {
  protected override readonly title = 'MARKETPLACE.checkoutHeading';
  protected override readonly lookUpButton = {
    key: 'MARKETPLACE.purchasesHeading',
    onTap: () => this.showPurchases(),
  } as const;
  private checkout: Checkout | null = null;

  protected override async createWidget(): Promise<PageContent> {
    const id = this.parameters.getRequiredString('id');
    const answer = this.load(withCountries(ShoppingCartsApi.getShoppingCartDataForCheckout), { id });
    // The order may have been sent after the buyer had left. Then the cart is gone, which mustn't bar the way back.
    const data = await (this.entry.isRevisited ? answer.catch(nullIfNotFound) : answer);
    if (!data) return this.leadBack();
    if (!data.paymentTypes?.length) {
      this.notificationHandler.deferToNextPage().showError(message('MARKETPLACE.error.noTransferType'));
      return column();
    }
    const checkout: Checkout = new Checkout(this.inputs, data, () =>
      this.credential.run(checkout.getPasswordInput(), (password) =>
        this.confirmCheckout(data.cart?.id ?? id, checkout.getOrder(), password),
      ),
    );
    this.checkout = checkout;
    return column(this.credential.around(...checkout.steps));
  }

  protected override readonly onBack = () => {
    this.notificationHandler.hideNotice();
    if (!this.checkout?.stepBack()) this.navigation.back();
  };

  protected override readonly floatsNotices = () => this.checkout?.isOnSummary() === true;

  protected override describeOrder() {
    return this.checkout?.summary.describeOrder() ?? {};
  }

  protected override showUnknownOutcome(): void {
    super.showUnknownOutcome();
    void recountCarts();
  }

  private async confirmCheckout(
    id: string,
    shoppingCartCheckout: ShoppingCartCheckout,
    confirmationPassword: string | null,
  ): Promise<void> {
    if (!(await this.isUpToDate(id))) return;
    const text = message('MARKETPLACE.waitingForSellerApproval');
    const order = { id, shoppingCartCheckout, confirmationPassword };
    const count = await this.writeOnce(ShoppingCartsApi.checkoutShoppingCart, order);
    NotificationHelper.setShoppingCartCount(count ?? 0);
    // The offer to store the password reads it from the form, so it must start before the outcome replaces the form.
    const offer = this.credential.offerToStorePassword();
    this.showOutcome(CircleStatus.ACCEPTED, text);
    await this.wait(offer);
    this.notificationHandler.deferToNextPage().showInfo(text);
    this.showPurchases();
  }

  /** Whether the order is still what the buyer has agreed to. If not, shows what has changed meanwhile. */
  private async isUpToDate(id: string): Promise<boolean> {
    const { getShoppingCartDataForCheckout } = ShoppingCartsApi;
    const data = await this.loadForWrite(getShoppingCartDataForCheckout, { id }).catch(nullIfNotFound);
    if (!data || data.cart?.items?.some(isShort)) {
      // The cart tells what is missing, or that it is empty because another phone has ordered what was in it.
      this.navigation.backOrOpen('SHOPPING_CART_ITEMS', { id });
      return false;
    }
    if (this.checkout?.renew(data)) return true;
    this.credential.close();
    this.notificationHandler.showWarning(message('MARKETPLACE.priceChanged'));
    return false;
  }

  private showPurchases(): void {
    this.navigation.replace('MY_PURCHASES');
  }
}
