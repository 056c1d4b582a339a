/*
 * Checks that markup becomes plain text with its line breaks in the right places, and that long
 * texts convert quickly.
 */
import { expect, it } from 'vitest';
import { toPlainText } from './cleaner';

// In the third row, the `br` alone in its `div` gives one empty line, while the one after "two"
// adds none.
it.each([
  ['Open on<div>Sundays</div>', 'Open on\nSundays\n'],
  ['<p>one</p>\n<p>two</p>', 'one\ntwo\n'],
  ['<div>one</div><div><br></div><div>two<br></div><div>three</div>', 'one\n\ntwo\nthree\n'],
  ['Bring:<ul><li>bread</li><li><b>two</b> forks</li></ul>', 'Bring:\nbread\ntwo forks\n'],
  ['<h2>Prices</h2>from<br/>today', 'Prices\nfrom\ntoday'],
  ['<table><tbody><tr><td>Rye</td><td>€ 3</td></tr></tbody></table>', 'Rye\n€ 3\n'],
  ['a&nbsp;&lt;b&gt; &amp;\nc', 'a <b> &\nc'],
])('shows %j as plain text with its lines', (markup, text) => {
  expect(toPlainText(markup)).toBe(text);
});

it('converts a long text without delay', { timeout: 2000 }, () => {
  const blanks = ' '.repeat(200_000);
  expect(toPlainText(`<p>one${blanks}two${blanks}</p>${blanks}three`)).toBe(`one${blanks}two\nthree`);
});
