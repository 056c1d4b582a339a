/*
 * Puts the content built for one item into a span, followed by a remove button that starts hidden.
 * The taps go through two handler fields that are read only when a tap happens, so setting a
 * handler again replaces the former one.
 */
import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';

type ItemAction<T> = (item: T) => void;

/** A chip that shows one of the values that a field holds. */
export class ItemValue<T> extends AbstractWidget {
  private readonly itemElement: HTMLElement;
  private readonly removeMark = glyphButton('itemValueImage', Icon.CROSS, message('UI.remove'));
  private clickHandler: ItemAction<T> | null = null;
  private removeHandler: ItemAction<T> | null = null;

  constructor(
    private readonly item: T,
    createItem: (item: T) => Content,
  ) {
    super();
    this.itemElement = elementOf(createItem(item));
    this.itemElement.classList.add('itemValueWidget');
    this.removeMark.hidden = true;
    ComponentEventHelper.addTapHandler(this.removeMark, () => this.removeHandler?.(this.item));
    this.initWidget(element('span', 'itemValue', this.itemElement, this.removeMark));
  }

  setClickHandler(handler: ItemAction<T>): void {
    // The listener is added with the first handler only. If each call added one, a tap after two
    // calls would run the current handler twice.
    if (!this.clickHandler) {
      this.itemElement.classList.add('anchor');
      ComponentEventHelper.addTapHandler(this.itemElement, () => this.clickHandler?.(this.item));
    }
    this.clickHandler = handler;
  }

  setRemoveHandler(handler: ItemAction<T>): void {
    this.removeHandler = handler;
    this.removeMark.hidden = false;
  }

  hideRemove(): void {
    // The handler stays in place, so the button comes back only with another call of
    // setRemoveHandler.
    this.removeMark.hidden = true;
  }
}
