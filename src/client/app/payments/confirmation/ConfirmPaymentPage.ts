/*
 * Shows what is about to be paid or changed, obtains the credential and sends the order, then
 * presents the outcome. `createWidget` merges the page's parameters with the payment handed over.
 * From there, control runs from `next` through the credential step to `confirmPayment`, which may
 * wait for the card again before `send`. The result ends in `conclude` or `showUnknown`, and is
 * stored per history entry, so that a page opened again from the history shows the outcome instead
 * of the form. `confirmation` and `sent` are the state behind most of these steps.
 */
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Period } from '@/client/model/Period';
import { PaymentActionUsage } from '@/client/model/payments/PaymentAction';
import { AbstractNfcPage } from '@/client/ui/frames/AbstractNfcPage';
import { moveMoney } from '@/client/ui/frames/moveMoney';
import {
  createOutcome,
  getUnknownOutcome,
  type Outcome,
  showOutcome,
  showUnknownOutcome,
} from '@/client/ui/frames/showOutcome';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { isInvalidPassword, nullIfForbidden } from '@/client/utils/errorQueries';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { cleanHtml } from '@/client/utils/text/cleaner';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { onlyOpens } from '@/client/widgets/core/opens';
import { column } from '@/client/widgets/forms/column';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { TransactionKind } from '@/rest/model/enums';
import { isBlank } from '@/utils/MobileUtils';
import { PaymentActionTranslationHandler } from '../PaymentActionTranslationHandler';
import { clearHandOver, paymentToConfirm } from '../paymentToConfirm';
import { isPayerFirst } from '../receiving/counter';
import { ActionFields } from './ActionFields';
import { type Confirmation, isComplete, readPurpose } from './Confirmation';
import { getCredentialOptions } from './credentialOptions';
import { findObstacle } from './findObstacle';
import { findPlaceToCheck } from './findPlaceToCheck';
import { type Destination, type Ending, sendConfirmed } from './sendConfirmed';
import { type SentPayment, sentPayments } from './sentPayments';
import { createDetails, createHead, describeParties, formatTotal, getPaymentName } from './summary';

/**
 * Where a new payment may have begun. `leaveFlow` goes back to one of these instead of to a form
 * in between.
 */
const STARTS: readonly MobilePageAnchor[] = [
  'HOME',
  'RECEIVE_PAYMENT',
  'PAYMENTS',
  'CREATE_TICKET',
  'USER_PROFILE',
];

/**
 * The pages that lead here. After an unclear outcome, Back skips them: the filled form would look as if nothing had been
 * sent, and the next customer's card would pay.
 */
const FORMS: readonly MobilePageAnchor[] = [
  'MAKE_PAYMENT',
  'FINISH_RECEIVE_PAYMENT',
  'NFC_PAYMENT',
  'PAYMENT_PAYER_SELECT',
  'PAYMENT_PAYER_USER_SELECT',
  'PAYMENT_PAYER_CONTACT_SELECT',
  'PAYMENT_USER_SELECT',
  'PAYMENT_CONTACT_SELECT',
  'PAYMENT_PRINCIPAL_SELECT',
  'PAYMENT_ALLOWED_USER_SELECT',
];

/** Shows the server's preview, asks for the credential, and sends the payment only once. */
export class ConfirmPaymentPage extends AbstractNfcPage {
  private readonly credential = this.inputs.registerForm(new CredentialStep());
  private readonly primary = new ActionButton();
  /**
   * Holds only what the anchor and the parameters tell until `createWidget` or `createSentWidget`
   * replaces it.
   */
  private confirmation: Confirmation = readPurpose(this.anchor, this.parameters);
  private actionFields: ActionFields | null = null;
  /**
   * Null until the payment has gone out with a known or an unclear outcome. From then on, Back
   * leaves the whole flow instead of returning to the form.
   */
  private sent: SentPayment | null = null;
  /**
   * An empty parameter becomes null, which stands for a payment without a card. `readCardAgain`
   * also sets it to null while it waits.
   */
  private challenge = this.parameters.getTextOfPage('nfcChallenge') || null;
  /**
   * Never reset: it tells a challenge lost in a failed reading from a payment that never had one,
   * and changes how `send` treats a refused password.
   */
  private cardReauthenticated = false;

