/*
 * Shows a code to the simulated phone, starts a payment scan and checks which link is kept in
 * `customUrlScheme`. Tickets and invoices become links of their own, while other texts must stay
 * escaped within `tokenValue`.
 */
import { expect, test, vi } from 'vitest';
import { startPhone } from '../../../demo/phone/startPhone';
import { scanQRAndPay } from './scanner';

test.each([
  ['https://bank.example/pay?ticket=ab12', 'tesmar://pay?ticket=ab12'],
  ['https://bank.example/pay/ab12', 'tesmar://pay?ticket=ab12'],
  ['https://bank.example/pay/x/pay?ticket=ab12', 'tesmar://pay?ticket=ab12'],
  [
    'https://bank.example/pay?to=j%C3%B6e&description=a%26b',
    'https://bank.example/pay?to=jöe&description=a%26b',
  ],
  ['tesmar://pay?to=x&description=pay/day', 'tesmar://pay?to=x&description=pay/day'],
  [
    'https://h/easypay?to=7&description=Repay/lunch',
    'tesmar://pay?tokenValue=https://h/easypay%3Fto%3D7%26description%3DRepay/lunch',
  ],
  ['j%C3%B6e', 'tesmar://pay?tokenValue=j%C3%B6e'],
  ['+49 1&amount=5#', 'tesmar://pay?tokenValue=%2B49%201%26amount%3D5%23'],
  [
    'tesmar://runOperation?id=1&x=pay?',
    'tesmar://pay?tokenValue=tesmar://runOperation%3Fid%3D1%26x%3Dpay%3F',
  ],
  ['100%', null],
  ['', null],
])('the code %s opens %s, as a link from outside', async (code, link) => {
  localStorage.clear();
  startPhone('android').codes.push(code);
  scanQRAndPay();
  // Let the scan answer first. Storage holds no link at the start, so a case that expects null
  // would otherwise pass before anything had happened.
  await new Promise((done) => setTimeout(done));
  await vi.waitFor(() => expect(localStorage.getItem('customUrlScheme')).toBe(link));
  expect(localStorage.getItem('customUrlInside')).toBeNull();
});
