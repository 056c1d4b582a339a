import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { Field } from '@/client/widgets/fields/Field';

/** A line of cells that shows how many digits of a PIN are typed. */
export class PinField extends Field<string> {
  private readonly boxes: readonly HTMLInputElement[];
  private readonly row = element('div', 'pinRow');

  constructor(
    length: number,
    private readonly onComplete: (() => void) | null = null,
  ) {
    super();
    this.boxes = Array.from({ length }, () => this.addCell());
    // With this role, a screen reader reads how many digits are typed, instead of one disabled box after the other.
    this.row.setAttribute('role', 'img');
    this.initWidget(createBlock('pinContainer', this.row));
    this.setValue(null);
  }

  override getValue(): string {
    return this.boxes.map((box) => box.value).join('');
  }

  /** Calls `onComplete` when the last cell is filled, but not when a complete PIN is set again. */
  override setValue(value: string | null): void {
    const text = value?.trim() ?? '';
    const { length } = this.boxes;
    const wasComplete = this.getValue().length === length;
    this.boxes.forEach((box, index) => {
      box.value = text.charAt(index);
      box.parentElement?.classList.toggle('pinCell-filled', box.value !== '');
    });
    this.row.setAttribute('aria-label', `${text.length} / ${length}`);
    if (text.length === length && !wasComplete) this.onComplete?.();
  }

  override setError(isWrong: boolean): void {
    for (const box of this.boxes) setDependentStyle(box, 'error', isWrong);
  }

  private addCell(): HTMLInputElement {
    const box = element('input', 'inputTextfield');
    box.type = 'password';
    box.disabled = true;
    const cell = createBlock('pinCell password', box);
    cell.setAttribute('aria-hidden', 'true');
    this.row.append(cell);
    return box;
  }
}