  /**
   * If there is a preview, it alone decides, even when it asks for no password. The separate input
   * serves actions without a preview, such as cancelling or changing the expiration date.
   */
  private get passwordInput(): PasswordInput | null {
    const { preview, confirmationPasswordInput } = this.confirmation;
    return (preview ? preview.confirmationPasswordInput : confirmationPasswordInput) ?? null;
  }

  /**
   * A function, because `confirmation` is replaced after the page is constructed.
   */
  protected override readonly title = () => {
    const { kind, action } = this.confirmation;
    const isRequest = kind === TransactionKind.PAYMENT_REQUEST;
    if (isRequest && !action) return message('PAYMENTS.confirmHeading.paymentRequest.EXPIRATION');
    const usage = isRequest
      ? PaymentActionUsage.CONFIRM_PAYMENT_REQUEST
      : PaymentActionUsage.CONFIRM_EXTERNAL_PAYMENT;
    return lookUp(PaymentActionTranslationHandler.resolveKey(usage, action) ?? 'PAYMENTS.confirmHeading');
  };

  /** Shows the outcome again. */
  protected override createSentWidget(): PageContent {
    const sent = sentPayments.get(this.entry);
    if (!sent) return this.leadBack();
    // Both fields must be restored before `getOutcome`, which takes the amount, the parties and
    // the places to go from them.
    this.sent = sent;
    this.confirmation = sent.confirmation;
    return column(createOutcome(this.getOutcome(sent)));
  }

  protected override createWidget(): PageContent {
    // The payment handed over is spread last, so its values win over those from the parameters.
    this.confirmation = {
      ...readPurpose(this.anchor, this.parameters),
      ...paymentToConfirm.take(this),
    };
    const { kind, preview, needsTap } = this.confirmation;
    if (!isComplete(this.confirmation)) {
      this.notificationHandler.deferToNextPage().showError(message('PAYMENTS.error.noPayment'));
      return element('div');
    }
    // Actions on a payment request or an external payment (`kind`) are always confirmed: the user can enter a date or
    // comments. Besides, `skipConfirmation` is meant for paying a request, but is also sent when the user denies it.
    const skips = preview?.skipConfirmation && !this.passwordInput && !needsTap && !kind;
    // Coming back must never pay: the server has refused the payment.
    if (skips && !this.entry.isRevisited) {
      // The form is built even though the payment goes out at once, since the outcome later takes
      // the place of `credential`. The password is null because this branch requires that none is
      // asked for.
      return { leadOn: () => this.confirmPayment(null), widget: this.createForm() };
    }
    if (!isBlank(preview?.confirmationMessage)) {
      this.notificationHandler.deferToNextPage().showInfo(cleanHtml(preview?.confirmationMessage));
    }
    return this.createForm();
  }

  protected override readonly onBack = () => this.goBack();

  private goBack(): void {
    if (this.sent) {
      this.getOutcome(this.sent).leave();
      return;
    }
    // If the payment form was skipped, there is none to return to, so Back leads to the payments
    // or to the home page.
    const hasNoForm = this.parameters.getBoolean('skippedMakePayment');
    this.navigation.back({ anchors: hasNoForm ? ['PAYMENTS', 'HOME'] : [] });
  }

  private createForm(): Content {
    const { confirmation } = this;
    const { kind } = confirmation;
    // A new payment has no kind, so `actionFields` stays null and `send` falls back to empty
    // comments and no date.
    this.actionFields = kind && new ActionFields(this.inputs, confirmation);
    this.credential.around(...createDetails(confirmation), this.actionFields, this.createActions());
    const body = column(createHead(confirmation), this.credential);
    if (kind) body.classList.add(`confirmPaymentPage-${kind}`);
    return body;
  }

