/*
 * Passes style sheets and HTML through `applyScaleFactor` and compares the whole text that comes
 * back. Content with a tag has its style attributes and style elements scaled, and other content
 * is treated as CSS throughout.
 */
import { expect, it } from 'vitest';
import { applyScaleFactor } from './scaledSizes';

const scaled = (size: string) => `calc(${size} * var(--factor))`;

// A size left bare in the expected text must stay so: in addresses, media conditions, other
// attributes and visible text, or where `calc()` multiplies it by the factor already.
it.each([
  ['margin: 5px 15px;', `margin: ${scaled('5px')} ${scaled('15px')};`],
  ['margin: -4px 1.5px .5px;', `margin: ${scaled('-4px')} ${scaled('1.5px')} ${scaled('.5px')};`],
  ['font-size: 12.0pt', `font-size: ${scaled('12.0pt')}`],
  ['calc(10px * var(--factor)) 10px', `calc(10px * var(--factor)) ${scaled('10px')}`],
  ['calc(100% - 10px)', `calc(100% - ${scaled('10px')})`],
  ['background: url(img_10px.png) 3px', `background: url(img_10px.png) ${scaled('3px')}`],
  ['url("a(1px).svg") 3px', `url("a(1px).svg") ${scaled('3px')}`],
  [
    '@media (min-width: 400px) { a { top: 1px } }',
    `@media (min-width: 400px) { a { top: ${scaled('1px')} } }`,
  ],
  ['@import "wide-400px.css";\na { top: 1px }', `@import "wide-400px.css";\na { top: ${scaled('1px')} }`],
  [
    '<p title="style=\'5px\'" style="top: 5px">Only 5px</p>',
    `<p title="style='5px'" style="top: ${scaled('5px')}">Only 5px</p>`,
  ],
  ['<p style=top:5px>', `<p style="top:${scaled('5px')}">`],
  [
    '<style media="all">a { top: 5px }</style>5px',
    `<style media="all">a { top: ${scaled('5px')} }</style>5px`,
  ],
])('scales the sizes of %s', (content, expected) => {
  expect(applyScaleFactor(content)).toBe(expected);
});

// The 3000 digits have no unit, so they are matched in one go and put back. A search that began
// again at each digit would take time that grows with the square of the length.
it('leaves a long number alone without delay', { timeout: 2000 }, () => {
  const content = `<p style="width: ${'1'.repeat(3000)}">`;
  expect(applyScaleFactor(content)).toBe(content);
});
