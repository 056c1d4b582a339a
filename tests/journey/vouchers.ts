import { type IssuedVoucher, Vouchers } from '../../demo/server/features/vouchers/Vouchers';
import type { App } from './App';

export function voucherOf({ server }: App, code: string): IssuedVoucher {
  return server.bank.use(Vouchers).get(code);
}

/** Types the code of a voucher, from the first page of a redeem or a top-up. */
export async function enterCode(app: App, code: string): Promise<void> {
  await app.tap(/^Enter voucher code/);
  await app.fill('Voucher code', code);
  await app.field('Voucher code').press('Enter');
}

/** The labels and values of the details on screen. */
export async function readDetails(app: App): Promise<Record<string, string>> {
  await app.until();
  const texts = (style: string) => app.content.locator(`.detailsBox ${style}`).allInnerTexts();
  const [labels, values] = [await texts('.fieldContainerLabel'), await texts('.fieldContainerValue')];
  return Object.fromEntries(labels.map((label, index) => [label, values[index] ?? '']));
}

export async function readRows(app: App, part = ''): Promise<string[]> {
  await app.until();
  const texts = await app.content.locator(`.rowContent:visible ${part}`).allInnerTexts();
  return texts.map((text) => text.replace(/\s*\n\s*/g, ' | '));
}
