/*
 * Tests the autocomplete fields through the DOM, with fake timers and without a server. Each
 * mocked request only stores its callback in `sent`, so a test decides when and in which order the
 * answers arrive; that is how late and overtaken answers are produced. An index passed to `answer`
 * is therefore the position of the request among all those sent in the test. A typical test types,
 * lets the delay pass with `wait`, answers, and then compares the value and the events.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration } from '@/client/utils/store/Configuration';
import type { ApiCallback } from '@/rest/ApiCallback';
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import { UsersApi } from '@/rest/api/users/UsersApi';
import { ask } from '@/rest/ask';
import { PageNotAvailableException, ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { afterLookUps } from './afterLookUps';
import { MultiUserAutocompleteField } from './MultiUserAutocompleteField';
import { RecordAutoCompleteField } from './RecordAutoCompleteField';
import { UserAutoCompleteField } from './UserAutoCompleteField';

/** The callbacks of the requests that were sent. The tests call them. */
let sent: ApiCallback<object>[];
let errors: unknown[];

const [anna, bert] = [
  { id: '1', display: 'Anna' },
  { id: '2', display: 'Bert' },
];
const notFound = new ServerMobileRestException(ResponseHttpStatus.NOT_FOUND, {});
const denied = new ServerMobileRestException(ResponseHttpStatus.FORBIDDEN, { code: 'permissionDenied' });
/**
 * The default equals `IDENTIFIER_DELAY`, so one call is enough for a typed identifier to be looked
 * up.
 */
const wait = (time = 1000) => vi.advanceTimersByTimeAsync(time);
const results = () => [...document.querySelectorAll('.optionLabel')].map((label) => label.textContent);

function type(root: ParentNode, text: string): void {
  const input = root.querySelector('input');
  if (input) input.value = text;
  // Setting `value` from a script fires no event, so the field would not notice the text without
  // this.
  input?.dispatchEvent(new Event('input', { bubbles: true }));
}

function answer(index: number, outcome: object): Promise<unknown> {
  if (outcome instanceof Error) sent[index]?.onFailure(outcome);
  else sent[index]?.onSuccess(outcome);
  // Moves no time forward, but lets the promises that depend on the answer run before the test
  // goes on.
  return wait(0);
}

