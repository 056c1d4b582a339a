import { Icon } from '@/client/model/Icon';
import { SendMediumEnumTranslationHandler } from '@/client/utils/text/SendMediumEnumTranslationHandler';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import type { Registration } from '@/client/widgets/core/WidgetEvent';
import type { SendMediumEnum } from '@/rest/model/enums';
import { createTitle } from '../createTitle';
import { CodeField } from './CodeField';

export interface VerificationFieldOptions {
  /** How long the user has to wait before they can request another code. */
  readonly seconds?: number;
  /** Whether a code has been sent already, so that the countdown starts at once. */
  readonly isCountingAtStart?: boolean;
}

/** The box for a code that was sent by e-mail or SMS, and the button that requests another one. */
export class VerificationField extends CodeField<string> {
  private readonly sendButton: ActionButton;
  private readonly seconds: number;
  private sendCommand: (() => void) | null = null;

  constructor(
    medium: SendMediumEnum,
    { seconds = 30, isCountingAtStart = true }: VerificationFieldOptions = {},
  ) {
    super('verification', message('GENERAL.enterCode'));
    this.seconds = seconds;
    this.sendButton = new ActionButton({
      icon: medium === 'email' ? Icon.ENVELOPE : Icon.MOBILE,
      text: SendMediumEnumTranslationHandler.translate('SEND_CODE', medium),
      onTap: () => this.send(),
    });
    const title = createTitle(SendMediumEnumTranslationHandler.translate('CODE_VERIFICATION', medium));
    title.addStyleName('infoBoxSpace');
    this.box.setAutoComplete('one-time-code');
    this.element.append(title.element, this.box.element, this.sendButton.element);
    if (isCountingAtStart) this.restartCountdown();
  }

  override getValue(): string {
    return this.box.getText();
  }

  override setValue(text: string | null): void {
    this.box.setText(text);
  }

  /** The handler runs when the user has stopped typing for a moment. */
  override addChangeHandler(handler: () => void): Registration {
    return this.box.addInstantChangeHandler(handler);
  }

  setSendCommand(command: () => void): void {
    this.sendCommand = command;
  }

  restartCountdown(): void {
    if (this.seconds > 0) this.sendButton.startCountdown(this.seconds);
  }

  private send(): void {
    this.setValue(null);
    this.sendCommand?.();
  }
}
