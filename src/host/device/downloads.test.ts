/*
 * Runs downloads and PDF printing against a simulated phone, then compares the files left there
 * with the expected names and contents. The browser case switches `state` away from the phone and
 * watches the click on the link instead. `save` and `print` turn the callbacks into promises, so a
 * failure shows up as a rejection.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { startPhone } from '../../../demo/phone/startPhone';
import { state } from '../state';
import { b64toBlob, download, getDownloadLocation, getStorageLocation } from './downloads';
import { doPrintPDF } from './pdf';

const save = (content: string, name: string) =>
  new Promise((success, error) => download(new Blob([content]), name, { success, error }));
const print = (name: string) =>
  new Promise((success, error) => doPrintPDF('<p>1</p>', name, { success, error }));

afterEach(() => vi.restoreAllMocks());

test('numbers a download whose name is taken, and leaves nothing of one that does not fit', async () => {
  const phone = startPhone('android');
  // Each save must end before the next begins, because a name counts as taken only once its file
  // exists.
  for (const owner of ['Dana', 'Emma', 'Ben']) expect(await save(owner, 'my.results.csv')).toBeNull();
  await save('Plan', 'README');
  await save('Map', 'README');
  phone.files.diskFull = true;
  await expect(save('larger than what is left', 'my.results.csv')).rejects.toEqual({ code: 10 });
  const names = ['my.results.csv', 'my.results (1).csv', 'my.results (2).csv', 'README', 'README (1)'];
  expect(phone.files.list().sort()).toEqual([...names].sort());
  const read = (name: string) => phone.files.read(`file:///storage/emulated/0/Download/${name}`);
  expect(names.map(read)).toEqual(['Dana', 'Emma', 'Ben', 'Plan', 'Map']);
});

test.each([
  ['9', 'file:///storage/emulated/0/'],
  ['10', 'file:///storage/emulated/0/Android/media/org.tesmar.mobile/'],
  ['11', 'file:///storage/emulated/0/'],
])('downloads on Android %s lie under %s', (version, location) => {
  // For version 10, `/data` in the address becomes `/media` and `/files` is dropped; the others
  // keep the root of the storage.
  startPhone('android', undefined, { version });
  expect(getDownloadLocation()).toBe(location);
});

test.each(['android', 'ios'] as const)(
  'keeps the letters and the ending of any name: %s',
  async (platform) => {
    const phone = startPhone(platform);
    // In UTF-8 these letters take 250 bytes, and 254 with ".pdf". The number adds 4, so two
    // letters go: 246 + 8 = 254. Dropping just one would give 256, above the usual limit of 255.
    const long = 'ü'.repeat(125);
    for (const name of ['50% März #2.pdf', `${long}.pdf`, `${long}.pdf`]) await save('1', name);
    expect(phone.files.list()).toEqual(['50% März #2.pdf', `${long}.pdf`, `${long.slice(2)} (1).pdf`]);
  },
);

test('reports a PDF as saved only if it was rendered and written', async () => {
  const phone = startPhone('ios');
  await print('../Receipt_12');
  expect(phone.files.read('Receipt_12.pdf')).toMatch(/^%PDF/);
  phone.files.nextWrite = 'fails';
  // A failed write is reported with a fixed text, a failed rendering with the renderer's own
  // error.
  await expect(print('Receipt_13')).rejects.toBe('Unable to save PDF file');
  phone.answers['pdf.fromData'] = { error: 'No page' };
  await expect(print('Receipt_14')).rejects.toBe('No page');
  expect(phone.files.list()).toEqual(['Receipt_12.pdf']);
});

test('a browser saves a download itself', async () => {
  state.isMobile = false;
  Object.assign(state, { device: undefined });
  // A failed expectation in here throws through `download` and so rejects the awaited save.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLElement,
  ) {
    expect((this as HTMLAnchorElement).download).toBe('a.csv');
  });
  expect(await save('1', 'b/a.csv')).toBeNull();
  expect(click).toHaveBeenCalledOnce();
  expect(getStorageLocation()).toBe('');
});

test('base64 may be broken over lines', async () => {
  // Without the white space, `AP8Q` gives 0, 255 and 16, and the padded `IA==` gives 32.
  const blob = b64toBlob('AP8\nQ\r\n IA==', 'application/pdf');
  expect([...new Uint8Array(await blob.arrayBuffer())]).toEqual([0, 255, 16, 32]);
  expect(blob.type).toBe('application/pdf');
});
