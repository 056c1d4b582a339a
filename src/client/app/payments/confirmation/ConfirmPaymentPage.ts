import { CircleStatus } from '@/client/model/CircleStatus';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { PaymentActionUsage } from '@/client/model/PaymentAction';
import { PaymentFlow } from '@/client/model/PaymentFlow';
import { AbstractNfcPage } from '@/client/ui/frames/AbstractNfcPage';
import { createOutcome } from '@/client/ui/frames/createOutcome';
import type { PageConfiguration } from '@/client/ui/PageConfiguration';
import { withoutWayBack } from '@/client/ui/withoutWayBack';
import { isInvalidPassword, isRefusal } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import type { Optional } from '@/client/widgets/core/parts';
import { column } from '@/client/widgets/forms/column';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { TransactionKind } from '@/rest/model/enums';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { PaymentActionTranslationHandler } from '../PaymentActionTranslationHandler';
import { clearHandOver, type PaymentToConfirm, paymentToConfirm } from '../paymentToConfirm';
import { ActionFields } from './ActionFields';
import { type Confirmation, isComplete, readPurpose } from './Confirmation';
import { getCredentialOptions } from './credentialOptions';
import { findPlaceToCheck } from './lostAnswer';
import { type Destination, type Outcome, sendConfirmed } from './sendConfirmed';
import { createDetails, createHead, describeParty, formatTotal } from './summary';

const STARTS: readonly MobilePageAnchor[] = [
  'HOME',
  'RECEIVE_PAYMENT',
  'PAYMENTS',
  'CREATE_TICKET',
  'USER_PROFILE',
];

/** What was sent and not refused. No page confirms it again, also none that is built anew from the history. */
const sent = new WeakSet<PaymentToConfirm>();

/** Shows what the server has previewed, asks for the credential, and sends it: once. */
export class ConfirmPaymentPage extends AbstractNfcPage {
  private readonly credential = new CredentialStep();
  private readonly primary = new ActionButton({ onTap: () => this.next() });
  private handedOver: PaymentToConfirm = {};
  private confirmation: Confirmation = readPurpose(this.anchor, this.parameters);
  private actionFields: ActionFields | null = null;
  /** The payment is made while the page stays unseen. */
  private skipsConfirmation = false;
  /** From the confirmation until it is refused; after any other end for good. */
  private inProgress = false;
  private challenge = firstPresent(this.parameters.getString('nfcChallenge')) || null;
  private cardReauthenticated = false;

  private get passwordInput(): PasswordInput | null {
    const { preview, confirmationPasswordInput } = this.confirmation;
    return (preview ? preview.confirmationPasswordInput : confirmationPasswordInput) ?? null;
  }

  override getTitle(): string {
    const { kind, action } = this.confirmation;
    const isRequest = kind === TransactionKind.PAYMENT_REQUEST;
    if (isRequest && !action) return message('PAYMENTS.confirmHeading.paymentRequest.EXPIRATION');
    const usage = isRequest
      ? PaymentActionUsage.CONFIRM_PAYMENT_REQUEST
      : PaymentActionUsage.CONFIRM_EXTERNAL_PAYMENT;
    return lookUp(PaymentActionTranslationHandler.resolveKey(usage, action) ?? 'PAYMENTS.confirmHeading');
  }

  protected override createWidget(): Content {
    this.handedOver = paymentToConfirm.take(this) ?? {};
    const confirmation = { ...readPurpose(this.anchor, this.parameters), ...this.handedOver };
    const { kind, preview, needsTap } = confirmation;
    this.confirmation = confirmation;
    if (!isComplete(confirmation) || sent.has(this.handedOver)) {
      this.notificationHandler.deferToNextPage().showError(message('PAYMENTS.error.noPayment'));
      return element('div');
    }
    // An action has fields to fill, and a request that is to be denied is previewed like one that is to be paid.
    this.skipsConfirmation = preview?.skipConfirmation === true && !this.passwordInput && !needsTap && !kind;
    if (!this.skipsConfirmation && preview?.confirmationMessage?.trim()) {
      this.notificationHandler.deferToNextPage().showInfo(preview.confirmationMessage);
    }
    this.actionFields = kind && new ActionFields(this, confirmation);
    this.credential.around(...createDetails(confirmation), this.actionFields, this.createActions());
    const body = column(createHead(confirmation), this.credential);
    if (kind) body.classList.add(`confirmPaymentPage-${kind}`);
    return body;
  }

  override getPageConfiguration(): PageConfiguration | null {
    return this.skipsConfirmation ? { becomesCurrent: false, showsWidget: false } : null;
  }

  override onShown(): void {
    if (this.skipsConfirmation) this.confirmPayment(null);
  }

  override getBackAction(): (() => void) | null {
    if (!this.parameters.getBoolean('skippedMakePayment')) return null;
    return () => this.navigation.back({ anchors: ['PAYMENTS', 'HOME'] });
  }

  private createActions(): ActionPanel {
    const { parameters } = this;
    const { kind, ticket } = this.confirmation;
    const hasNoForm =
      parameters.getBoolean('skippedMakePayment') ||
      (parameters.getBoolean('skippedFinishReceive') &&
        Configuration.getPaymentFlow() !== PaymentFlow.USER_FIRST);
    this.primary.setTextKey(this.passwordInput ? 'GENERAL.next' : 'PAYMENTS.confirm');
    const actions = new ActionPanel(
      this.primary,
      !kind && !ticket && !hasNoForm && secondary('PAYMENTS.modify', () => this.navigation.back()),
      secondary('PAYMENTS.cancel', () => this.leaveFlow()),
    );
    actions.addStyleName('confirmActions');
    return actions;
  }

