/*
 * Holds cards to a simulated phone and checks who learns of them: the flag for a start by card, or
 * the page that listens. A listener serves one card, and registering a page replaces the listener
 * of the start.
 */
import { expect, test, vi } from 'vitest';
import { startPhone } from '../../../demo/phone/startPhone';
import { state } from '../state';
import { addStartByCardListener, addTagDiscoveredListener } from './tags';

const callback = () => ({ success: vi.fn(), error: vi.fn(), ready: vi.fn() });

test('a card during the start is noted, and the next card goes to the page that listens', async () => {
  const phone = startPhone('android');
  addStartByCardListener();
  expect(state.cardStart).toBe(false);
  await Promise.resolve();
  phone.holdCard();
  expect(state.cardStart).toBe(true);

  const page = callback();
  addTagDiscoveredListener(page);
  // Registering clears the flag, so the card of the start isn't counted again.
  expect(state.cardStart).toBe(false);
  await vi.waitFor(() => expect(page.ready).toHaveBeenCalled());
  // Each byte gives two hexadecimal digits, so 1 and 255 become "01ff". The second card finds no
  // listener, since the first used it up.
  phone.holdCard({ id: [1, 255] });
  phone.holdCard({ id: [2] });
  expect(page.success.mock.calls).toEqual([['01ff']]);
  expect(state.cardStart).toBe(false);
});

test('a page whose listener was refused gets no card', async () => {
  const phone = startPhone('android');
  phone.answers['nfc.addNdefFormatableListener'] = { error: 'NFC_DISABLED' };
  const page = callback();
  addTagDiscoveredListener(page);
  await vi.waitFor(() => expect(page.error).toHaveBeenCalledWith('NFC_DISABLED'));
  phone.holdCard();
  expect(page.success).not.toHaveBeenCalled();
});

test('only Android listens for tags', () => {
  startPhone('ios');
  const page = callback();
  addTagDiscoveredListener(page);
  expect(page.error).toHaveBeenCalledWith('0');
});
