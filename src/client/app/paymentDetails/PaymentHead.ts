/*
 * Shows the top of the details in two independent parts: a mark, holding either a QR code or the
 * outcome, and below it the heading with the amount and a party. PaymentView calls the show
 * methods on each draw, and fadeOut when an event arrives, before the new state is drawn. The
 * outcome's text is kept only in the DOM and read back from there. The functions after the class
 * choose the heading first, then describe the party it names.
 */
import { CircleStatus } from '@/client/model/CircleStatus';
import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { speakView } from '@/client/widgets/core/speakView';
import { AccountWithNumberPanel } from '@/client/widgets/display/AccountWithNumberPanel';
import { CircleBox } from '@/client/widgets/display/CircleBox';
import { DetailsHead, type DetailsHeadOptions, type Party } from '@/client/widgets/display/DetailsHead';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { ThumbnailHolder } from '@/client/widgets/images/ThumbnailHolder';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { AccountKind, ExternalPaymentStatusEnum, TransactionKind } from '@/rest/model/enums';
import { encodeKey } from '@/utils/encodeKey';
import { firstPresent } from '@/utils/MobileUtils';
import { getPaymentStatus, isLiveTicket, type Outcome } from './outcomes';
import type { PaymentParty, ShownPayment } from './ShownPayment';

/** The top of a payment's details: its status, its amount, and the payer or the payee. */
export class PaymentHead extends AbstractWidget {
  private readonly mark = element('div', 'paymentMark');
  private readonly parties = new DetailsHead();

  constructor(private readonly shown: ShownPayment) {
    super();
    this.initWidget(createBlock('', this.mark, this.parties));
    // The role makes the mark a live region, so screen readers announce what is put into it. The
    // element itself must therefore stay, and only its children are replaced.
    this.mark.setAttribute('role', 'status');
  }

  /** The text of the outcome on screen. */
  get outcome(): string | null {
    // Null while the mark is empty or holds a QR code, as neither contains a circle's title.
    // PaymentView.show compares this value before and after drawing to see whether the outcome has
    // changed.
    return this.mark.querySelector('.circleBoxTitle')?.textContent ?? null;
  }

  showQrCode(ticketNumber: string): void {
    const code = new ThumbnailHolder(true);
    code.element.setAttribute('role', 'img');
    code.element.setAttribute('aria-label', message('TICKETS.scanToMakePayment'));
    code.loadImage(`${ContentHelper.getApiUrl(`tickets/${encodeKey(ticketNumber)}/qr-code`)}?size=large`);
    // PaymentView.draw doesn't call showOutcome after showing a code, so a fade that has begun
    // must be ended here too.
    this.mark.classList.remove('paymentMark-fading');
    this.mark.replaceChildren(createBlock('ticketQrCode', code));
  }

  /** Fades the old outcome out until the next one is shown. */
  fadeOut(): void {
    this.mark.classList.add('paymentMark-fading');
  }

  showOutcome(outcome: Outcome | null): void {
    // Must come before the early return: an event that leaves the text unchanged would otherwise
    // leave the mark faded.
    this.mark.classList.remove('paymentMark-fading');
    // A screen reader would say the same again.
    if (outcome?.text === this.outcome) return;
    // Clearing comes before the test for null, so that null also removes an old outcome or a QR
    // code.
    this.mark.replaceChildren();
    if (!outcome) return;
    const circle = new CircleBox();
    // The circle is labelled with the outcome's own text, whatever its status. The outcome getter
    // reads this label back.
    circle.setStatusLabelResolver({ getText: () => outcome.text });
    circle.setStatus(outcome.status);
    this.mark.append(circle.element);
  }

  /** Lets a screen reader say how the payment has ended. */
  focusOutcome(): void {
    if (this.outcome) speakView(this.element, this.outcome);
  }

  showParties(): void {
    this.parties.show(describeParties(this.shown));
  }
}

/** The amount, and the party that the user doesn't know already: for users who take no part in the payment, both. */
export function describeParties(shown: ShownPayment): DetailsHeadOptions {
  const heading = chooseHeading(shown);
  // Without a heading, or without anything to show for its party, the head stays empty: no amount
  // and no payer either.
  const party = heading && createParty(shown, heading.party);
  if (!heading || !party) return {};
  const { account, name, user } = shown.payerOfOthers ?? {};
  // The payer's given name is preferred, then the user's display name, then the name of the
  // account type. If all three are missing, the payer line is left out.
  const owner = firstPresent(name, formatter().formatDisplayName(user), account?.type?.name);
  const payer = owner && `${message('PAYMENTS.awaitingAuthorizationBy.payer')}: ${owner}`;
  return { heading: messageHtml(heading.key, shown.amountText), party, payer };
}

function createParty(
  { isSelf, kind, transaction }: ShownPayment,
  { account, name, user }: PaymentParty,
): Party | null {
  const onTap = user && (() => ProfileLink.navigateToProfile(user));
  // Accounts are tested before users: between the user's own accounts, or with a system account,
  // the account tells more than its owner. If both conditions hold, the icon for own accounts
  // wins.
  if (account && (isSelf || account.kind === AccountKind.SYSTEM)) {
    const icon = isSelf ? Icon.ACCOUNTS : Icon.SYSTEM_PAYMENT;
    return { picture: { icon }, name: new AccountWithNumberPanel(account, name), onTap };
  }
  if (user)
    return {
      picture: pictureOf(user),
      name: firstPresent(name, formatter().formatDisplayName(user)),
      onTap,
    };
  const isExternal = kind === TransactionKind.EXTERNAL_PAYMENT;
  // An external payee has no user yet, so the value the payment was addressed to stands in for a
  // name.
  return isExternal ? { picture: { icon: Icon.USER }, name: transaction?.toPrincipalValue } : null;
}

/** The heading, such as "Paid 5.00 to", and the party whose name follows it. */
function chooseHeading(shown: ShownPayment) {
  const { transaction = {}, first, second } = shown;
  // Unpaid tickets are handled first, so one that is also a payment request doesn't reach the next
  // test. A ticket that is no longer live gets no heading.
  if (shown.isUnpaidTicket) {
    return isLiveTicket(transaction) ? ({ key: 'PAYMENTS.paymentTo', party: second } as const) : null;
  }
  if (shown.isPaymentRequest) {
    return shown.isFirstMe
      ? ({ key: 'PAYMENTS.requestedTo', party: second } as const)
      : ({ key: 'PAYMENTS.requestedFrom', party: first } as const);
  }
  // "Paid" and "received" are only used for a payment that has gone through completely.
  const isPaid = !shown.isScheduled && !shown.isRecurring && hasGoneThrough(shown);
  // Only someone who is purely the receiver sees "from" and the first party. The payer, an
  // onlooker and a user paying between own accounts see "to" and the second party.
  return shown.isSecondMe && !shown.isSelf
    ? ({ key: isPaid ? 'PAYMENTS.receivedFrom' : 'PAYMENTS.paymentFrom', party: first } as const)
    : ({ key: isPaid ? 'PAYMENTS.paidTo' : 'PAYMENTS.paymentTo', party: second } as const);
}

function hasGoneThrough({ transaction = {} }: ShownPayment): boolean {
  if (transaction.externalPaymentStatus === ExternalPaymentStatusEnum.PENDING) return false;
  // Both the payment and the transaction nested in it must be accepted. Where none is nested, an
  // empty object is checked instead, so this relies on getPaymentStatus accepting one.
  return [transaction, transaction.transaction ?? {}].every(
    (one) => getPaymentStatus(one) === CircleStatus.ACCEPTED,
  );
}
