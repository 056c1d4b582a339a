/*
 * Checks in a browser page what the `markupPage` script makes of HTML: the markup it keeps or
 * strips, the plain text it derives, and the texts it fills with arguments. The script is bundled
 * once, before the tests; each test then adds it to a blank page and reads its results through
 * `page.evaluate`.
 */
import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { bundleFixture } from './bundleFixture';
import type { MarkupPage } from './fixtures/markupPage';
import { journey } from './journey';

/**
 * Exists only within the page, once `openPage` has added the script, so it can be used only in
 * functions passed to `evaluate`.
 */
declare const markupPage: MarkupPage;

const { open } = journey();
let script: string;

beforeAll(async () => {
  script = await bundleFixture('markupPage');
});

async function openPage(): Promise<Page> {
  const page = await open('about:blank');
  await page.addScriptTag({ content: script });
  return page;
}

it('keeps formatting, links and pictures that members write, and nothing that runs or covers the page', async () => {
  const page = await openPage();
  const kept = [
    '<p style="text-align: center">a <b>b</b><br><font color="red" size="5">c</font></p>',
    '<ul><li>a</li></ul><blockquote style="margin: 0px 0px 0px 40px">b</blockquote>',
    '<a href="https://a.example/?b=c&amp;d">x</a><a href="mailto:a@b.example">y</a><a href="tel:+3112">z</a>',
    '<img src="https://a.example/b.png" width="10"><img src="data:image/png;base64,AAAA">',
  ];
  // Pairs of input and expected result. A refused address costs a link its `href` but not its
  // text, while an `svg` or `iframe` goes with all its content. Browsers skip leading spaces and
  // line breaks within a scheme, so ` java\nscript:` still counts as a script address, although
  // the string doesn't begin with one.
  const changed = [
    ['a<script>go()</script>b<style>b{}</style>', 'ab'],
    ['<img src="x" onerror="go()">', '<img src="x">'],
    ['<a href="javascript:go()">a</a><a href=" java\nscript:go()">b</a>', '<a>a</a><a>b</a>'],
    [
      '<a href="#HOME">a</a><a href="file:///etc/passwd">b</a><a href="app://x">c</a>',
      '<a>a</a><a>b</a><a>c</a>',
    ],
    [
      '<div id="shell" class="popup" style="position:fixed;inset:0;color:red">a</div>',
      '<div style="color:red">a</div>',
    ],
    ['<b style="margin-top:-900px;background:url(//a.example)">a</b>', '<b style="">a</b>'],
    ['<form action="//a.example"><input name="password"><button>a</button></form>', 'a'],
    ['<svg><a href="javascript:go()"><text>a</text></a></svg><iframe src="//a.example"></iframe>', ''],
  ] as const;
  const cases = [...kept.map((markup) => [markup, markup] as const), ...changed];
  // The results keep the order of `cases`, so each one is compared with the expectation at the
  // same index.
  const cleaned = await page.evaluate(
    (markups) => markups.map((markup) => markupPage.cleanHtml(markup).markup),
    cases.map(([markup]) => markup),
  );
  expect(cleaned).toEqual(cases.map(([, expected]) => expected));
  expect(await page.evaluate(() => markupPage.toPlainText('<p>a &amp; b</p><i>&lt;c&gt;</i>'))).toBe(
    'a & b\n<c>',
  );
});

it("runs no script in the server's texts or in their arguments", async () => {
  const page = await openPage();
  const markup = await page.evaluate(() => {
    const text = '<b class="x" onclick="go()">{0}</b><img src="x" onerror="go()">';
    Object.assign(globalThis, { keys: { 'PAYMENTS.paidTo': { value: '' } }, setupLanguage: () => {} });
    markupPage.setupLanguage('en', { translations: { 'PAYMENTS.paidTo': text } });
    return markupPage.messageHtml('PAYMENTS.paidTo', '<img src="x" onerror="go()">').markup;
  });
  // The argument must end up as visible text, with its `<` as `&lt;`, whereas the picture in the
  // server's own text stays an element and loses only its handler.
  expect(markup).toBe('<b class="x">&lt;img src="x" onerror="go()"&gt;</b><img src="x">');
});
