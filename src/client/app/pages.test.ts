/*
 * Compares the page table with the anchors, then loads each page in it.
 */
import { expect, it } from 'vitest';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Page } from '@/client/ui/Page';
import { PAGES } from './pages';

it('gives every anchor one page, whose module exports nothing else', { timeout: 120_000 }, async () => {
  const sources = Object.entries(PAGES);
  expect(sources.map(([anchor]) => anchor).sort()).toEqual(Object.keys(MobilePageAnchor).sort());

  for (const [anchor, source] of sources) {
    const found = source();
    // A bundled page arrives as the class itself, so it is wrapped to pass the same check as a
    // module's exports.
    const exported = found instanceof Promise ? Object.values(await found) : [found];
    expect(
      exported.map((type) => type.prototype instanceof Page),
      anchor,
    ).toEqual([true]);
  }
});
