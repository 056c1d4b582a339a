/*
 * Draws a QR code for one principal, found in the stored user data by the value and type in the
 * page's parameters. The text to encode is kept in a field; draw() shows it as a label and as the
 * code, and choosing another account replaces it and draws again. Redrawing on resize and
 * listening for incoming payments last as long as the card is shown.
 */
import { Page } from '@/client/ui/Page';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { listen } from '@/client/widgets/core/WidgetEvent';
import { whileShown } from '@/client/widgets/core/whileShown';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { Account } from '@/rest/model/banking/Account';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';
import { isBlank } from '@/utils/MobileUtils';

/** How long an incoming payment is shown, in ms. */
const PAYMENT_DISPLAY_TIME = 15_000;

/** One of the user's identifications as a QR code, for a payer to scan. */
export class ViewUserIdentificationPage extends Page {
  protected override readonly floatsNotices = true;
  /**
   * Both parts must match, since principals of different types may share a value. Undefined if the
   * stored data have no such principal, in which case createWidget() throws.
   */
  private readonly principal = Configuration.getDataForUser()?.principalsAllowingQRCode?.find(
    ({ value, type }) =>
      value === this.parameters.getString('tokenValue') &&
      EntityHelper.matches(this.parameters.getString('tokenTypeId'), type),
  );
  private readonly code = element('div', 'qrContent');
  private readonly valueLabel = element('div', 'identificationValue');
  /**
   * Initialisers run from top to bottom, so this must stay below the principal that it reads.
   */
  private text = this.principal?.value ?? '';

  protected override readonly title = () => this.principal?.type?.name ?? '';

  protected override async createWidget(): Promise<Content> {
    if (!this.principal) {
      throw new UnsupportedMobileOperationException(message('GENERAL.error.noPrincipalsAllowingQRCode'));
    }
    const typeLabel = element('div', 'identificationType', this.getTitle());
    const card = createBlock('identificationCard', this.code, typeLabel, this.valueLabel);
    whileShown(card, () => {
      const stopRedrawing = listen(window, 'resize', () => this.draw());
      const payments = PushNotifications.addNewNotificationHandler(
        PAYMENT_DISPLAY_TIME,
        ['paymentReceived', 'allNonSmsPerformedPayments'],
        () => true,
      );
      // Undoes both registrations. Without it, each time the card is shown would add another
      // resize listener and another payment handler.
      return () => {
        stopRedrawing();
        payments.removeHandler();
      };
    });
    // The first drawing is awaited, so the page's content is returned with the code in place.
    // Later drawings, on resize or a changed account, run on their own.
    await this.wait(this.draw());
    // Other types have a value that no account could replace, so they get no choice.
    const accountChoice = this.principal.type?.internalName === 'accountNumber' && this.createAccountChoice();
    return column(new FormPanel(new HintField(messageHtml('USERS.paymentQrHint')), card, accountChoice));
  }

  private createAccountChoice(): Content | null {
    const accounts = Configuration.accounts ?? [];
    // A single account leaves nothing to choose.
    if (accounts.length < 2) return null;
    const field = new RadioButtonGroupField<Account>('account', {
      label: message('ACCOUNTS.account'),
      resolver: optionResolver(({ number, type }) => formatter().formatAccountName(number, type)),
      comparator: EntityHelper.areEquals,
      options: accounts.filter(({ number }) => !isBlank(number)),
    });
    // Selects the account whose number is being shown. If none matches, nothing is selected and
    // the code keeps the principal's own value.
    field.setValue(accounts.find(({ number }) => number === this.text) ?? null);
    field.addChangeHandler(() => {
      // Without a number in the selection, the former text stays, so the code doesn't lose its
      // content.
      this.text = field.getValue()?.number ?? this.text;
      void this.draw();
    });
    return field;
  }

  private async draw(): Promise<void> {
    this.valueLabel.textContent = this.text;
    await DeviceHelper.generateQrCode(this.code, this.text);
    // Waits for the code, because drawing it can change the height of the content.
    ScriptBridge.refreshScroll(false);
  }
}
