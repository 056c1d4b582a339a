/*
 * Walks the buyer through a row of panels, one visible at a time, and gathers the input for the
 * order. Both choices are built even if their step is left out, so a sole option still reaches the
 * order through its preselection. A change of delivery method adapts the address form, then
 * recomputes the prices in the delivery box and the summary. When the buyer confirms, the page
 * reads the password input and the order, then calls renew with fresh data before it sends
 * anything.
 */
import { getMaxDeliveryTime } from '@/client/utils/compatibility/marketplace';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { present } from '@/client/widgets/core/parts';
import type { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { ShoppingCartCheckout } from '@/rest/api/marketplace/ShoppingCartsApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Entity } from '@/rest/model/common/Entity';
import type { AdDeliveryMethod } from '@/rest/model/marketplace/Advertisement';
import type { ShoppingCartDataForCheckout } from '@/rest/model/marketplace/ShoppingCart';
import { describeDeliveryTimes } from '../../marketplace/describeDeliveryTimes';
import { createChoice, createCommentField } from '../fields';
import { AddressForm } from './AddressForm';
import { CheckoutSummary } from './CheckoutSummary';

/** The steps from a cart to its order, one at a time: delivery, address, payment type, summary. */
export class Checkout {
  /**
   * Two to four panels, since the delivery and payment steps are there only if they offer more
   * than one option. The position is an index into this array, not a fixed step number.
   */
  readonly steps: readonly HTMLElement[];
  readonly summary: CheckoutSummary;
  private readonly methods: RadioButtonGroupField<AdDeliveryMethod>;
  private readonly delivery = new DetailsBox();
  private readonly address: AddressForm;
  private readonly comment = createCommentField();
  private readonly paymentTypes: RadioButtonGroupField<Entity>;
  private readonly confirmButton: ActionButton;
  private position = 0;

  constructor(
    inputs: PageInputs,
    private data: ShoppingCartDataForCheckout,
    onConfirm: () => void,
  ) {
    const { cart = {}, deliveryMethods = [], paymentTypes = [] } = data;
    this.methods = createChoice(
      'deliveryMethod',
      message('MARKETPLACE.selectDeliveryMethod'),
      deliveryMethods,
    );
    this.paymentTypes = createChoice('paymentType', message('MARKETPLACE.selectPaymentType'), paymentTypes);
    this.address = new AddressForm(inputs, data);
    inputs.registerForm({ markValidationErrors: () => this.showMarkedStep() });
    this.summary = new CheckoutSummary(cart);
    this.confirmButton = new ActionButton({ onTap: onConfirm });
    this.steps = present([
      deliveryMethods.length > 1 && column(new FormPanel(this.methods), this.delivery, this.createNext()),
      column(
        this.address,
        new FormPanel(this.comment),
        this.createNext(() => this.address.validate()),
      ),
      paymentTypes.length > 1 && column(new FormPanel(this.paymentTypes), this.createNext()),
      column(this.summary, new ActionPanel(this.confirmButton)),
    ]);
    for (const step of this.steps.slice(1)) step.hidden = true;
    this.methods.addChangeHandler(() => this.applyMethod());
    // createChoice preselected the first method before the change handler was added, so that
    // method is applied by hand. This comes last because it uses the address form, the summary and
    // the confirm button.
    this.applyMethod();
  }

  /**
   * Shows what the order costs now.
   * @returns false if that isn't what the buyer has seen
   */
  renew(data: ShoppingCartDataForCheckout): boolean {
    // Read before the new data goes in. Formatted totals are compared: goods of 20 with a fixed
    // charge of 5 make 25, and if the charge has become 6, the new total of 26 gives false. Data
    // and cart must both be replaced before showPrice, which reads the charge, the goods total and
    // the currency from them.
    const { amount } = this.summary.describeOrder();
    this.data = data;
    this.summary.setCart(data.cart ?? {});
    this.showPrice();
    return this.summary.describeOrder().amount === amount;
  }

  /** An order whose price is still open reserves no money, and so needs no credential. */
  getPasswordInput(): PasswordInput | null {
    // Goes by the method in the latest data, so the answer can change after renew. Without a
    // method it is null too.
    return (this.getMethod()?.chargeType === 'fixed' && this.data.confirmationPasswordInput) || null;
  }

  getOrder(): ShoppingCartCheckout {
    return {
      deliveryAddress: this.address.getAddress(),
      deliveryMethod: this.methods.getValue()?.id ?? null,
      paymentType: EntityHelper.getIdentifier(this.paymentTypes.getValue()),
      remarks: this.comment.getValue(),
    };
  }

  isOnSummary(): boolean {
    return this.position === this.steps.length - 1;
  }

  /** @returns false on the first step */
  stepBack(): boolean {
    if (this.position === 0) return false;
    this.showStep(this.position - 1);
    return true;
  }

  private createNext(mayGoOn = () => true): ActionPanel {
    // A failed check keeps the buyer on the step. The last step has the confirm button instead of
    // this one, so the next position stays within the array.
    const onTap = () => mayGoOn() && this.showStep(this.position + 1);
    return new ActionPanel({ key: 'MARKETPLACE.next', onTap });
  }

  private showStep(position: number): void {
    this.position = position;
    for (const [index, step] of this.steps.entries()) step.hidden = index !== position;
    ScriptBridge.refreshScroll(true);
  }

  /** Shows the first step that has a field with an error, if there is one. */
  private showMarkedStep(): void {
    // The field may be on a hidden step, where the buyer couldn't see its error. Without a marked
    // field the index is -1 and the current step stays.
    const position = this.steps.findIndex((step) => step.querySelector('[aria-invalid=true]'));
    if (position >= 0) this.showStep(position);
  }

  /** The chosen method at its present price. */
  private getMethod(): AdDeliveryMethod | null {
    const chosen = this.methods.getValue();
    // The radio buttons keep the methods they were built with, whose charges may be outdated after
    // renew. The id finds the same method in the latest data; if it is gone from there, the chosen
    // object itself serves.
    return EntityHelper.findByKey(this.data.deliveryMethods ?? [], chosen?.id) ?? chosen;
  }

  private applyMethod(): void {
    this.address.showFor(this.methods.getValue());
    this.showPrice();
  }

  private showPrice(): void {
    const method = this.getMethod();
    this.summary.showFor(method);
    // If a password is still to be asked for, this tap isn't the last one, and the label says so.
    this.confirmButton.setTextKey(this.getPasswordInput() ? 'MARKETPLACE.next' : 'MARKETPLACE.confirm');
    const price =
      method?.chargeType === 'negotiated'
        ? message('MARKETPLACE.negotiated')
        : formatMoney(this.data.cart?.currency, method?.chargeAmount ?? '0');
    this.delivery.clear();
    this.delivery
      .startSection(message('MARKETPLACE.deliveryInformation'))
      .addRows(
        [message('MARKETPLACE.deliveryPrice'), price],
        ...describeDeliveryTimes(method?.minDeliveryTime, getMaxDeliveryTime(method)),
      );
  }
}
