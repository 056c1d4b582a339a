/*
 * Decides which buttons a payment gets, from its kind, its state, the permissions sent with it and
 * those of the user. The constructor collects the menu from several methods, each covering one
 * aspect, and puts the decisions on a payment request or external payment into a separate panel.
 * The methods return lists in which a button that doesn't apply is a falsy entry, so conditions
 * can be written in place. Taps lead to other pages, share or print the payment, or call
 * PaymentActions, which does the actual changing.
 */
import { OperationsHelper } from '@/client/app/operations/OperationsHelper';
import { addToContacts } from '@/client/app/users/contacts/addToContacts';
import { Icon } from '@/client/model/Icon';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { getLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { canViewProfile } from '@/client/utils/compatibility/users';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { opens } from '@/client/widgets/core/opens';
import { type Optional, present } from '@/client/widgets/core/parts';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { PrintHelper } from '@/client/widgets/print/PrintHelper';
import { host } from '@/host/HostLibrary';
import type { Transaction, Transfer } from '@/rest/model/banking/Transaction';
import {
  ExternalPaymentStatusEnum,
  MobileAppOperationEnum,
  OperationScopeEnum,
  PaymentRequestStatusEnum,
  TicketStatusEnum,
  TransactionKind,
  TransactionSubjectsEnum,
} from '@/rest/model/enums';
import { isLiveTicket } from './outcomes';
import type { PaymentActions, PlanChange } from './PaymentActions';
import { isAccountOwner, type ShownPayment } from './ShownPayment';
import { sharePayment, shareTicket } from './sharePayment';

/**
 * Entries may be falsy, as in "condition && button". Code that counts the buttons has to filter
 * them with present first.
 */
type Buttons = readonly Optional<ActionButton>[];

const { BOTH, FROM, TO } = TransactionSubjectsEnum;

const may = (operation: MobileAppOperationEnum) => MobilePermissions.hasPermission(operation);
/**
 * A function, so the platform is asked when a button is built and not when the module loads.
 */
const shareIcon = () => (host.isIos() ? Icon.IOS_SHARE : Icon.SHARE);
const entry = (icon: Icon, key: PlainKey, onTap: () => void) => new ActionButton({ icon, key, onTap });

/**
 * Builds a button that opens a page. The values are fixed when the button is built, and handed to
 * the page on a tap.
 */
function link(
  icon: Icon,
  key: PlainKey,
  anchor: MobilePageAnchor,
  values: Record<string, string | undefined> = {},
): ActionButton {
  return entry(
    icon,
    key,
    opens(anchor, () => values),
  );
}

/** What can be done with a payment: decisions as large buttons, all else as a menu. */
export class PaymentButtons {
  readonly menu: MenuList;
  readonly decisions: ActionPanel | null;
  /**
   * This button and the three below are kept as fields, ready for the methods that choose among
   * them. Their callbacks read the payment only when they are used.
   */
  private readonly refresh = entry(Icon.RETRY, 'TICKETS.refresh', () => getLayout().reload());
  private readonly shareTicket = entry(shareIcon(), 'TICKETS.shareUrl', () => shareTicket(this.shown));
  private readonly viewTransaction = entry(Icon.RECEIPT, 'PAYMENTS.viewTransaction', () =>
    shell().navigation.open('TRANSACTION_DETAILS', { id: this.shown.transaction?.transaction?.id }),
  );
  private readonly print = PrintHelper.createPrintButton((builder) =>
    builder.addPaymentReceipt(this.shown.receipt),
  );

  constructor(
    private readonly page: Page,
    private readonly shown: ShownPayment,
    private readonly actions: PaymentActions,
  ) {
    const { transaction = {}, transfer } = shown;
    // The order of the spreads is the order in the menu: first what suits the way the page was
    // opened, then plan, transaction and transfer, and printing at the end. Printing is left out
    // for a ticket that is shown unpaid.
    this.menu = new MenuList([
      ...this.forOpening(transaction),
      ...this.forPlan(transaction),
      ...this.forTransaction(transaction),
      ...(transfer ? this.forTransfer(transfer) : []),
      !(shown.showsTicket && shown.isUnpaidTicket) && this.print,
    ]);
    // Filtered before counting, because falsy entries would otherwise make an empty panel look
    // filled.
    const decisions = present(this.createDecisions(transaction));
    this.decisions = decisions.length > 0 ? new ActionPanel(...decisions) : null;
  }

  /**
   * The order of the checks matters. A ticket shown as a result must be caught before the general
   * case for results, and external payments get no buttons here as results. Outside of results, a
   * payment request links to its transaction once processed, and any other payment offers the
   * profile of the other user.
   */
  private forOpening(transaction: Transaction): Buttons {
    const { isResult, showsTicket, isPaymentRequest, kind } = this.shown;
    if (isResult && showsTicket) return this.forTicket(transaction);
    if (isResult) return kind === TransactionKind.EXTERNAL_PAYMENT ? [] : this.forResult(transaction);
    if (!isPaymentRequest) return [this.createProfileButton()];
    return [transaction.paymentRequestStatus === PaymentRequestStatusEnum.PROCESSED && this.viewTransaction];
  }

  private forTicket(ticket: Transaction): Buttons {
    const { showsCode, isUnpaidTicket } = this.shown;
    // Returns to the page for creating tickets, or opens it if there is none to go back to.
    const again = () => shell().navigation.backOrOpen('CREATE_TICKET');
    return [
      isLiveTicket(ticket) && this.refresh,
      showsCode && this.shareTicket,
      entry(Icon.TICKET, 'TICKETS.generateNewQr', again),
      !isUnpaidTicket && this.viewTransaction,
    ];
  }

  /**
   * Builds the menu shown right after a payment. Adding a contact is offered only for BOTH or TO,
   * because createContactButton adds the second party. In the mode for points of sale the last
   * entry leads to the list of transactions, otherwise to the user's account.
   */
  private forResult({ ticketStatus, usersWhichCanAddToContacts: addable }: Transaction): Buttons {
    const home = entry(Icon.HOME, 'UI.backToHome', () => shell().navigation.back({ anchors: ['HOME'] }));
    home.addStyleName('inputButton-home');
    return [
      ticketStatus === TicketStatusEnum.APPROVED && this.refresh,
      home,
      (addable === BOTH || addable === TO) && this.createContactButton(),
      ...this.forNextPayment(),
      Configuration.isPosMode()
        ? link(Icon.TRANSACTIONS, 'PAYMENTS.viewTransactions', 'TRANSACTIONS')
        : this.createAccountButton(),
    ];
  }

  /** The buttons for another payment. If the user has just received one, receiving comes first, otherwise paying. */
  private forNextPayment(): Buttons {
    const { second, isReceiving, isPaymentRequest } = this.shown;
    // Receiving needs another user on the second side, so it is left out when that side is a
    // system account.
    const receive =
      second.user &&
      may(MobileAppOperationEnum.RECEIVE_PAYMENT) &&
      link(
        Icon.PAY,
        isReceiving ? 'PAYMENTS.receiveNewPayment' : 'PAYMENTS.receivePayment',
        'RECEIVE_PAYMENT',
      );
    // The permission depends on the second side: paying a user and paying the system are separate
    // operations.
    const pay =
      may(
        second.user ? MobileAppOperationEnum.MAKE_USER_PAYMENT : MobileAppOperationEnum.MAKE_SYSTEM_PAYMENT,
      ) &&
      link(
        Icon.PAY,
        isReceiving || isPaymentRequest ? 'PAYMENTS.makePayment' : 'PAYMENTS.makeNewPayment',
        'PAYMENTS',
      );
    // After receiving 'PAYMENTS.receiveNewPayment' comes first and 'PAYMENTS.makePayment' second.
    // After an ordinary payment 'PAYMENTS.makeNewPayment' leads, followed by
    // 'PAYMENTS.receivePayment'.
    return isReceiving ? [receive, pay] : [pay, receive];
  }

  private createContactButton(): Optional<ActionButton> {
    const { id, display = '' } = this.shown.second.user ?? {};
    if (!id) return null;
    const button = entry(Icon.ADD, 'USERS.addToContacts', () =>
      addToContacts(this.page, id, display, () => {
        // Runs once the contact has been added. The button has done its work, and the scroll area
        // is refreshed because the menu has lost an entry.
        button.setVisible(false);
        ScriptBridge.refreshScroll(false);
      }),
    );
    return button;
  }

  private createAccountButton(): Optional<ActionButton> {
    const { transfer, isSecondMe } = this.shown;
    // The user's own side of the transfer: the receiving account if the second party is the user,
    // otherwise the paying one.
    const account = isSecondMe ? transfer?.to : transfer?.from;
    const typeId = account?.type?.id;
    // Accounts are compared by the id of their type. The check for undefined is needed because an
    // own account without a type would otherwise equal a transfer's account without one.
    const isOwn = typeId !== undefined && Configuration.accounts?.some(({ type }) => type?.id === typeId);
    return (
      isOwn &&
      link(Icon.ACCOUNTS, 'PAYMENTS.viewAccount', 'ACCOUNT_DETAILS', {
        id: account?.id,
        typeId,
      })
    );
  }

  private createProfileButton(): Optional<ActionButton> {
    const { first, second, transfer, transaction, isSecondMe } = this.shown;
    const isPayer = isAccountOwner(first.user);
    // A profile makes sense only between two users of whom the viewer is one. Payments with a
    // system account, or seen by a third person, get no button.
    if (!first.user || !second.user || !(isPayer || isSecondMe)) return null;
    // Picks the other party and its side. A payer sees the second user and needs BOTH or TO; a
    // receiver sees the first user and needs BOTH or FROM.
    const [other, side] = isPayer ? [second.user, TO] : [first.user, FROM];
    const viewable = transfer?.usersWhichCanViewProfile ?? transaction?.usersWhichCanViewProfile;
    return (
      may(MobileAppOperationEnum.VIEW_USER_PROFILE) &&
      canViewProfile(second.user) &&
      (viewable === BOTH || viewable === side) &&
      link(Icon.PROFILE, 'PAYMENTS.toUserProfile', 'USER_PROFILE', { id: other.id })
    );
  }

  private forPlan(transaction: Transaction): Buttons {
    // At most the permissions that match the kind of the payment are read; for the other kind the
    // value is null, and its buttons drop out.
    const scheduled = this.shown.isScheduled ? transaction.scheduledPaymentPermissions : null;
    const recurring = this.shown.isRecurring ? transaction.recurringPaymentPermissions : null;
    // A single installment has no row with buttons, since InstallmentsSimpleList doesn't list it,
    // so processing it is offered in this menu.
    const only = scheduled && transaction.installments?.length === 1 ? transaction.installments[0] : null;
    // The name serves as both the text of the button and the key of the operation in
    // PaymentActions.
    const change = (icon: Icon, name: PlanChange) => entry(icon, name, () => this.actions.changePlan(name));
    return [
      scheduled?.block && change(Icon.BLOCK, 'PAYMENTS.blockScheduling'),
      scheduled?.unblock && change(Icon.UNBLOCK, 'PAYMENTS.unblockScheduling'),
      scheduled?.cancel && change(Icon.CANCEL, 'PAYMENTS.cancelScheduled'),
      scheduled?.settle && change(Icon.CIRCLE_TICK, 'PAYMENTS.settleScheduled'),
      only?.canProcess &&
        entry(Icon.PLAY, 'PAYMENTS.processScheduled', () => this.actions.processScheduled(only)),
      recurring?.block && change(Icon.BLOCK, 'PAYMENTS.blockRecurring'),
      recurring?.unblock && change(Icon.UNBLOCK, 'PAYMENTS.unblockRecurring'),
      recurring?.cancel && change(Icon.CANCEL, 'PAYMENTS.cancelRecurring'),
    ];
  }

  /**
   * The feedback page gets the id of existing feedback, or the id of the transaction when there is
   * none yet.
   */
  private forTransaction({ id, externalPaymentStatus, feedback, feedbackPermissions }: Transaction): Buttons {
    return [
      externalPaymentStatus === ExternalPaymentStatusEnum.PROCESSED && this.viewTransaction,
      feedbackPermissions?.give &&
        link(
          Icon.FEEDBACK,
          'REFERENCES.paymentFeedback',
          'FEEDBACK_DETAILS',
          feedback ? { id: feedback.id } : { transactionId: id },
        ),
    ];
  }

  private forTransfer(transfer: Transfer): Buttons {
    const { id = '', chargedBackBy, chargebackOf, canChargeback, operations } = transfer;
    const vouchers = transfer.transaction?.boughtVouchers;
    const { TRANSFER_DETAILS, VOUCHER_DETAILS } = MobilePageAnchor;
    // A voucher is linked only when exactly one was bought, as the link leads to the details of
    // one. A chargeback and its original link to each other through the two fields for that.
    return [
      vouchers?.length === 1 &&
        link(Icon.VOUCHERS, 'PAYMENTS.viewThisVoucher', VOUCHER_DETAILS, { id: vouchers[0]?.id }),
      chargedBackBy &&
        link(Icon.RECEIPT, 'PAYMENTS.viewChargeback', TRANSFER_DETAILS, { id: chargedBackBy.id }),
      chargebackOf &&
        link(Icon.RECEIPT, 'PAYMENTS.viewOriginalPayment', TRANSFER_DETAILS, { id: chargebackOf.id }),
      canChargeback && entry(Icon.CHARGEBACK, 'PAYMENTS.chargebackTransfer', () => this.actions.chargeback()),
      ...OperationsHelper.createOperationButtons(operations, id, OperationScopeEnum.TRANSFER),
      entry(shareIcon(), 'PAYMENTS.shareUrl', () => sharePayment(this.shown)),
    ];
  }

  private createDecisions(transaction: Transaction): Buttons {
    const { isResult, isPaymentRequest, isFirstMe } = this.shown;
    // False on a result page and for anything that isn't a payment request, so the comparisons
    // with a status below then fail.
    const status = !isResult && isPaymentRequest && transaction.paymentRequestStatus;
    const granted = transaction.paymentRequestPermissions ?? {};
    const isOpen = status === PaymentRequestStatusEnum.OPEN;
    // Accepting, denying and rescheduling are for the paying side; cancelling and changing the
    // date depend on the permissions alone.
    const isPayer = !isFirstMe;
    // The action null stands for changing the expiration date, as openConfirmation expects.
    const decide = (key: PlainKey, action: PaymentAction | null, isSecondary = false) =>
      new ActionButton({ key, isSecondary, onTap: () => this.actions.openConfirmation(action) });
    // For example, an open request with the permissions cancel and changeExpiration, seen by its
    // sender, gives a main button for cancelling and a secondary one for the date. Without cancel,
    // the date gets the main button. The last entry doesn't use status, so a pending external
    // payment can be cancelled from a result page too.
    return [
      isOpen &&
        isPayer &&
        CompatibilityHelper.canAccept(granted) &&
        decide('PAYMENTS.accept', PaymentAction.ACCEPT),
      isOpen && isPayer && granted.reject && decide('PAYMENTS.deny', PaymentAction.DENY, true),
      isOpen && granted.cancel && decide('PAYMENTS.cancelRequest', PaymentAction.CANCEL),
      isOpen && granted.changeExpiration && decide('PAYMENTS.changeExpirationDate', null, granted.cancel),
      status === PaymentRequestStatusEnum.SCHEDULED &&
        isPayer &&
        granted.reschedule &&
        decide('PAYMENTS.reschedule', PaymentAction.RESCHEDULE),
      transaction.externalPaymentStatus === ExternalPaymentStatusEnum.PENDING &&
        may(MobileAppOperationEnum.EXTERNAL_PAYMENT_CANCEL) &&
        decide('PAYMENTS.cancelExternal', PaymentAction.CANCEL),
    ];
  }
}
