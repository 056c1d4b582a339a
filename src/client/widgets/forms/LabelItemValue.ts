/*
 * Shows an item as the text that a resolver gives for it; the text can be replaced later.
 */
import type { OptionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { ItemValue } from './ItemValue';

/** A chip that shows the text of an item. */
export class LabelItemValue<T> extends ItemValue<T> {
  private readonly label: LabelField;

  constructor(item: T, resolver: Pick<OptionResolver<T>, 'getText'>) {
    // Made before super, whose constructor already calls the function that returns it.
    const label = new LabelField(resolver.getText(item), 'span');
    super(item, () => label);
    this.label = label;
  }

  setText(text: string): void {
    this.label.setText(text);
  }
}
