/*
 * Runs the function that turns an icon from the server into markup inside a real browser page, and
 * compares its output with the markup expected for text, pictures and SVG.
 */
import { expect, it } from 'vitest';
import { bundleFixture } from './bundleFixture';
import type { WidgetsPage } from './fixtures/widgetsPage';
import { journey } from './journey';

declare const widgetsPage: WidgetsPage;

const { open } = journey();

it("draws the server's icons in the size of the text, and runs nothing in them", async () => {
  const page = await open('about:blank');
  await page.addScriptTag({ content: await bundleFixture('widgetsPage') });
  // Pairs of input and expected markup. The size of an SVG becomes 1em, and position leaves its
  // style while fill stays; script and link go, but the path inside the link survives.
  const cases = [
    ['<', '&lt;'],
    ['&', '&amp;'],
    ['&#xE034;', '\uE034'],
    ['<img src="x" onerror="go()">', '<img src="x">'],
    [
      '<?xml version="1.0"?><svg height="300" viewBox="0 0 4 4" width="200"><path style="fill:#123;position:fixed" d="M0 0h4"/></svg>',
      '<svg height="1em" viewBox="0 0 4 4" width="1em"><path style="fill:#123" d="M0 0h4"></path></svg>',
    ],
    [
      '<SVG onload="go()"><style>button{display:none}</style><script>go()</script><a href="javascript:go()"><path d="M0 0h4"/></a>' +
        '<image href="https://a.example/b.png"/><foreignObject><img src="x" onerror="go()"></foreignObject></SVG>',
      '<svg width="1em" height="1em"><path d="M0 0h4"></path></svg>',
    ],
  ] as const;
  const drawn = await page.evaluate(
    (icons) => icons.map(widgetsPage.getIconMarkup),
    cases.map(([icon]) => icon),
  );
  expect(drawn).toEqual(cases.map(([, expected]) => expected));
});