  private leaveFlow(): void {
    this.navigation.back({ anchors: this.confirmation.kind ? [] : STARTS });
  }

  private next(): void {
    if (this.inProgress || !this.checkProcessDate()) return;
    const options = getCredentialOptions(this, this.confirmation);
    this.credential.run(this.passwordInput, (password) => this.confirmPayment(password), options);
  }

  private checkProcessDate(): boolean {
    this.clearValidationMarks();
    return this.actionFields?.validate() ?? true;
  }

  private async confirmPayment(confirmationPassword: string | null): Promise<void> {
    if (this.inProgress || this.isWriting()) return;
    if (this.passwordInput && isBlank(confirmationPassword)) {
      this.notificationHandler.showError(message('PAYMENTS.error.noTransactionPassword'));
      return;
    }
    this.inProgress = true;
    if (this.needsCardAgain() && !(await this.readCardAgain())) {
      this.inProgress = false;
      return;
    }
    const outcome = await this.send(confirmationPassword);
    if (outcome) await this.conclude(outcome);
  }

  private needsCardAgain(): boolean {
    return this.challenge === null ? this.cardReauthenticated : NfcHelper.isExpired();
  }

  private async readCardAgain(): Promise<boolean> {
    this.challenge = null;
    this.cardReauthenticated = true;
    this.primary.setVisible(false);
    this.stopSkipping();
    this.notificationHandler.showError(message('PAYMENTS.error.challengeExpired'));
    const token = await NfcHelper.getInstance().startExternalAuthentication({
      waitForTag: true,
      popup: true,
    });
    this.challenge = token?.challenge ?? null;
    return token !== null;
  }

  /** Null or a thrown error when it didn't succeed. */
  private async send(confirmationPassword: string | null): Promise<Outcome | null> {
    const { actionFields, challenge, handedOver } = this;
    const additions = { comments: actionFields?.getComments() ?? '', date: actionFields?.getDate() ?? null };
    const order = { ...this.confirmation, ...additions, challenge, confirmationPassword };
    this.notificationHandler.hideNotice();
    NfcHelper.stop();
    sent.add(handedOver);
    try {
      return await withoutWayBack(this.write(sendConfirmed, order, { lateNotice: null }));
    } catch (error) {
      if (!isRefusal(error)) return this.showLostAnswer(error);
      sent.delete(handedOver);
      this.inProgress = false;
      if (!this.cardReauthenticated || !isInvalidPassword(error)) throw error;
      this.notificationHandler.showError(message('PAYMENTS.error.invalidCredentialsRestartPayment'));
      return null;
    }
  }

  private async conclude({ status, text, needsNotice, isChangeOnly, destination }: Outcome): Promise<void> {
    const { navigation, notificationHandler } = this;
    const { kind, isReceiving } = this.confirmation;
    if (kind) navigation.markKeptPagesForUpdate();
    if (!isChangeOnly) navigation.releaseKeptPages();
    if (!this.layout.isTurnOf(this)) {
      this.showOutcome(status, text);
      notificationHandler.showInfo(text);
      return;
    }
    clearHandOver();
    const goOn = () => this.goTo(destination);
    this.stopSkipping();
    // The offer takes the password out of its form, before that goes.
    const offer = !isReceiving && !isChangeOnly && this.credential.offerToStorePassword();
    this.showOutcome(
      status,
      text,
      destination && new ActionButton({ key: 'PAYMENTS.viewTransaction', onTap: goOn }),
    );
    navigation.setBackAction(() => this.leaveFlow());
    if (offer) await this.wait(offer);
    if (needsNotice) notificationHandler.deferToNextPage().showInfo(text);
    goOn();
  }

  /** Nobody knows whether the money has moved: the user is sent to look, before he tries again. */
  private showLostAnswer(error: unknown): null {
    const text = message('PAYMENTS.shareSubject');
    const place = this.confirmation.kind ? null : findPlaceToCheck(this.confirmation);
    const check =
      place && new ActionButton({ key: 'PAYMENTS.viewTransactions', onTap: () => this.goTo(place) });
    this.navigation.markKeptPagesForUpdate();
    this.showOutcome(CircleStatus.WAITING, text, check);
    if (this.layout.isTurnOf(this)) {
      this.stopSkipping();
      throw error;
    }
    this.notificationHandler.showWarning([text, formatTotal(this.confirmation)].filter(Boolean).join(': '));
    return null;
  }

  private showOutcome(status: CircleStatus, title: string, button?: Optional<ActionButton>): void {
    const head = { title, amount: formatTotal(this.confirmation), party: describeParty(this.confirmation) };
    const close = secondary('UI.close', () => this.leaveFlow());
    this.credential.close();
    this.widget?.replaceChildren(createOutcome(status, head, button, close));
    if (this.layout.isTurnOf(this)) ScriptBridge.refreshScroll(true);
  }

  /** From now on this page, and not the form before it, is what stays when the next one fails to load. */
  private stopSkipping(): void {
    if (!this.skipsConfirmation) return;
    this.skipsConfirmation = false;
    this.layout.endPageLoad(false, true, this);
  }

  /** The confirmation doesn't stay in the history. */
  private goTo(destination: Destination | null): void {
    const { navigation } = this;
    const isPageBefore = this.confirmation.kind && navigation.getPreviousAnchor() === destination?.anchor;
    if (!destination || isPageBefore) navigation.back();
    else navigation.replace(destination.anchor, destination.parameters);
  }
}

function secondary(key: PlainKey, onTap: () => void): ActionButton {
  return new ActionButton({ key, isSecondary: true, onTap });
}
