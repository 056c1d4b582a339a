/*
 * Checks which addresses are opened outside the application and how a tap in server content is
 * handled. `window.open` is replaced by a mock that is cleared before each test, so its calls show
 * what was opened. `click` builds a small page and returns the result of `processClick`: false if
 * the tap was handled, true if it is left to the web view.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { state } from '@/host/state';
import { openURL, processClick } from './links';

const open = vi.fn();

beforeEach(() => {
  open.mockClear();
  vi.stubGlobal('open', open);
  state.isMobile = false;
});

// The URL parser drops line breaks, so a script address that contains one is still refused. `#top`
// has no scheme at all.
it.each([
  ['https://example.org/help', true],
  ['mailto:help@example.org', true],
  ['tel:123', true],
  ['tesmar://createTicket', true],
  ['javascript:alert(1)', false],
  ['java\nscript:alert(1)', false],
  ['data:text/html,<script>alert(1)</script>', false],
  ['file:///etc/passwd', false],
  ['#top', false],
])('opens %s: %s', (url, opens) => {
  openURL(url);
  expect(open).toHaveBeenCalledTimes(opens ? 1 : 0);
});

function click(html: string, selector: string): boolean {
  document.body.innerHTML = html;
  return processClick({ target: document.querySelector(selector) } as unknown as Event);
}

it('handles a tap on anything inside a link, whether the link may be opened or not', () => {
  expect(click('<a href="https://example.org/"><b><img></b></a>', 'img')).toBe(false);
  expect(open).toHaveBeenCalledWith('https://example.org/', '_system', 'noopener');
  expect(click('<a href="javascript:alert(1)">x</a>', 'a')).toBe(false);
  expect(click('<a>x</a>', 'a')).toBe(true);
  expect(click('<a href="blob:http://localhost/1" download="a.pdf">x</a>', 'a')).toBe(true);
});

it('copies marked text, and leaves the notice to phones that show their own', async () => {
  const writeText = vi.fn(async () => {});
  vi.stubGlobal('navigator', { clipboard: { writeText } });
  state.copiedToClipboard = vi.fn();
  expect(click('<i class="copyContent">123</i>', 'i')).toBe(false);
  await vi.waitFor(() => expect(state.copiedToClipboard).toHaveBeenCalledOnce());
  state.device = { manufacturer: 'Samsung' };
  click('<i class="copyContent">123</i>', 'i');
  // Let the clipboard's promise settle first, or a second notice would come too late to be
  // counted.
  await new Promise((resolve) => setTimeout(resolve));
  expect(writeText).toHaveBeenCalledTimes(2);
  expect(state.copiedToClipboard).toHaveBeenCalledOnce();
  vi.stubGlobal('navigator', {});
  expect(click('<i class="copyContent">123</i>', 'i')).toBe(false);
});
