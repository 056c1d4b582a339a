import type { App } from './App';

/** Of the member's main account. */
export function balanceOf({ server: { bank } }: App, name: string): number {
  return bank.ledger.account(bank.members.get(name), 'main').balance.toNumber();
}

export async function typeAmount(app: App, amount: string): Promise<void> {
  const inputs = app.content.locator('.amountField input');
  const [whole = '', decimals = ''] = amount.split('.');
  await inputs.first().fill(whole);
  await inputs.last().fill(decimals);
}

/** From the summary through the credential. */
export async function confirmWithPassword(app: App, password = '1234'): Promise<void> {
  await app.tap('Next');
  await enterPassword(app, password);
}

export async function enterPassword(app: App, password = '1234'): Promise<void> {
  const input = app.content.locator('.credentialStep input[type=password]:visible');
  await input.fill(password);
  await input.press('Enter');
}
