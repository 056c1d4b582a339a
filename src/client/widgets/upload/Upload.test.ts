/*
 * Drives the upload fields through their page elements and checks the resulting requests and
 * values. Requests are only recorded, together with their receivers, and each stays open until a
 * test answers it by its position in the record. A test thus decides whether a file is waiting,
 * running or finished when something happens to it.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import type { HttpReceiver, HttpRequest } from '@/rest/sendHttp';
import { inputOf, prepareFields, shownText } from '../../../../tests/fixtures/fieldTests';
import { CustomValueFileUploadField } from './CustomValueFileUploadField';
import { FileUploadField } from './FileUploadField';
import { Upload } from './Upload';

/**
 * Vitest moves `vi.mock` above the imports, so the array that its factory uses must be created
 * just as early.
 */
const sent = vi.hoisted(() => [] as [HttpRequest, HttpReceiver][]);
vi.mock('@/rest/sendHttp', () => ({
  sendHttp: (request: HttpRequest, receiver: HttpReceiver) => sent.push([request, receiver]),
}));

let errors: unknown[];
beforeEach(() => {
  ({ errors } = openShell());
  Configuration.setAppUrl('https://bank.example', 'https://bank.example');
  // The mock keeps a reference to this array, so it is emptied in place.
  sent.length = 0;
});
prepareFields();

/**
 * Advancing by 0 ms still lets pending promise callbacks run, and the upload continues in those.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

async function choose(widget: AbstractWidget, name: string, size = 3): Promise<void> {
  const input = inputOf(widget);
  // An input's own `files` can't be filled from an array. `configurable` lets the next call define
  // the property again.
  Object.defineProperty(input, 'files', { value: [new File(['x'.repeat(size)], name)], configurable: true });
  input.dispatchEvent(new Event('change', { bubbles: true }));
  await settle();
}

async function answer(index: number, status: number, text: string): Promise<void> {
  // The index counts all recorded requests, deletions included.
  sent[index]?.[1].onAnswer({ status, text, content: null, sentHeaders: new Map(), getHeader: () => null });
  await settle();
}

function chip({ element }: AbstractWidget, name: string): Element | undefined {
  // The first match wins, so within a test no file name may be part of another.
  return [...element.querySelectorAll('.itemValue')].find(({ textContent }) => textContent?.includes(name));
}

const remove = (widget: AbstractWidget, name: string) => chip(widget, name)?.querySelector('button')?.click();

/** The form fields of each upload; for other requests the method and the path. */
function requests(): string[] {
  return sent.map(([{ method, address, body }]) =>
    body instanceof FormData
      ? [...body].map(([key, value]) => `${key}=${value instanceof File ? value.name : value}`).join()
      : `${method} ${new URL(address).pathname}`,
  );
}

it('uploads the files one after the other, continues after failures, and fires the finish event once', async () => {
  const upload = Upload.temporary(false);
  const finished = vi.fn();
  upload.addFinishHandler(finished);
  for (const name of ['one', 'two', 'three']) await choose(upload, name);
  sent[0]?.[0].onProgress?.(0.255);
  expect(shownText(upload)).toContain('25.5% - one');
  expect(requests()).toEqual(['file=one']);

  // An error status and a blank id both count as failures, and neither stops the queue.
  await answer(0, 500, '{}');
  await answer(1, 200, ' ');
  expect([upload.hasPendingUploads(), finished.mock.calls.length]).toEqual([true, 0]);
  // With this answer no file is waiting, so the finish event fires although two uploads have
  // failed.
  await answer(2, 201, 'f3');
  expect(finished).toHaveBeenCalledOnce();
  expect(requests()).toEqual(['file=one', 'file=two', 'file=three']);
  expect(errors).toHaveLength(2);
  expect(upload.element.querySelectorAll('.itemValue-error')).toHaveLength(2);
  expect(upload.getItems().map(({ id }) => id)).toEqual(['f3']);
});

it('keeps no removed file, whether its upload was finished, running or waiting', async () => {
  // The field has no id, so its requests carry `scan`.
  const field = new CustomValueFileUploadField({ internalName: 'scan', kind: 'user', type: 'image' });
  const stored = [{ id: 's1', name: 'old' }];
  field.setValue(stored);
  const values: unknown[] = [];
  field.addChangeHandler(() => values.push(field.getValue()?.map(({ id }) => id)));
  for (const name of ['arrived', 'flying', 'waiting']) await choose(field, name);
  await answer(0, 201, 'i1');
  expect(values).toEqual([['i1', 's1']]);

  // `waiting` was never sent and needs no request. `flying` can't be recalled, so it is deleted
  // once its answer brings the id `i2`. `old` only leaves the array that was passed in.
  for (const name of ['waiting', 'flying', 'old']) remove(field, name);
  await answer(1, 201, 'i2');
  expect([field.getValue()?.map(({ id }) => id), stored]).toEqual([['i1'], []]);
  remove(field, 'arrived');
  expect(field.getValue()).toEqual([]);
  expect(requests()).toEqual([
    'customField=scan,customFieldKind=user,image=arrived',
    'customField=scan,customFieldKind=user,image=flying',
    'DELETE /api/images/i2',
    'DELETE /api/images/i1',
  ]);
});

it('refuses a file of the maximum size, and accepts no more files than the maximum count', async () => {
  // This must precede the creation of the field, whose constructor reads the limit.
  Configuration.setMobileData({ maxUploadSize: 10 }, 'guestData');
  const field = new FileUploadField({ maxItems: 2 });
  field.setValue([{ id: 's1', name: 'old' }]);
  await choose(field, 'large', 10);
  expect(document.body.textContent).toContain('The maximum file size is 10');
  expect(shownText(field)).toMatch(/^old Add file/);

  // One stored and one new file reach the maximum of 2, so the note replaces the buttons until one
  // is removed.
  await choose(field, 'small', 9);
  await answer(0, 201, 'f1');
  expect(shownText(field)).toMatch(/^small \(9 .*old You have reached/);
  remove(field, 'small');
  expect(shownText(field)).toMatch(/^old Add file/);
  expect(requests()).toEqual(['file=small', 'DELETE /api/files/f1']);

  // The other files that are dropped with a large one don't hide why it is missing.
  const files = [10, 9].map((size) => new File(['x'.repeat(size)], `dropped ${size}`));
  const dataTransfer = { types: ['Files'], files };
  // Drops are ignored while the field isn't in the document.
  document.body.append(field.element);
  inputOf(field).dispatchEvent(Object.assign(new Event('drop', { bubbles: true }), { dataTransfer }));
  await settle();
  expect(shell().notices.isNoticeVisible()).toBe(true);
  // The refused file took no place, so the second one still fits: 1 stored + 1 new = 2.
  expect(requests().at(-1)).toBe('file=dropped 9');
});

it('finds an uploaded picture among the pictures, even if the gallery cannot show its type', async () => {
  vi.stubGlobal('ensureDownloadsFolder', (ready: () => void) => ready());
  const field = new FileUploadField({ imagesOnly: true });
  await choose(field, 'photo.webp');
  await answer(0, 201, 'i1');
  chip(field, 'photo')?.querySelector<HTMLElement>('.anchor')?.click();
  // The request must be recorded during the tap itself, as nothing is awaited in between.
  expect(requests().at(-1)).toBe('GET /api/images/content/i1');
});
