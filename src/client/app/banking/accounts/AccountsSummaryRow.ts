/*
 * Draws the card of one account from its status. The constructor gathers the lines for limits,
 * rates and, in detailed mode, totals, drops the absent ones, and sets the rest below the balance.
 * The small helpers read an amount from the status, format it in the account's currency and turn
 * it into a line. In detailed mode a button folds and unfolds these lines without building them
 * again.
 */
import { Icon } from '@/client/model/Icon';
import { getARate, getDRate } from '@/client/utils/compatibility/banking';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock, type Optional, present } from '@/client/widgets/core/parts';
import { createAmount } from '@/client/widgets/display/createAmount';
import type { Account, AccountStatus } from '@/rest/model/banking/Account';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';
import { compareDecimals, isPositive, isZero } from '@/utils/MobileUtils';
import { ACCOUNT_CARD_STYLE, createAccountHeader, createAccountLine, createMainFigure } from '../accountCard';

/**
 * A line may be absent, so the create methods can list all candidates in display order and leave
 * the filtering to `present`.
 */
type Line = Optional<HTMLElement>;

/** An account with its balance, and with the other values of its status that the server sends. */
export class AccountsSummaryRow extends AbstractWidget {
  /** @param mode "detailed" adds the totals of a period, and hides all but the balance until "Show more" is tapped */
  constructor(
    private readonly account: Account,
    mode: 'list' | 'detailed' = 'list',
  ) {
    super();
    const isDetailed = mode === 'detailed';
    const balance = this.read('balance');
    // The order here is the order on the card: limits, rates, totals.
    const lines = present([
      ...this.createLimits(),
      ...this.createRates(),
      ...(isDetailed ? this.createTotals() : []),
    ]);
    const further = createBlock('infoBox infoBox-small accountCardLines', ...lines);
    const figure =
      balance &&
      createMainFigure(message('ACCOUNTS.balance'), createAmount(account.currency, balance, 'balance'));
    this.initWidget(
      createBlock(
        isDetailed ? 'history accountCard' : ACCOUNT_CARD_STYLE,
        createAccountHeader(account.type, account.number),
        figure,
        lines.length > 0 && further,
        isDetailed && (balance !== null || lines.length > 0) && createToggle(further),
      ),
    );
  }

  private createLimits(): Line[] {
    const balance = this.read('balance');
    const available = this.read('availableBalance');
    const reserved = this.read('reservedAmount');
    const creditLimit = this.read('creditLimit');

    // The available amount is shown only if it tells more than the balance. With a balance of 100
    // and 100 available the line is left out; with 80 available it appears. If the balance is
    // missing, nothing can be compared, and the line stays.
    const isAllAvailable = balance && available && compareDecimals(balance, available) === 0;
    return [
      !isAllAvailable && this.createLine(message('ACCOUNTS.available'), available),
      isPositive(reserved) && this.createLine(message('ACCOUNTS.reservedAmount'), reserved),
      isPositive(creditLimit) && this.createLine(message('ACCOUNTS.creditLimit'), creditLimit),
      this.createLine(message('ACCOUNTS.upperCreditLimit'), this.read('upperCreditLimit')),
      createAccountLine(message('ACCOUNTS.negativeSince'), formatDay(this.account.status?.negativeSince)),
    ];
  }

  /**
   * Both rates share one label and one suffix, which depend on the rated balance and its
   * correction, not on the rate itself.
   */
  private createRates(): Line[] {
    const { status } = this.account;
    const correction = CompatibilityHelper.getRateBalanceCorrection(status);
    const ratedBalance = CompatibilityHelper.getVirtualRatedBalance(status);
    // The rated balance is added only if a correction other than zero makes it worth mentioning.
    const suffix =
      correction && !isZero(correction) ? message('PAYMENTS.vrb', this.format(ratedBalance)) : '';
    // A rated balance of exactly zero selects the other text; a missing one keeps the normal
    // label. So with a correction of 5 and a rated balance of 0, the line has the "noUnitRate"
    // label and still ends with the suffix.
    const label = ratedBalance && isZero(ratedBalance) ? 'noUnitRate' : 'rate';
    const createRate = (kind: 'A' | 'D', rate: Decimal | null) =>
      rate &&
      createAccountLine(message(`PAYMENTS.${kind}.${label}`), `${formatter().formatDays(rate)} ${suffix}`);
    return [createRate('D', getDRate(status)), createRate('A', getARate(status))];
  }

  /**
   * Called only in detailed mode. Begin and end balance come first, then what came in and went
   * out, then the net result.
   */
  private createTotals(): Line[] {
    const { incoming, outgoing } = this.account.status ?? {};
    // Some translations also show the number of payments.
    const describe = (total: AccountStatus['incoming']) =>
      total &&
      lookUp('ACCOUNTS.amountFormat', [this.format(JsonHelper.getBigDecimal(total, 'sum')), total.count]);
    return [
      this.createLine(message('ACCOUNTS.balanceAtBegin'), this.read('balanceAtBegin')),
      this.createLine(message('ACCOUNTS.balanceAtEnd'), this.read('balanceAtEnd')),
      createAccountLine(message('ACCOUNTS.totalIncome'), describe(incoming)),
      createAccountLine(message('ACCOUNTS.totalOutflow'), describe(outgoing)),
      this.createLine(message('ACCOUNTS.netInflow'), this.read('netInflow')),
    ];
  }

  /**
   * There is no check for null here: whether an absent amount gives a line depends on the text
   * that formatMoney returns for it, since createAccountLine drops a line without a value.
   */
  private createLine(label: string, amount: Decimal | null): Line {
    return createAccountLine(label, this.format(amount));
  }

  /**
   * The status itself may be undefined, so values are read through this method instead of
   * directly.
   */
  private read(member: keyof AccountStatus): Decimal | null {
    return JsonHelper.getBigDecimal(this.account.status, member);
  }

  private format(amount: Decimal | null): string {
    return formatMoney(this.account.currency, amount);
  }
}

/**
 * Returns the button that folds the given element. The element's own `hidden` property is the only
 * state, so there is no second flag that could disagree with it.
 */
function createToggle(folded: HTMLElement): HTMLElement {
  const button = element('button', 'infoBoxLabelNormalLeft leftAligned showInfo');
  // Changes visibility, aria-expanded and caption together. AccountSummarySimpleList relies on the
  // attribute: when it replaces its cards, it looks for an unfolded one and clicks the new button
  // to open it again.
  const show = (isOpen: boolean) => {
    folded.hidden = !isOpen;
    button.setAttribute('aria-expanded', String(isOpen));
    button.replaceChildren(
      glyph(isOpen ? Icon.COLLAPSE : Icon.EXPAND),
      message(isOpen ? 'ACCOUNTS.showLess' : 'ACCOUNTS.showMore'),
    );
  };
  // Sets the folded state and also gives the button its first icon and text; without this call it
  // would be empty.
  show(false);
  button.addEventListener('click', () => {
    // `hidden` still holds the state before the tap: if it is true, the lines are now opened.
    show(Boolean(folded.hidden));
    // Comes after the change, when the content already has its new height.
    ScriptBridge.refreshScroll(false);
  });
  return button;
}
