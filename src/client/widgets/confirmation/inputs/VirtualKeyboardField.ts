/*
 * Collects the labels of the tapped keys in `chosen` and turns them into a text for the server.
 * Taps, `setText` and the clearing methods all end in `choose`, which replaces the list and calls
 * `refresh`; that updates the keys, the display and the listeners. Subclasses change the text
 * format and the source of the labels by overriding methods.
 */
import { Icon } from '@/client/model/Icon';
import {
  getPasswordButtonsPerRow,
  getPasswordMaxLength,
  getPasswordNumberOfButtons,
  getVirtualKeyboardId,
} from '@/client/utils/compatibility/passwords';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { element } from '@/client/widgets/core/element';
import { onlyOpens } from '@/client/widgets/core/opens';
import { createBlock } from '@/client/widgets/core/parts';
import { LineBreak } from '@/client/widgets/display/LineBreak';
import { Field } from '@/client/widgets/fields/Field';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { pressOverlapped } from './pressOverlapped';

/** The label of the key that clears everything. */
export const CLEAR_ALL = '<<';

/** A virtual keyboard whose keys the server arranges differently for each character. */
export class VirtualKeyboardField extends Field<string> {
  protected chosen: string[] = [];
  /**
   * In the order of the labels: key 3 shows `labels[3]`. The backspace key isn't among them.
   */
  private readonly keys: ActionButton[] = [];
  /** The labels that the keys show. Once the password has its maximum length, they don't change any more. */
  private labels: readonly string[] = [];
  private readonly backspaceKey = new ActionButton({
    icon: Icon.CLEAR,
    id: 'back',
    onTap: onlyOpens(() => this.backspace()),
  });

  /** @param display gets an asterisk for each key that was pressed */
  constructor(
    protected readonly passwordInput: PasswordInput,
    private readonly display: Field<string>,
  ) {
    super();
    this.initWidget(element('div', 'virtualKeyboard'));
    pressOverlapped(this.element);
    this.backspaceKey.setNoIconStyle();
    this.backspaceKey.addStyleName('inputButton-backspace');
    // There is no text for this key, but screen readers read "⌫" in the user's language.
    this.backspaceKey.element.setAttribute('aria-label', `${message('UI.remove')} ⌫`);
    this.addKeys();
    // Needs the keys from `addKeys`. It also calls `getKeyLabels` of a subclass before that
    // subclass has initialised its own fields.
    this.refresh();
  }

  override getValue(): string | null {
    return this.getText();
  }

  override setValue(text: string | null): void {
    this.setText(text);
  }

  getText(): string | null {
    if (this.chosen.length === 0) return null;
    // With the keyboard id "k7" and the keys "a" and "b", this gives "k7|a|b". `setText` drops the
    // first part again.
    return [getVirtualKeyboardId(this.passwordInput), ...this.chosen].join('|');
  }

  setText(text: string | null): void {
    this.choose(text?.split('|').slice(1) ?? []);
  }

  clearAll(): void {
    this.choose([]);
  }

  backspace(): void {
    // Without a character to remove, nothing happens and no change event is fired.
    if (this.chosen.length > 0) this.choose(this.chosen.slice(0, -1));
  }

  protected getKeyLabels(position: number): readonly string[] | null {
    return this.passwordInput.buttons?.[position] ?? null;
  }

  protected usesLineBreaks(): boolean {
    return true;
  }

  protected hasRoomAt(position: number): boolean {
    // Positions count from 0: a maximum of 4 leaves room at 0 to 3. Without a maximum there is
    // always room.
    return position < (getPasswordMaxLength(this.passwordInput) ?? Number.POSITIVE_INFINITY);
  }

  protected choose(labels: string[]): void {
    this.chosen = labels;
    this.refresh();
  }

  private addKeys(): void {
    const count = getPasswordNumberOfButtons(this.passwordInput) ?? 0;
    // A missing or zero row length puts all keys in one row. The final 1 keeps the divisor below
    // from being 0.
    const perRow = getPasswordButtonsPerRow(this.passwordInput) || count || 1;
    const addCell = (key: ActionButton) => {
      // `pressOverlapped` looks for the touched key among the direct children of the keypad, so
      // each cell must hold just one button.
      const cell = createBlock(`inputButton-col${perRow}`, key);
      this.element.append(cell);
    };
    this.element.style.setProperty('--keys-per-row', String(perRow));
    for (let index = 0; index < count; index++) {
      // Ready soon: a digit that is lost would make the PIN a wrong one.
      const key = new ActionButton({ onTap: onlyOpens(() => this.press(index)) });
      this.keys.push(key);
      addCell(key);
      if ((index + 1) % perRow === 0 && this.usesLineBreaks()) this.element.append(new LineBreak().element);
    }
    addCell(this.backspaceKey);
  }

  private press(index: number): void {
    // Looked up at the time of the tap, because the same key can stand for another character after
    // each press.
    const label = this.labels[index];
    // Comes before the check for room, so that a full password can still be cleared.
    if (label === CLEAR_ALL) this.clearAll();
    else if (label !== undefined && this.hasRoomAt(this.chosen.length)) this.choose([...this.chosen, label]);
  }

  private refresh(): void {
    const count = this.chosen.length;
    const labels = this.getKeyLabels(count);
    // Compares the arrays themselves, not their contents. On null, the old labels stay visible
    // while their keys are disabled below.
    if (labels && labels !== this.labels) this.showLabels(labels);
    this.keys.forEach((key, index) => {
      key.setEnabled(this.labels[index] === CLEAR_ALL ? count > 0 : labels !== null);
    });
    this.backspaceKey.setEnabled(count > 0);
    this.display.setValue('*'.repeat(count));
    // Comes last, so that listeners find the new value and display. It also fires for values set
    // by code.
    Field.fireChangeEvent(this);
  }

  private showLabels(labels: readonly string[]): void {
    this.labels = labels;
    this.keys.forEach((key, index) => {
      const label = labels[index] ?? '';
      if (label === CLEAR_ALL) {
        key.setText('');
        key.setClearAllIcon(Icon.CLEAR_ALL);
        key.setNoIconStyle();
        key.element.setAttribute('aria-label', message('UI.clearSelection'));
      } else {
        // The same key may have been the clearing key at the previous position, so its icon and
        // spoken label have to go.
        key.removeIcon();
        key.setText(label);
        key.element.removeAttribute('aria-label');
      }
    });
  }
}
