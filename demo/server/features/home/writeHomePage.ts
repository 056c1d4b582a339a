/*
 * Builds the home page as one string of markup: a style block, a greeting, a button with two
 * balances, three action buttons and at most six payments. Accounts come from the ledger, and
 * `balance` and `row` turn them and their transfers into fragments. Names and descriptions go
 * through `escaped` before they enter the markup, while amounts are written by `formatAmount`.
 */
import { Html } from '@/utils/Html';
import type { LedgerAccount, LedgerTransfer } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { formatAmount } from '../../bank/views';

/**
 * The huge shadow, clipped above and below, stretches the blue band across the window, and the
 * negative margin pulls the card of balances up over it. The first `b` in that card gets the large
 * type, so the main account must stay first in the list of balances.
 */
const STYLE = `
<style>
.rv-top { height: 148px; padding: 8px 24px; background: #1E75BD; box-shadow: 0 0 0 100vmax #1E75BD; clip-path: inset(0 -100vmax); color: #FFF; font-size: 14px }
.rv-top b { display: block; font-size: 24px; font-weight: 500; line-height: 1.3 }
.rv-home button { font: inherit; text-align: inherit }
.rv-home .rv-balances { position: relative; display: block; box-sizing: border-box; width: calc(100% - 32px); margin: -68px 16px 16px; padding: 18px 20px; border-radius: 20px; background: #FFF; color: #242424; box-shadow: 0 4px 18px rgba(0, 0, 0, .14) }
.rv-balances small { display: block; color: #616161; font-size: 13px }
.rv-balances b { display: block; font-size: 19px; font-weight: 500 }
.rv-balances b:first-of-type { margin-bottom: 12px; padding-bottom: 12px; border-bottom: 1px solid #E8E8E8; font-size: 36px; line-height: 1.2 }
.rv-actions { display: flex; gap: 8px; margin: 0 16px 28px }
.rv-home .rv-actions button { flex: 1; min-height: 56px; border-radius: 16px; background: #1E75BD; color: #FFF; font-weight: 500; text-align: center }
.rv-latest { padding: 0 20px 24px }
.rv-latest h2 { margin: 0 0 8px; font-size: 17px; font-weight: 500 }
.rv-row { display: flex; flex-wrap: wrap; gap: 0 12px; align-items: center; padding: 10px 0 }
.rv-row > span { flex: none; width: 40px; border-radius: 50%; background: #E8F0F7; color: #1A65A3; font-weight: 500; line-height: 40px; text-align: center }
.rv-row > div { flex: 1 0 88px; width: 0; overflow-wrap: anywhere }
.rv-row small { display: block; font-size: 13px; opacity: .75 }
.rv-row b { margin-left: auto; font-weight: 500; white-space: nowrap }
</style>`;

/**
 * Template strings insert text as it is, so a name containing `<` would otherwise become a tag.
 */
const escaped = (text: string) => Html.escape(text).markup;

/** The home page that the administration wrote for some members. It shows their balances and latest payments. */
export function writeHomePage({ ledger }: Bank, member: Member): string {
  const account = ledger.account(member, 'main');
  // `slice` copies, so `reverse` leaves the account's own list in order. Of 8 transfers it shows
  // indexes 7 down to 2; fewer than six are all shown.
  const latest = account.transfers.slice(-6).reverse();
  return `${STYLE}
<div class="rv-home">
  <div class="rv-top">Riverside Community Bank<b>Hello ${escaped(member.name.split(' ')[0] ?? '')}</b></div>
  <button class="rv-balances" onclick="handleOpenURL('tesmar://accounts')">
    ${[account, ledger.account(member, 'time')].map(balance).join('')}
  </button>
  <div class="rv-actions">
    <button onclick="handleOpenURL('tesmar://payments')">Pay</button>
    <button class="appHome" onclick="handleOpenURL('tesmar://content?id=72')">Events</button>
    <button class="posHome" onclick="handleOpenURL('tesmar://receivePayment')">Charge</button>
  </div>
  <div class="rv-latest"><h2>Latest payments</h2>${latest.map((transfer) => row(account, transfer)).join('')}</div>
</div>`;
}

const balance = ({ type, balance, currency }: LedgerAccount) =>
  `<small>${escaped(type.name)}</small><b>${formatAmount(balance, currency)}</b>`;

function row(account: LedgerAccount, { from, to, amount, description }: LedgerTransfer): string {
  // Compares object identity: `account` must be the very object that the transfer holds, or a
  // payment would show as received, with a plus.
  const isPaid = from === account;
  const other = isPaid ? to : from;
  // An account without an owner is shown by the name of its type.
  const name = other.owner?.name ?? other.type.name;
  return `
<div class="rv-row">
  <span aria-hidden="true">${escaped(name.charAt(0))}</span>
  <div>${escaped(name)}<small>${escaped(description ?? '')}</small></div>
  <b class="${isPaid ? 'amountMin' : 'amountPlus'}">${isPaid ? '-' : '+'}${formatAmount(amount, account.currency)}</b>
</div>`;
}
