import type { App } from './App';
import { typeAmount } from './paying';

/** Enters the amount on the first page of a payment at the counter. */
export async function enterAmount(app: App, amount: string): Promise<void> {
  await app.until('RECEIVE_PAYMENT');
  await typeAmount(app, amount);
  await app.tap('Next (select payer)');
  await app.until('PAYMENT_PAYER_SELECT');
}

export async function namePayer(app: App, name: string): Promise<void> {
  await app.fill('Login name', name);
  await app.tap('Next');
}
