import { Icon } from '@/client/model/Icon';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { SendMediumEnumTranslationHandler } from '@/client/utils/text/SendMediumEnumTranslationHandler';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { OptionMode, SelectionOptionList } from '@/client/widgets/fields/selection/SelectionOptionList';
import { AuthApi } from '@/rest/api/access/AuthApi';
import type { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';

/**
 * Replaces the standard request for a code. Resolves to the recipient once the code is sent, or to an empty text if the
 * server doesn't name them. Then the typed code is cleared, the button offers to send the code again, and a notice names
 * the recipient, as after the standard request.
 */
export type SendOtpHandler = (medium: SendMediumEnum, phone: Phone | null) => Promise<string>;

export interface OtpSettings {
  /** Set if the code is sent to a payer instead of the logged user: returns the text of each send button. */
  readonly sendMediumLabel?: ((medium: SendMediumEnum) => string) | null;
  readonly otpChannel?: string | null;
  readonly sendOtpHandler?: SendOtpHandler | null;
  readonly mobilePhones?: readonly Phone[] | null;
}

const MEDIUMS = {
  email: {
    icon: Icon.AT,
    resendToPayer: 'UI.resendOtp.EMAIL_TO_PAYER',
    notice: 'UI.newOtpSentByEmail',
  },
  sms: {
    icon: Icon.SMS,
    resendToPayer: 'UI.resendOtp.SMS_TO_PAYER',
    notice: 'UI.newOtpSentBySms',
  },
} as const;

/** The buttons that request a one-time password, one for each medium. */
export class OtpSender extends AbstractWidget {
  private readonly buttons = new Map<SendMediumEnum, ActionButton>();
  private readonly turn = new Turn();

  /** @param clearCode clears the typed code, which is no longer valid once a new one was requested */
  constructor(
    mediums: readonly SendMediumEnum[],
    private readonly getSettings: () => OtpSettings,
    private readonly clearCode: () => void,
  ) {
    super();
    this.initWidget(element('div'));
    for (const medium of mediums) this.addButton(medium);
  }

  sendOtp(medium: SendMediumEnum): void {
    const phones = this.getSettings().mobilePhones ?? [];
    if (medium === 'sms' && phones.length > 1) this.choosePhone(phones);
    else void this.request(medium, null);
  }

  markOtpSent(medium: SendMediumEnum): void {
    const text = this.getSettings().sendMediumLabel
      ? message(MEDIUMS[medium].resendToPayer)
      : SendMediumEnumTranslationHandler.translate('RESEND_OTP', medium);
    this.buttons.get(medium)?.setText(text, medium);
  }

  private addButton(medium: SendMediumEnum): void {
    if (!(medium in MEDIUMS)) throw new Error(`Unknown send medium: ${medium}`);
    const { icon } = MEDIUMS[medium];
    const text =
      this.getSettings().sendMediumLabel?.(medium) ??
      SendMediumEnumTranslationHandler.translate('SEND_OTP', medium);
    const button = new ActionButton({ icon, text, id: medium, onTap: () => this.sendOtp(medium) });
    if (this.buttons.size === 0) button.addStyleName('inputButton-topSpace');
    this.buttons.set(medium, button);
    this.element.append(button.element);
  }

  private choosePhone(phones: readonly Phone[]): void {
    const list = new SelectionOptionList<Phone>();
    list.setOptionMode(OptionMode.SINGLE);
    list.setTitle(message('UI.sendOtp'));
    list.setConfirmText(message('UI.sendOtp'));
    list.setOptionResolver(optionResolver((phone) => phone.number ?? ''));
    list.setOptions(phones);
    list.renderOptions();
    list.selectIndex(0);
    list.addChangeHandler(() => void this.request('sms', list.getSelectedValues()[0] ?? null));
    list.setVisible(true);
  }

  private async request(medium: SendMediumEnum, phone: Phone | null): Promise<void> {
    if (this.turn.isRunning) return;
    const { sendOtpHandler = null } = this.getSettings();
    const sending = sendOtpHandler ? sendOtpHandler(medium, phone) : this.askServer(medium, phone);
    const recipients = await sending.catch((error: unknown) => {
      this.clearCode();
      throw error;
    });
    if (recipients === null) return;
    this.clearCode();
    this.markOtpSent(medium);
    shell().notices.showInfo(message(MEDIUMS[medium].notice, recipients));
  }

  /** Resolves to null if the server has sent the code to nobody. */
  private async askServer(medium: SendMediumEnum, phone: Phone | null): Promise<string | null> {
    const { otpChannel } = this.getSettings();
    const request = { otpChannel, medium, mobilePhones: phone?.id ? [phone.id] : null };
    return (await this.turn.load(AuthApi.newOtp, request, { progress: true }))?.join(', ') || null;
  }
}
