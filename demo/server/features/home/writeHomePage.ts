import { Html } from '@/utils/Html';
import type { LedgerAccount, LedgerTransfer } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { formatAmount } from '../../bank/views';

const STYLE = `
<style>
.rv-top { padding: 4px 20px 60px; background: #1E75BD; color: #FFF }
.rv-top b { display: block; font-size: 38px; line-height: 1.2 }
.rv-actions { display: flex; margin: -36px 16px 24px; padding: 6px; border-radius: 18px; background: #FFF; box-shadow: 0 4px 18px rgba(0, 0, 0, .14) }
.rv-actions button { flex: 1; min-height: 60px; color: #1A65A3; font-weight: 500; text-align: center }
.rv-actions button + button { border-left: 1px solid #E8E8E8 }
.rv-latest { padding: 0 20px 24px }
.rv-row { display: flex; gap: 16px; justify-content: space-between; padding: 12px 0; border-top: 1px solid #EEE }
.rv-row small { display: block; color: #616161; font-size: 13px }
.rv-row b { white-space: nowrap }
</style>`;

const escaped = (text: string) => Html.escape(text).markup;

/** The home page of members who prefer the administration's own: their balance and their latest payments. */
export function writeHomePage({ ledger }: Bank, member: Member): string {
  const account = ledger.account(member, 'main');
  const latest = account.transfers.slice(-6).reverse();
  return `${STYLE}
<div class="rv-top">${escaped(account.type.name)}<b>${formatAmount(account.balance, account.currency)}</b></div>
<div class="rv-actions">
  <button onclick="handleOpenURL('tesmar://payments')">Pay</button>
  <button onclick="handleOpenURL('tesmar://accounts')">History</button>
  <button class="appHome" onclick="handleOpenURL('tesmar://content?id=72')">Events</button>
  <button class="posHome" onclick="handleOpenURL('tesmar://receivePayment')">Charge</button>
</div>
<div class="rv-latest"><h3>Latest payments</h3>${latest.map((transfer) => row(account, transfer)).join('')}</div>`;
}

function row(account: LedgerAccount, { from, to, amount, description }: LedgerTransfer): string {
  const other = from === account ? to : from;
  return `
<div class="rv-row">
  <div>${escaped(other.owner?.name ?? other.type.name)}<small>${escaped(description ?? '')}</small></div>
  <b class="${from === account ? 'amountMin' : 'amountPlus'}">${from === account ? '-' : '+'}${formatAmount(amount, account.currency)}</b>
</div>`;
}
