/*
 * Lets the user pick a new quantity for a cart item and hands it to a callback. The constructor
 * derives the slider's range from the product and decides whether the slider may be used at all.
 * Both inputs exist from the start, but one is visible at a time, and that visibility is the only
 * record of which one holds the current quantity.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { DecimalField } from '@/client/widgets/fields/numbers/DecimalField';
import { SliderField } from '@/client/widgets/fields/numbers/SliderField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { Popup } from '@/client/widgets/popups/Popup';
import { popupTitle } from '@/client/widgets/popups/popupTitle';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { ShoppingCartItem } from '@/rest/model/marketplace/ShoppingCart';
import { Decimal } from '@/utils/Decimal';

/** The range of the slider for a product without a maximum quantity. */
const SPAN = Decimal.of(10);

/** Asks for a quantity: a small whole one with a slider, any other by typing. The server validates it. */
export class ChangeItemQuantityPopup extends Popup {
  private readonly field: DecimalField;
  private readonly slider: SliderField;
  private readonly switchButton = new ActionButton({ isSecondary: true, onTap: () => this.switchInput() });

  /** @param onChange is called only with a positive quantity */
  constructor(
    item: ShoppingCartItem,
    private readonly onChange: (quantity: Decimal) => void,
  ) {
    const title = message('MARKETPLACE.setQuantity');
    super(title);
    // Two decimal places for products sold in fractions, else whole numbers.
    const digits = item.product?.allowDecimalQuantity ? 2 : 0;
    const start = JsonHelper.getBigDecimal(item, 'quantity') ?? Decimal.ZERO;
    const least = JsonHelper.getBigDecimal(item.product, 'minAllowedInCart');
    const minimum = least ?? Decimal.of(1);
    // Without a maximum, the range spans 10 from the minimum: a minimum of 5 gives 5 to 15. With
    // neither limit it is 1 to 10.
    const maximum = JsonHelper.getBigDecimal(item.product, 'maxAllowedInCart') ?? least?.add(SPAN) ?? SPAN;
    // The slider needs a start inside its range. With a range of 1 to 10, a start of 12 is typed
    // instead, and the button for switching is left out below.
    const slides = digits === 0 && start.compareTo(minimum) >= 0 && start.compareTo(maximum) <= 0;

    this.slider = new SliderField({ start, minimum, maximum, step: 1, digits });
    this.field = new DecimalField(digits);
    this.field.setPlaceholder(message('MARKETPLACE.enterQuantity'));
    this.field.setLabel(message('UI.value'));
    this.field.setValue(start);
    this.field.setEnterCommand(() => this.confirm());
    this.showSlider(slides);

    const form = new FormPanel(this.field, this.slider);
    const actions = new ActionPanel(
      { key: 'UI.confirm', onTap: () => this.confirm() },
      slides && this.switchButton,
      { key: 'UI.close', isSecondary: true, onTap: () => this.setVisible(false) },
    );
    for (const panel of [form, actions]) panel.addFormStyle('smallSpace');
    this.addContent(popupTitle(title), form, actions);
  }

  private getQuantity(): Decimal | null {
    const quantity = this.slider.isVisible() ? this.slider.getNumber() : this.field.getValue();
    // Null stands for an empty field as well as for zero and negative numbers.
    return quantity && quantity.signum() > 0 ? quantity : null;
  }

  private confirm(): void {
    const quantity = this.getQuantity();
    // The popup closes even without a usable quantity; the callback is then skipped and the cart
    // stays as it was.
    this.setVisible(false);
    if (quantity) this.onChange(quantity);
  }

  private switchInput(): void {
    // Read before showSlider(), because the visible input decides where the quantity comes from.
    // Without a positive quantity, the other input keeps its former value.
    const quantity = this.getQuantity();
    const toSlider = !this.slider.isVisible();
    if (quantity) (toSlider ? this.slider : this.field).setValue(quantity);
    this.showSlider(toSlider);
  }

  private showSlider(isShown: boolean): void {
    this.slider.setVisible(isShown);
    this.field.setVisible(!isShown);
    this.switchButton.setTextKey(isShown ? 'MARKETPLACE.customAdjust' : 'MARKETPLACE.easyAdjust');
  }
}