beforeEach(() => {
  vi.useFakeTimers();
  ({ errors } = openShell());
  sent = [];
  const keep = () => ask<never>((callback) => void sent.push(callback));
  for (const name of ['locateUser', 'viewUser', 'searchUsers'] as const) {
    vi.spyOn(UsersApi, name).mockImplementation(keep);
  }
  vi.spyOn(RecordsApi, 'viewRecord').mockImplementation(keep);
  // This user has an `id` but no `user`, so each `UserAutoCompleteField` puts "me" on its list of
  // excluded users.
  vi.spyOn(Configuration, 'getCurrentUser').mockReturnValue({ id: 'me' });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('clears the user when the text that they were found by changes', async () => {
  const field = new UserAutoCompleteField({ maySearch: false, mayLocate: true });
  const told: unknown[] = [];
  field.addChangeHandler(() => told.push(field.getValue()));
  type(field.element, 'anna');
  await wait();
  await answer(0, anna);
  type(field.element, 'carl');
  // The null is told before any delay has passed: the value goes with the first changed key, not
  // with the next look-up.
  expect(told).toEqual([anna, null]);

  await wait();
  // The request for "carl" is already under way as number 1. Typing renews the turn, so its answer
  // with id 3 must have no effect.
  type(field.element, 'bert');
  await answer(1, { id: '3' });
  expect(field.getValue()).toBeNull();
  await wait();
  await answer(2, bert);
  // The box still holds the typed "bert", not the display name "Bert".
  expect([told, field.textBox?.getText()]).toEqual([[anna, null, bert], 'bert']);
});

// The outcomes answer `locateUser` first and then `viewUser`, which is asked only if the first one
// fails. So the logged user, who is located at once but excluded, needs a single outcome. The last
// column counts the errors shown.
it.each<[string, object[], object | null, number]>([
  ['belongs to a user who can be viewed, but not located', [denied, anna], anna, 0],
  ['belongs to nobody', [notFound, notFound], null, 0],
  ['belongs to the logged user', [{ id: 'me' }], null, 0],
  ['returns a list instead of a user', [notFound, [anna]], null, 0],
  ['is only a dot', [notFound, new PageNotAvailableException('.')], null, 0],
  ["can't be requested", [notFound, new Error('lost')], null, 1],
])('looks up an identifier that %s', async (_, outcomes, value, failures) => {
  const field = new UserAutoCompleteField({ maySearch: false, mayLocate: true });
  const command = vi.fn();
  // Not awaited here, as the promise can't settle before the loop below has answered the requests.
  const done = field.selectUserByIdentifierAndRun('x', true, command);
  for (const [index, outcome] of outcomes.entries()) await answer(index, outcome);
  await done;
  expect([field.getValue(), errors.length, sent.length]).toEqual([value, failures, outcomes.length]);
  expect(command).toHaveBeenCalledTimes(value ? 1 : 0);
});

it('shows only the results of the latest text', async () => {
  const field = new RecordAutoCompleteField();
  field.element.querySelector('button')?.click();
  for (const text of ['7', '77', '777', ' ']) {
    type(document.querySelector('.contentBox') ?? document, text);
    await wait();
    if (text !== '77') continue;
    // Request 1 is answered before request 0. The late answer for "7" must not replace the row for
    // "77".
    await answer(1, { id: '77', type: { name: 'Remark' } });
    await answer(0, { id: '7' });
    expect(results()).toEqual(['77 - Remark']);
  }
  await answer(2, { id: '777' });
  // The blank text sends no request, hence 3 for four texts. It also clears the list and makes the
  // pending answer for "777" void.
  expect([results(), sent.length]).toEqual([[], 3]);
});

it('says that nothing was found only after a search, and that no user is selected only without one', async () => {
  // With every permission granted, the inner field offers the search popup instead of a text box.
  vi.spyOn(MobilePermissions, 'hasPermission').mockReturnValue(true);
  const field = new MultiUserAutocompleteField('To');
  const label = field.element.querySelector('.autocompleteValue');
  const noneSelected = label?.textContent;
  field.element.querySelector('button')?.click();
  const popup = document.querySelector('.contentBox') ?? document;
  const saysNothingFound = () => popup.querySelector<HTMLElement>('.optionsNoResult')?.hidden === false;
  expect(saysNothingFound()).toBe(false);
  type(popup, 'x');
  await wait();
  await answer(0, { rows: [] });
  expect(saysNothingFound()).toBe(true);
  type(popup, 'anna');
  await wait();
  await answer(1, { rows: [anna] });
  expect(saysNothingFound()).toBe(false);
  // The tap handler sits on the child of the row, not on the row itself.
  popup.querySelector<HTMLElement>('.row > *')?.click();
  expect([field.getValue(), label?.textContent === noneSelected]).toEqual([[anna], false]);
  field.setValue(null);
  expect(label?.textContent).toBe(noneSelected);
});

it('accepts typed identifiers unchecked, each once, where the logged user may not look up users', async () => {
  const field = new MultiUserAutocompleteField('To');
  // The second "anna" adds no chip, but the box is emptied all the same. No request is sent, as
  // the identifier itself serves as the user's id.
  for (const text of ['anna', 'bert', 'anna']) {
    type(field.element, text);
    await wait();
  }
  expect(field.getValue().map(({ id }) => id)).toEqual(['anna', 'bert']);
  expect([field.element.querySelector('input')?.value, sent.length]).toEqual(['', 0]);
});

describe('a tap on "Save" just after typing', () => {
  /** Shows the field, types "anna" and taps. Returns the users with whom the form was sent, and how each tap ended. */
  function typeAndTap(field: UserAutoCompleteField) {
    const saved: unknown[] = [];
    const ends: unknown[] = [];
    // `afterLookUps` searches the document for marked fields, so a detached field would be missed.
    document.body.append(field.element);
    const tap = async () => {
      // Gives the result of `push`, the new length, if the action runs. A first successful tap
      // thus ends with 1, and a tap that sends nothing with undefined.
      const answer = afterLookUps(() => saved.push(field.getValue()));
      ends.push(await Promise.resolve(answer).catch((error: Error) => error.name));
    };
    type(field.element, 'anna');
    // Taps before the delay has passed, so the request comes from `lookUpTyped` and not from the
    // typing.
    void tap();
    return { saved, ends, tap };
  }
  const isMarked = (field: UserAutoCompleteField) =>
    field.element.querySelector('input')?.getAttribute('aria-invalid') === 'true';

  it.each<[string, object[], unknown[], unknown, boolean]>([
    ['sends whom the server finds', [anna], [anna], 1, false],
    ['marks a name that nobody has', [notFound, notFound], [], 'UserNotFoundException', true],
    ["sends nothing when the server can't be asked", [notFound, new Error('lost')], [], 'Error', false],
  ])('%s', async (_, outcomes, users, end, marks) => {
    const field = new UserAutoCompleteField({ maySearch: false, mayLocate: true });
    const { saved, ends } = typeAndTap(field);
    for (const [index, outcome] of outcomes.entries()) await answer(index, outcome);
    expect([saved, ends, isMarked(field)]).toEqual([users, [end], marks]);
  });

  it('counts once when the look-up is slow and the user taps again, and not after further typing', async () => {
    const field = new UserAutoCompleteField({ maySearch: false, mayLocate: true });
    const { saved, ends, tap } = typeAndTap(field);
    void tap();
    // Both taps sent a request. The first answer belongs to an outdated call and ends with
    // undefined; only the second saves.
    for (const index of [0, 1]) await answer(index, anna);
    expect([saved, ends]).toEqual([[anna], [undefined, 1]]);

    type(field.element, 'ann');
    void tap();
    // The answer for "ann" arrives when the box says "anne". The texts differ, so nothing is saved
    // and no user is set.
    type(field.element, 'anne');
    await answer(2, anna);
    expect([saved.length, ends.at(-1), field.getValue()]).toEqual([1, undefined, null]);
    // This empties the box, so there is no open text left, and the tap runs the action at once
    // with null.
    field.setValue(null);
    await tap();
    expect(saved).toEqual([anna, null]);
  });
});
