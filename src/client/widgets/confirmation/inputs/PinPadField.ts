/*
 * Turns the virtual keyboard into a keypad with one fixed layout, whose text is the bare digits
 * without a keyboard id.
 */
import type { Field } from '@/client/widgets/fields/Field';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { CLEAR_ALL, VirtualKeyboardField } from './VirtualKeyboardField';

/**
 * With the backspace key that the base class adds last, these eleven make four rows of three.
 */
const KEYS = [...'123456789', CLEAR_ALL, '0'];

/** The keypad of the device PIN. */
export class PinPadField extends VirtualKeyboardField {
  constructor(passwordInput: PasswordInput, display: Field<string>) {
    super(passwordInput, display);
    this.addStyleName('pinPad');
  }

  static createPinInput(maxLength: number): PasswordInput {
    return {
      allowedCredentials: ['pin'],
      passwordType: { maxLength, buttonsPerRow: 3, numberOfButtons: KEYS.length },
      buttons: [KEYS],
    };
  }

  override getText(): string | null {
    return this.chosen.join('') || null;
  }

  override setText(text: string | null): void {
    this.choose([...(text ?? '')]);
  }

  protected override getKeyLabels(position: number): readonly string[] | null {
    // Each position gets the same array, so the keys keep their labels. With a `maxLength` of 4,
    // position 4 gives null, which disables the digits.
    return this.hasRoomAt(position) ? super.getKeyLabels(0) : null;
  }

  protected override usesLineBreaks(): boolean {
    return false;
  }
}
