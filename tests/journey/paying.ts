import type { App } from './App';

export function accountOf({ server: { bank } }: Pick<App, 'server'>, name: string, type = 'main') {
  return bank.ledger.account(bank.members.get(name), type);
}

export function balanceOf(app: App, name: string): number {
  return accountOf(app, name).balance.toNumber();
}

export async function typeAmount(app: App, amount: string): Promise<void> {
  const inputs = app.content.locator('.amountField input');
  const [whole = '', decimals = ''] = amount.split('.');
  await inputs.first().fill(whole);
  await inputs.last().fill(decimals);
}

/** What the amount fields on screen contain. */
export function typedAmount(app: App): Promise<string> {
  const inputs = app.content.locator('.amountField input:visible');
  return inputs.evaluateAll((all: HTMLInputElement[]) => all.map(({ value }) => value).join(''));
}

/** The message where it is unknown whether money has moved. */
export const UNCLEAR = /^There was no clear answer\./;

/** Goes on from the summary of a payment, and confirms with the password. */
export async function confirmWithPassword(app: App, password = '1234'): Promise<void> {
  await app.tap('Next');
  await enterPassword(app, password);
}

export async function enterPassword(app: App, password = '1234'): Promise<void> {
  const input = app.content.locator(':is(.credentialStep, .authenticationForm) input[type=password]:visible');
  await input.fill(password);
  await input.press('Enter');
}

/** Taps a button twice without a pause, to test that the application reacts only once. */
export function tapTwice(app: App, name: string): Promise<void> {
  return app.button(name).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
}

/** The next request to this address reaches the bank, but its response waits until the test delivers or loses it. */
export async function holdAnswer(app: App, address: string | RegExp) {
  let decide: (isDelivered: boolean) => void = () => {};
  const decision = new Promise<boolean>((resolve) => {
    decide = resolve;
  });
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // The route is never removed: that would release the requests that other routes still hold.
  let isUsed = false;
  await app.page.route(address, async (route) => {
    if (isUsed) return route.fallback();
    isUsed = true;
    const response = await route.fetch();
    arrive();
    await ((await decision) ? route.fulfill({ response }) : route.abort());
  });
  return { arrival, deliver: () => decide(true), lose: () => decide(false) };
}

/** What the phone reports of its connection. Without one, the user can stop waiting at once. */
export function setConnection({ page }: App, type: 'none' | 'wifi'): Promise<void> {
  return page.evaluate((value) => {
    Object.defineProperty(navigator, 'connection', { value: { type: value }, configurable: true });
  }, type);
}