  private createActions(): ActionPanel {
    const { parameters } = this;
    const { kind, ticket } = this.confirmation;
    const hasNoForm =
      parameters.getBoolean('skippedMakePayment') ||
      (parameters.getBoolean('skippedFinishReceive') && !isPayerFirst());
    const next = () => this.next();
    this.primary.setTextKey(this.passwordInput ? 'GENERAL.next' : 'PAYMENTS.confirm');
    // With a password to enter, this tap merely opens the credential step, and the payment follows
    // from there. Without one, the tap itself pays, so it isn't marked as harmless.
    this.primary.setClickHandler(this.passwordInput ? onlyOpens(next) : next);
    const actions = new ActionPanel(
      this.primary,
      !kind &&
        !ticket &&
        !hasNoForm && { key: 'PAYMENTS.modify', isSecondary: true, onTap: () => this.navigation.back() },
      { key: 'PAYMENTS.cancel', isSecondary: true, onTap: () => this.leaveFlow() },
    );
    actions.addStyleName('confirmActions');
    return actions;
  }

  private leaveFlow(): void {
    // An action returns to the page it was started from. A new payment skips its forms.
    this.navigation.back({ anchors: this.confirmation.kind ? [] : STARTS });
  }

  private next(): void {
    // The date is checked before the password is asked for, as the date field belongs to the form
    // that the credential step surrounds.
    if (!this.checkProcessDate()) return;
    const options = getCredentialOptions(this, this.confirmation);
    this.credential.run(this.passwordInput, (password) => this.confirmPayment(password), options);
  }

  private checkProcessDate(): boolean {
    this.inputs.clearValidationMarks();
    // A new payment has no action fields, and therefore nothing to validate.
    return this.actionFields?.validate() ?? true;
  }

  private async confirmPayment(confirmationPassword: string | null): Promise<void> {
    // The page waits for the card already.
    if (this.turn.isRunning) return;
    // A payment without a card, or with a challenge that is still valid, is sent straight away.
    // Otherwise it is sent only if the new reading succeeds.
    if (!this.needsCardAgain() || (await this.readCardAgain())) await this.send(confirmationPassword);
  }

  private needsCardAgain(): boolean {
    // Without a challenge, a card is needed only if an earlier reading was begun here and gave
    // none. With one, its age decides.
    return this.challenge === null ? this.cardReauthenticated : NfcHelper.isExpired();
  }

  private async readCardAgain(): Promise<boolean> {
    // Cleared before the wait: if the reading fails or is given up, the next confirmation asks for
    // the card again rather than using the expired challenge.
    this.challenge = null;
    this.cardReauthenticated = true;
    this.primary.setVisible(false);
    this.layout.pageSwitch.showAfterAll(this);
    this.notificationHandler.showError(message('PAYMENTS.error.challengeExpired'));
    // No step of the write: if the customer has left with the card, the user must be able to go back.
    const options = { waitForTag: true, popup: true };
    const token = await this.wait(NfcHelper.getInstance().startExternalAuthentication(options));
    // Kept even if the result below is false. A user who went back from the password and confirms
    // later needn't hold the card again while the challenge is valid.
    this.challenge = token?.challenge ?? null;
    // The user may have gone back from the password meanwhile.
    return token !== null && (!this.passwordInput || this.credential.isAsking());
  }

  private async send(confirmationPassword: string | null): Promise<void> {
    const { actionFields, challenge, confirmation } = this;
    // Read before sending, so a payment that starts just before midnight is remembered with the
    // day on which it started, even if its outcome comes after midnight.
    const dayBegin = DateHelper.getPresetPeriod(Period.TODAY).begin ?? null;
    const additions = { comments: actionFields?.getComments() ?? '', date: actionFields?.getDate() ?? null };
    const order = { ...confirmation, ...additions, challenge, confirmationPassword };
    // Keeps the result on the page and under its history entry. The mark on the entry has to go
    // together with the stored payment, from which `createSentWidget` rebuilds the outcome.
    const remember = (ending: SentPayment['ending']) => {
      this.sent = { confirmation, dayBegin, ending };
      sentPayments.set(this.entry, this.sent);
      this.entry.wasSent = true;
    };
    NfcHelper.stop();
    try {
      const ending = await moveMoney(this, sendConfirmed, order, {
        isOnce: Boolean(confirmation.kind ?? confirmation.ticket),
        findObstacle: () => findObstacle(confirmation),
        onUnknown: () => {
          // Has to come first: `showUnknown` looks for the place to check with the day stored
          // here.
          remember('unknown');
          this.showUnknown();
        },
      });
      remember(ending);
      await this.conclude(ending);
    } catch (error) {
      // After a second reading of the card, a wrong password gets a message of its own that tells
      // the user to restart the payment. Other errors, and a wrong password without such a
      // reading, go to the caller.
      if (!this.cardReauthenticated || !isInvalidPassword(error)) throw error;
      this.notificationHandler.showError(message('PAYMENTS.error.invalidCredentialsRestartPayment'));
    }
  }

