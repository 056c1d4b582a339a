/*
 * Checks that applying the filter panel with no input from the user writes the proposed distance
 * back as a number, whether it arrived as 25 or as text, and asks for the nearest address.
 */
import { expect, test, vi } from 'vitest';
import { readBundle } from '../../../../scripts/keys.mjs';
import { openShell } from '../testing/openShell';
import { distanceFilter } from './distanceFilter';
import { FilterListPanel } from './FilterListPanel';

test.each([25, '25'])('a search keeps the distance that the server proposes as %o', (proposed) => {
  Object.assign(globalThis, { keys: readBundle().texts, log: vi.fn() });
  openShell();
  const query = { maxDistance: proposed as number };
  new FilterListPanel(query, [distanceFilter(query, { distanceUnit: 'kilometer' })]).applyFilters();
  expect(query).toMatchObject({ maxDistance: 25, addressResult: 'nearest' });
});
