/*
 * Sends clicks at set distances and times through the document listener. Without a pointerdown,
 * only the check for ghost clicks can reject them.
 */
import { expect, it, vi } from 'vitest';

it('swallows a second click near an accepted one until the hold time is over', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (Linux; Android 10; Phone)' });
  const ignored = vi.spyOn(console, 'log').mockImplementation(() => {});
  await import('./clickbuster');
  const onClick = vi.fn();
  document.addEventListener('click', onClick);
  const click = (clientX: number, after: number) => {
    vi.advanceTimersByTime(after);
    return document.dispatchEvent(
      new MouseEvent('click', { clientX, clientY: 100, detail: 1, cancelable: true }),
    );
  };
  // At 30 ms, 105 is 5 px from 100 and ignored; 115 is exactly 15 away, so accepted. At 60 ms the
  // first has expired.
  expect([click(100, 0), click(105, 30), click(115, 0), click(100, 30)]).toEqual([true, false, true, true]);
  expect(onClick).toHaveBeenCalledTimes(3);
  expect(ignored).toHaveBeenCalledWith('... and ignored it.');
  vi.useRealTimers();
});
