import { expect, it, vi } from 'vitest';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Page } from '@/client/ui/Page';
import { registerFeature } from '@/client/ui/pageFactory';
import { registerPages } from './pages';

vi.mock('@/client/ui/pageFactory');

it('gives every anchor one page, whose module exports nothing else', { timeout: 120_000 }, async () => {
  registerPages();
  const sources = vi.mocked(registerFeature).mock.calls.flatMap(([pages]) => Object.entries(pages));
  expect(sources.map(([anchor]) => anchor).sort()).toEqual(Object.keys(MobilePageAnchor).sort());

  for (const [anchor, source] of sources) {
    const found = source();
    const exported = found instanceof Promise ? Object.values(await found) : [found];
    expect(
      exported.map((type) => type.prototype instanceof Page),
      anchor,
    ).toEqual([true]);
  }
});
