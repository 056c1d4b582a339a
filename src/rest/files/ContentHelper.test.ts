/*
 * Runs `openFile` and the login picture lookup against the shared `restHooks` and `restSettings`
 * objects, whose properties the tests overwrite. Spies and stubbed globals take the place of the
 * gallery and the phone's functions, so the tests read results from recorded calls and returned
 * addresses.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { restHooks, restSettings } from '@/rest/restHooks';
import { ContentHelper, ImageSize } from './ContentHelper';

/**
 * Shallow copies are enough because the tests replace whole properties; `afterEach` writes the
 * originals back.
 */
const [hooks, settings] = [{ ...restHooks }, { ...restSettings }];

beforeEach(() => {
  // The trailing slash is deliberate: the addresses expected below have a single slash before
  // `api` and `content`.
  restSettings.getRootUrl = () => 'https://bank.example/';
});
afterEach(() => {
  Object.assign(restHooks, hooks);
  Object.assign(restSettings, settings);
  vi.unstubAllGlobals();
});

it('shows a picture among the pictures of its list, and downloads any other file', () => {
  const openGallery = vi.fn();
  const ensureDownloadsFolder = vi.fn();
  Object.assign(restHooks, { openGallery });
  vi.stubGlobal('ensureDownloadsFolder', ensureDownloadsFolder);
  const [first, list, second] = [
    { id: '1', contentType: 'image/png' },
    { id: '2', contentType: 'application/pdf' },
    { id: '3', contentType: 'image/jpeg', url: 'https://cdn.example/3' },
  ] as const;

  ContentHelper.openFile([first, list, second], second, false, 'Trip');
  expect(openGallery).toHaveBeenCalledExactlyOnceWith([first, second], second, 'Trip');
  // `openFile` fills in a blank `url` on the caller's own object, while the third file keeps its
  // address.
  expect(first).toHaveProperty('url', 'https://bank.example/api/files/1/content');
  expect(ContentHelper.getImageUrl(second, ImageSize.SMALL)).toBe(
    'https://cdn.example/3?width=300&height=300',
  );

  ContentHelper.openFile([first, list, second], list, false);
  expect(openGallery).toHaveBeenCalledOnce();
  // A second tap doesn't save the file twice. After a failure, a tap tries again.
  ContentHelper.openFile([list], list, false);
  expect(ensureDownloadsFolder).toHaveBeenCalledOnce();
  restHooks.handleError = vi.fn();
  // Argument 1 is the failure callback, which takes the address out of the downloads in flight.
  ensureDownloadsFolder.mock.lastCall?.[1]();
  ContentHelper.openFile([list], list, false);
  expect(ensureDownloadsFolder).toHaveBeenCalledTimes(2);
});

it("finds the login picture of the server's theme", () => {
  vi.stubGlobal('getMaxScreenSize', () => 844);
  expect(ContentHelper.getLoginBackgroundUrl()).toBeNull();
  restSettings.getData = () => ({ tesmarVersion: '4.17', theme: { id: 'a/b?c', version: 3 } });
  expect(ContentHelper.getLoginBackgroundUrl()).toBe(
    'https://bank.example/content/themes/a%2Fb%3Fc/image?name=LOGIN_BACKGROUND&type=MOBILE&width=844&height=844&v=3&tesmarVersion=4.17',
  );
});
