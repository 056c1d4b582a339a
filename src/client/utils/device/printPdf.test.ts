/*
 * Checks how often `printPdf` passes a document on to `DeviceHelper.printPdf` when it is called
 * repeatedly.
 */
import '@/host/library';
import { expect, it, vi } from 'vitest';
import { Html } from '@/utils/Html';
import { DeviceHelper } from './DeviceHelper';
import { printPdf } from './printPdf';

it('saves one copy for a double tap, and another one when the phone has responded or never will', () => {
  vi.useFakeTimers();
  // The mock never calls back, so the phone seems silent until the test advances the clock or
  // calls `onFailure` itself.
  const save = vi.spyOn(DeviceHelper, 'printPdf').mockReturnValue();
  const tapTwice = () => {
    for (let tap = 0; tap < 2; tap++) printPdf(Html.escape('Proxy'), { name: 'Proxy' });
    return save.mock.calls.length;
  };
  expect(tapTwice()).toBe(1);
  vi.advanceTimersByTime(10_000);
  expect(tapTwice()).toBe(2);
  save.mock.lastCall?.[2].onFailure('full');
  expect(tapTwice()).toBe(3);
});
