/*
 * Exercises the loading of the maps script and the search for addresses without a real maps
 * service. Fake timers drive the timeouts, the stubbed `Geocoder` keeps each question with its
 * callback in `asked`, and a test plays the service by calling `host.loadMaps` and then those
 * callbacks. Each test starts with the key `first` and an empty `asked`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import { MapGeocodingException } from '@/rest/model/errors/exceptions';
import { GoogleMapHelper } from './GoogleMapHelper';
import { dropMapsLoader } from './mapsLoader';

type Answer = (results: unknown[], status: string) => void;

let errors: unknown[];
let asked: [question: unknown, answer: Answer][];
const holder = () => ({ buildMap: vi.fn(), onLoadFailed: vi.fn() });
const scripts = () =>
  [...document.querySelectorAll<HTMLScriptElement>('script[src*=maps]')].map(
    ({ src }) => new URL(src).search,
  );
const useKey = (mapBrowserApiKey: string) => Configuration.setMobileData({ mapBrowserApiKey }, 'guestData');
const at = (lat: number) => [{ geometry: { location: { lat: () => lat, lng: () => 2 } } }];

beforeEach(() => {
  ({ errors } = openShell());
  vi.useFakeTimers();
  useKey('first');
  asked = [];
  class Geocoder {
    geocode(question: unknown, answer: Answer): void {
      asked.push([question, answer]);
    }
  }
  vi.stubGlobal('google', { maps: { Geocoder } });
});

// The helper is held in a module variable, so without this the next test would find its old state,
// or its script still in the document.
afterEach(() => {
  dropMapsLoader();
  vi.useRealTimers();
});

it('loads the script once, then builds all waiting maps and finds the last requested address', async () => {
  const holders = [holder(), holder()];
  const replaced = vi.fn();
  for (const waiting of holders) GoogleMapHelper.loadMap(waiting);
  // This request is still pending when the next one takes its place, so its promise must never
  // settle: `replaced` serves as both handlers and stays uncalled.
  GoogleMapHelper.geocode({ city: 'Elsewhere' }).then(replaced, replaced);
  const found = GoogleMapHelper.geocode({
    zip: '12',
    city: ' Rocha ',
    street: 'Mill Lane',
    region: ' ',
    country: 'UY',
  });
  expect(scripts()).toEqual(['?key=first&callback=loadMaps']);

  host.loadMaps?.();
  // `onLoaded` asks the geocoder synchronously, so the question is already there. The answer also
  // cancels the 8-second timeout; the timers left are the 100 ms delays of the two maps.
  asked[0]?.[1](at(1), 'OK');
  await vi.runAllTimersAsync();
  expect(holders.map(({ buildMap }) => buildMap.mock.calls.length)).toEqual([1, 1]);
  expect(asked.map(([question]) => question)).toEqual([{ address: 'Mill Lane, Rocha, 12', region: 'UY' }]);
  expect(await found).toEqual({ latitude: 1, longitude: 2 });
  expect([replaced.mock.calls, errors]).toEqual([[], []]);
});

it("reports why an address wasn't found, and never returns the position of an earlier one", async () => {
  GoogleMapHelper.geocode({ city: 'Earlier' });
  host.loadMaps?.();
  const unknown = GoogleMapHelper.geocode({ city: 'Nowhere' });
  asked[0]?.[1](at(1), 'OK');
  asked[1]?.[1]([], 'ZERO_RESULTS');
  await expect(unknown).rejects.toThrow(MapGeocodingException);
  await expect(GoogleMapHelper.geocode({ country: 'UY' })).rejects.toThrow(MapGeocodingException);
  expect(asked).toHaveLength(2);

  const unanswered = GoogleMapHelper.geocode({ zip: '12' });
  vi.advanceTimersByTime(8000);
  await expect(unanswered).rejects.toMatchObject({ type: 'AUTHENTICATION' });
  // The key is checked before the state, so even a loaded service gives an error: `geocode`
  // rejects, while `loadMap` throws at once.
  useKey('');
  await expect(GoogleMapHelper.geocode({ zip: '12' })).rejects.toMatchObject({ type: 'NOT_DEFINED' });
  expect(() => GoogleMapHelper.loadMap(holder())).toThrow(expect.objectContaining({ type: 'NOT_DEFINED' }));
});

it('reports a script that takes over 30 seconds to load, unless it was replaced meanwhile', () => {
  GoogleMapHelper.loadMap(holder());
  vi.advanceTimersByTime(20_000);
  dropMapsLoader();
  useKey('second');
  const waiting = holder();
  GoogleMapHelper.loadMap(waiting);
  // The clock is now at 49,999 ms, past the first script's limit of 30,000, but only 29,999 ms
  // into the second's: the timer of the dropped loader must not fire.
  vi.advanceTimersByTime(29_999);
  expect([scripts(), waiting.onLoadFailed.mock.calls]).toEqual([['?key=second&callback=loadMaps'], []]);
  vi.advanceTimersByTime(1);
  expect([scripts(), waiting.onLoadFailed.mock.calls]).toMatchObject([
    [],
    [[{ code: ErrorCode.MAP_NOT_LOADED }]],
  ]);
});
