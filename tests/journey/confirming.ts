import { createHmac } from 'node:crypto';
import { expect } from 'vitest';
import { Captchas } from '../../demo/server/features/confirmation/captchas';
import { untilQrCode } from '../readQrCode';
import type { App } from './App';

/** Waits until the page shows a new QR code and is ready for the trusted phone's response. Returns the code's text. */
export async function confirmationCode(app: App, former?: string): Promise<string> {
  const text = await untilQrCode(app.page.locator('.qrConfirmation'), former);
  await app.untilQuiet();
  return text;
}

/**
 * Sends the approval or rejection that a trusted phone sends after it has scanned a QR code with this text. Returns the
 * HTTP status of the bank's response.
 */
export async function answerAsDevice(
  { server }: App,
  text: string,
  action: 'approve' | 'reject',
  { id, key }: { readonly id: string; readonly key: string },
): Promise<number> {
  const address = `${server.address}/api/device-confirmations/${new URL(text).searchParams.get('id')}/${action}`;
  const body = JSON.stringify({ deviceId: id, hmac: createHmac('sha256', key).update(text).digest('hex') });
  return (await fetch(address, { method: 'POST', headers: { Channel: 'mobile' }, body })).status;
}

/** Types what the captcha's picture shows. */
export async function copyShownCaptcha(app: App): Promise<void> {
  const address = await app.page.locator('.captchaImage img[src]').getAttribute('src');
  const text = app.server.bank.use(Captchas).texts.get(/captcha\/(\w+)/.exec(address ?? '')?.[1] ?? '');
  await app.page.getByPlaceholder('Enter the code from the image').fill(text ?? '');
}

/** Waits until the page shows only the newest captcha, then types its text. */
export async function copyCaptcha(app: App): Promise<void> {
  const { texts } = app.server.bank.use(Captchas);
  await app.untilQuiet();
  await expect.poll(() => texts.size).toBe(1);
  const [challenge] = texts.keys();
  await app.page.locator(`.captchaImage img[src*="/captcha/${challenge}"]`).waitFor();
  await copyShownCaptcha(app);
}
