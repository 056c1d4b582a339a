import { expect, it } from 'vitest';
import { Html, setContent } from './Html';

it('escapes every value that is no markup itself', () => {
  const name = '<img src=x onerror=alert(1)> & "Co"';
  const markup = Html.format`<b>${name}</b> ${Html.trust('<br>')}`;
  const element = document.createElement('p');
  setContent(element, markup);
  expect(element.querySelector('b')?.textContent).toBe(name);
  expect(element.querySelectorAll('*')).toHaveLength(2);
});
