/*
 * Checks the link text in the notice that `openSite` shows once user activation has run out: it
 * must be the host that the browser would really go to.
 */
import { expect, it } from 'vitest';
import { openSite } from './openSite';
import { openShell } from './testing/openShell';

it.each([
  ['https://shop.example:8443/thanks?to=a@b', 'shop.example:8443'],
  ['https://www.bank.example@evil.example/', 'evil.example'],
  ['https://evil.example\\@www.bank.example/', 'evil.example'],
  ['https://evil.example?@www.bank.example/', 'evil.example'],
])('names the site behind %s when the browser has blocked it', (address, name) => {
  openShell();
  // `configurable` lets the next case define the property again with a new object, which would
  // otherwise throw.
  Object.defineProperty(navigator, 'userActivation', { value: { isActive: false }, configurable: true });
  openSite(address);
  expect(document.querySelector('.pageNotificationContainer a')?.textContent).toBe(name);
});
