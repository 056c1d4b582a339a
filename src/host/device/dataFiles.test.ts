/*
 * Saves and loads one text on a simulated phone, and stops its file changes partway to check that
 * a complete text survives. `changesLeft` limits how many changes the phone still carries out, and
 * a save that runs out of them gives no answer. `restart` lifts the limit, so that the next load
 * or save can recover through `openFile`.
 */
import { describe, expect, test } from 'vitest';
import type { PretendPhone } from '../../../demo/phone/PretendPhone';
import { startPhone } from '../../../demo/phone/startPhone';
import { loadFileData, setFileData } from './dataFiles';

const FILE = 'no-backup.txt';
const OLD = 'the old text, which is longer';
const NEW = 'new text';

const load = () => new Promise((success, error) => loadFileData(false, FILE, { success, error }));
const save = (text: string) =>
  new Promise((success, error) => setFileData(false, FILE, text, { success, error }));

/** Pretends that the application starts again after a power cut: from now on files can be changed again. */
function restart(phone: PretendPhone): void {
  phone.files.changesLeft = Number.POSITIVE_INFINITY;
}

describe.each(['android', 'ios'] as const)('on %s', (platform) => {
  test('replaces the whole text', async () => {
    const phone = startPhone(platform);
    // Opening creates a missing file, so the first load passes an empty text instead of an error.
    expect(await load()).toBe('');
    await save(OLD);
    expect(await save(NEW)).toBe('');
    expect(await load()).toBe(NEW);
    expect(phone.files.list()).toEqual([FILE]);
  });

  test('keeps the old or the new text complete, whenever the power fails', async () => {
    const found = new Set();
    for (let changes = 0; changes < 8; changes++) {
      const phone = startPhone(platform);
      await save(OLD);
      phone.files.changesLeft = changes;
      // The timer ends the wait for a save that stays unanswered.
      const ended = await Promise.race([save(NEW), new Promise((done) => setTimeout(done, 20, 'no power'))]);
      restart(phone);
      const text = await load();
      expect([OLD, NEW]).toContain(text);
      if (ended === '') expect(text).toBe(NEW);
      found.add(text);
      await save('a later text');
      expect(await load()).toBe('a later text');
    }
    // Both texts must turn up, or the limits from 0 to 7 would miss one side of the switch.
    expect(found.size).toBe(2);
  });

  test('keeps the old text and fails when the phone is full', async () => {
    const phone = startPhone(platform);
    await save(OLD);
    phone.files.diskFull = true;
    await expect(save(NEW)).rejects.toEqual({ code: 10 });
    expect(await load()).toBe(OLD);
    expect(phone.files.list()).toEqual([FILE]);
  });
});

test('restores the text that a power cut left in the temporary file, before it writes another one', async () => {
  const phone = startPhone('ios');
  await save(OLD);
  phone.files.changesLeft = 5;
  void save(NEW);
  await new Promise((done) => setTimeout(done, 20));
  expect(phone.files.list()).toEqual([`${FILE}.part`]);
  restart(phone);
  phone.files.nextWrite = 'fails';
  // The save first moves the temporary file into place. Otherwise it would truncate the only copy
  // of `NEW` before its own write fails.
  await expect(save('newest')).rejects.toEqual({ code: 6 });
  expect(await load()).toBe(NEW);
});
