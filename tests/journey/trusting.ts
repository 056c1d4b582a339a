import type * as Core from '@/client/main';
import type { App } from './App';

declare const core: typeof Core;

export async function openSecurity(app: App, entry: RegExp): Promise<void> {
  await app.open('SECURITY_SETTINGS');
  await app.tap(entry);
  await app.until();
}

/** Makes the phone trusted by the code that the bank has sent. */
export async function enterCode(app: App): Promise<void> {
  await app.field('Confirmation code').waitFor();
  await app.fill('Confirmation code', app.server.bank.outbox.lastCode());
  await app.tap('Submit');
}

/** Makes the phone the shop's point of sale, without the page that assigns it. */
export async function assignTill(app: App): Promise<void> {
  await app.page.evaluate(
    (ownerId) => core.Configuration.setAccessClient('1', 'shop', '-pos', ownerId),
    app.server.bank.members.get('shop').id,
  );
}
