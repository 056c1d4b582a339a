import { toPlainText } from '@/utils/toPlainText';
import { TextField } from './TextField';

/** A line for a code or a phone number: its digits can be typed in any script, and keyboards may add a blank. */
export class PlainTextField extends TextField {
  override getText(): string {
    return toPlainText(super.getText()).trim();
  }
}
