// @vitest-environment node
import { readdirSync } from 'node:fs';
import { sep } from 'node:path';
import { expect, it } from 'vitest';
import type { OperationRow } from '@/rest/api/operations';
import { Router } from './Router';

it('finds the route of each operation of the application, in whatever order the routes were added', {
  timeout: 60_000,
}, async () => {
  const files = readdirSync('src/rest/api', { recursive: true, encoding: 'utf8' }).filter(
    (file) => file.endsWith('Api.ts') && !file.startsWith('compatibility'),
  );
  // Maps a sample request to its template: "GET /files/{id}/content" is stored under "GET
  // /files/7/content". Templates that differ only in the names in braces share one entry, so `add`
  // doesn't throw for them below.
  const templates = new Map<string, string>();
  for (const file of files) {
    const [room, name = ''] = file.slice(0, -3).split(sep);
    // Each module has to export its table under the name of its file.
    const table: Record<string, { row: OperationRow }> = (
      await import(`../../../src/rest/api/${room}/${name}.ts`)
    )[name];
    for (const { row } of Object.values(table)) templates.set(row.send.replace(/{\w+}/g, '7'), row.send);
  }
  expect(templates.size).toBeGreaterThan(200);
  // Where a literal segment and a name both fit, the rank decides, so reversing the order must not
  // change the result.
  for (const order of [[...templates.values()], [...templates.values()].reverse()]) {
    const router = new Router<string>();
    for (const template of order) router.add(template, {}, template);
    for (const [request, template] of templates) {
      const [method = '', path = ''] = request.split(' ');
      expect(router.find(method, path, '4.17')?.target).toBe(template);
    }
  }
});

it('accepts two routes for the same path only for different versions', () => {
  const router = new Router<string>();
  router.add('GET /{owner}/things', { since: '4.12.1', before: '4.15' }, 'old');
  router.add('GET /{user}/things', { since: '4.15' }, 'new');
  // Each of these overlaps an existing route: {} both, before 4.13 the old one from 4.12.1 on, and
  // since 4.17 the new one, which has no end.
  for (const versions of [{}, { before: '4.13' }, { since: '4.17' }] as const) {
    expect(() => router.add('GET /{id}/things', versions, '')).toThrow('Two routes');
  }
  const find = (version: string) => router.find('GET', '/a%2Fb/things', version);
  expect(['4.12', '4.12.1', '4.14.9'].map((version) => find(version)?.target)).toEqual([
    undefined,
    'old',
    'old',
  ]);
  // The path is split at its slashes before the names are decoded, so "a%2Fb" stays one segment.
  expect(find('4.15')).toEqual({ target: 'new', names: { user: 'a/b' } });
});
