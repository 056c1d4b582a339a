/*
 * Turns the text of a payment code into a preview with a login form, and stores what happens after
 * the login. The text comes from the page's url parameter or from a new scan, and both go through
 * decodeUrl. It reads the code, which also sets the command for after the login, and then fills
 * the body with the details or, on an error, with a prompt to scan. An error is kept in a field
 * until the page is shown or the scan's callback reports it.
 */
import type { Parameters } from '@/client/model/Parameters';
import { selectedParty } from '@/client/model/payments/selectedParty';
import { MobileErrorHandler } from '@/client/ui/errors/MobileErrorHandler';
import { getTransactionAccount, isPaymentRequestKind } from '@/client/utils/compatibility/banking';
import { loadEasyInvoiceData } from '@/client/utils/compatibility/payments';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { isBreakdown, isValidationError } from '@/client/utils/errorQueries';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { EasyInvoiceData } from '@/rest/model/banking/PaymentData';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { InvalidAmountException, PaymentException } from '@/rest/model/errors/exceptions';
import { decodeEscapes } from '@/utils/decodeEscapes';
import { isBlank } from '@/utils/MobileUtils';
import { readPaymentCode } from '@/utils/scannedCode';
import { LoginForm } from '../login/LoginForm';
import { AbstractPaymentPage } from './AbstractPaymentPage';

/** The data of a scanned payment code, as far as a guest may see them. */
type Requested = EasyInvoiceData & { readonly description?: string };

/** Shows a guest the payment that a scanned code asks for, and continues with it after the login. */
export class QuickPaymentPage extends AbstractPaymentPage {
  protected override readonly title = 'LOGIN.quickPaymentHeading';
  protected override readonly floatsNotices = true;
  /**
   * One form serves all scans: a new code only replaces its command.
   */
  private readonly loginForm = new LoginForm();
  private readonly body = column();
  private readonly reading = this.createTurn();
  /** An error from before the page was visible, kept to be shown once it is. */
  private failure: unknown = null;

  /**
   * Waits for the code to be read, so the body is already filled when it is returned. A missing
   * url counts as a blank text and ends at the scan prompt, without rejecting, because decodeUrl
   * catches the error.
   */
  protected override async createWidget(): Promise<Content> {
    this.loginForm.showTitle(message('PAYMENTS.loginToContinueWithPayment'));
    await this.decodeUrl(this.parameters.getString('url') ?? '');
    return this.body;
  }

  override onShown(): void {
    this.tellFailure();
  }

  /**
   * Only prepares the login callback: nothing happens until the caller runs the returned function.
   */
  override handleUrl(command: string, parameters: Parameters): (() => void) | null {
    if (command !== 'identityProviderLogin') return null;
    return () => this.loginForm.handleIdentityProviderCallback(parameters.getString('result'));
  }

  /** Reads a scanned code, and drops everything that belongs to the previous one. */
  private async decodeUrl(text: string): Promise<void> {
    this.urlParameters = null;
    // Must come before the reading, which can throw before it sets a command. Otherwise the
    // command of the previous code would stay in the form.
    this.loginForm.setAfterLoginCommand(null);
    try {
      this.showDetails(await this.read(text));
    } catch (error) {
      // Errors outside these kinds get the general text for invalid data. That loses nothing for a
      // blank text or an invoice without "to", whose exceptions carry the same text.
      const hasOwnText =
        error instanceof InvalidAmountException || isValidationError(error) || isBreakdown(error);
      this.failure = hasOwnText ? error : invalidData();
      this.showScanPrompt();
    }
  }

  /**
   * Returns what can be shown before the login and sets the command for afterwards. For invoices
   * and tickets this happens only once the data has loaded, so a failed request leaves no command
   * behind.
   */
  private async read(text: string): Promise<Requested> {
    if (isBlank(text)) throw invalidData();
    const code = readPaymentCode(decodeEscapes(text));
    const turn = this.reading.renew();
    if (code.kind === 'principal') {
      // The party is handed over only when this command runs, so scanning alone doesn't change the
      // selected party.
      this.loginForm.setAfterLoginCommand(() => {
        selectedParty.give({ principal: text, principalType: '*' });
        Configuration.setCustomUrlScheme('MAKE_PAYMENT');
      });
      return {};
    }
    if (code.kind === 'invoice') {
      // readEasyInvoice also fills urlParameters, from which the link and the description below
      // are taken. It throws before the request if the amount is no plain number: "12.50" passes,
      // "1e3" doesn't.
      const invoice = await turn.load(loadEasyInvoiceData, this.readEasyInvoice(text), { progress: true });
      // Build a new link instead of following the scanned text. Links aren't decoded as scanned codes are, so the same
      // text could open another page.
      this.followAfterLogin(`pay?${new URLSearchParams([...(this.urlParameters ?? [])])}`);
      return { ...invoice, description: this.urlParameters?.get('description') };
    }
    const ticket = await turn.load(TicketsApi.viewTicket, { ticket: code.number }, { progress: true });
    this.followAfterLogin(`pay?ticket=${encodeURIComponent(code.number)}`);
    // The payee is on the "to" side of an ordinary payment, but on the "from" side of a payment
    // request, where the flag is true. ShownPayment picks its second party by the same rule.
    return { ...ticket, to: getTransactionAccount(ticket, isPaymentRequestKind(ticket, null))?.user };
  }

  private followAfterLogin(link: string): void {
    this.loginForm.setAfterLoginCommand(() => Configuration.setCustomUrlScheme(link));
  }

  private showDetails(requested: Requested): void {
    const format = formatter();
    const amount = formatMoney(requested.currency, requested.amount);
    const box = new DetailsBox({ title: message('PAYMENTS.requestedPayment') })
      .addRows(
        [message('PAYMENTS.amount'), amount],
        [message('PAYMENTS.to'), format.formatDisplayName(requested.to)],
      )
      .addCustomValues(requested.customValues);
    // A principal code yields an empty object, so the hint takes the place of the details. The box
    // is asked before the note is added, so a description alone doesn't count as content.
    const top = box.hasContent()
      ? box.addNote(requested.description)
      : new FormPanel(new HintField(message('PAYMENTS.furtherDetailsAfterLogin')));
    this.body.replaceChildren(top.element, this.loginForm.element);
  }

  /**
   * Replaces the login form as well, because there is no payment to continue with.
   */
  private showScanPrompt(): void {
    const hint = new FormPanel(new HintField(message('LOGIN.scanQrForQuickPayment')));
    const scan = new ActionPanel({ key: 'LOGIN.scanQr', onTap: () => this.scan() });
    this.body.replaceChildren(column(hint, scan));
  }

  private scan(): void {
    DeviceHelper.scanQrCode(async (text) => {
      await this.decodeUrl(text);
      // The page is already visible during a scan, so the error is told here instead of waiting
      // for onShown.
      this.tellFailure();
      ScriptBridge.refreshScroll(true);
    });
  }

  private tellFailure(): void {
    MobileErrorHandler.dispatch(this.failure, ContextAction.TICKET);
    // Without this, the same error would be dispatched again the next time the page is shown.
    this.failure = null;
  }
}

function invalidData(): PaymentException {
  return new PaymentException(message('PAYMENTS.error.invalidData'));
}
