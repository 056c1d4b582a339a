/*
 * Shows a message with a single button that just closes it.
 */
import { MessagePopup } from './MessagePopup';

export class AcceptPopup extends MessagePopup {
  constructor(message: string) {
    super(message, [{ key: 'UI.accept' }]);
  }
}