  private async conclude({ status, text, needsNotice, isChangeOnly, destination }: Ending): Promise<void> {
    const { navigation, notificationHandler } = this;
    const { isReceiving } = this.confirmation;
    this.layout.pageSwitch.showAfterAll(this);
    if (!isChangeOnly) navigation.releaseKeptPages(this);
    clearHandOver();
    // The offer to store the password reads it from the form, so it must start before the outcome replaces the form.
    const offer = !isReceiving && !isChangeOnly && this.credential.offerToStorePassword();
    showOutcome(this, this.credential, { ...this.describe(destination), status, title: text });
    // The outcome is already visible while the user answers the offer. Moving on waits for the
    // answer.
    if (offer) await this.wait(offer);
    // Deferred, because `goTo` leaves this page right afterwards.
    if (needsNotice) notificationHandler.deferToNextPage().showInfo(text);
    this.goTo(destination);
  }

  private showUnknown(): void {
    showUnknownOutcome(this, this.credential, this.describeUnknown());
    this.layout.pageSwitch.showAfterAll(this);
    this.navigation.forgetForms(this, FORMS);
  }

  private getOutcome({ ending }: SentPayment): Outcome {
    if (ending === 'unknown') return getUnknownOutcome(this.describeUnknown());
    return { ...this.describe(ending.destination), status: ending.status, title: ending.text };
  }

  private describeUnknown(): Omit<Outcome, 'status' | 'title'> {
    const { kind, ticket } = this.confirmation;
    // An action or a ticket concerns one known transaction. For another new payment no transaction
    // is known yet, so the button speaks of the transactions in general.
    const key = (kind ?? ticket) ? 'PAYMENTS.viewTransaction' : 'PAYMENTS.viewTransactions';
    // The place found here decides whether there is a button at all. Tapping it searches again in
    // `check`, as a ticket must be looked up first.
    return this.describe(this.findPlaceToCheck(), key, () => this.check());
  }

  /** Somebody else may have paid the ticket. Then only the payer's own account tells whether they have paid, too. */
  private async check(): Promise<void> {
    const { confirmation } = this;
    const { ticket } = confirmation;
    // Without a ticket nothing is loaded, and the copy below, whose ticket is null, leads to the
    // same place as before.
    const seen = ticket && (await this.load(TicketsApi.viewTicket, { ticket }).catch(nullIfForbidden));
    this.goTo(this.findPlaceToCheck(seen ? confirmation : { ...confirmation, ticket: null }));
  }

  private findPlaceToCheck(confirmation = this.confirmation): Destination | null {
    return findPlaceToCheck(confirmation, this.sent?.dayBegin);
  }

  private describe(
    destination: Destination | null,
    key: PlainKey = 'PAYMENTS.viewTransaction',
    onTap: () => unknown = () => this.goTo(destination),
  ): Omit<Outcome, 'status' | 'title'> {
    const { confirmation } = this;
    return {
      amount: formatTotal(confirmation),
      ...describeParties(confirmation),
      name: getPaymentName(confirmation),
      next: destination && { key, onTap },
      leave: () => this.leaveFlow(),
    };
  }

  /** Leaves the confirmation page, and doesn't keep it in the history. */
  private goTo(destination: Destination | null): void {
    const { navigation } = this;
    // If an action was started from the very page to which it leads, going back avoids a second
    // copy of that page in the history. Without a destination, going back is all that is left.
    const isPageBefore = this.confirmation.kind && navigation.getPreviousAnchor() === destination?.anchor;
    if (!destination || isPageBefore) navigation.back();
    else {
      const { anchor, parameters } = destination;
      // Otherwise, Back would lead a shop through the payments of all its customers of the day.
      navigation.replace(anchor, parameters, anchor === 'PAYMENT_DETAILS');
    }
  }
}
