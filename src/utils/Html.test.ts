/*
 * Renders markup into a real element and inspects the DOM, so escaping is tested together with
 * `setContent`.
 */
import { expect, it } from 'vitest';
import { Html, setContent } from './Html';

it('escapes every value that is no markup itself', () => {
  const name = '<img src=x onerror=alert(1)> & "Co"';
  const markup = Html.format`<b>${name}</b> ${Html.trust('<br>')}`;
  const element = document.createElement('p');
  setContent(element, markup);
  expect(element.querySelector('b')?.textContent).toBe(name);
  // Just `b` and `br`: an unescaped name would add an `img` as a third.
  expect(element.querySelectorAll('*')).toHaveLength(2);
});

it("confines what holds a member's markup", () => {
  const element = document.createElement('p');
  // All contents share one element, so a false after a true shows that the class is removed again.
  const isConfined = (content: string | Html) => {
    setContent(element, content);
    return element.className === 'foreignMarkup';
  };
  const foreign = Html.foreign('<b>x</b>');
  const contents = [foreign, Html.trust('x'), Html.format`<i>${foreign}</i>`, 'x', Html.list(['x', foreign])];
  expect(contents.map(isConfined)).toEqual([true, false, true, false, true]);
});
