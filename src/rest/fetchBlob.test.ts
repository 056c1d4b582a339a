/*
 * Checks that `fetchBlob` shares one request among waiting callbacks, with `sendHttp` mocked so
 * that the tests answer by hand.
 */
import { expect, it, vi } from 'vitest';
import { fetchBlob } from './fetchBlob';
import { ResponseCallback } from './ResponseCallback';
import { type HttpAnswer, sendHttp } from './sendHttp';

vi.mock('./sendHttp');
vi.stubGlobal('blobToB64', (_: Blob, { success }: { success(data: string): void }) => success('picture'));

it('fetches a picture once for all callbacks that wait for it, and again after a failure', () => {
  const { calls } = vi.mocked(sendHttp).mock;
  const show = vi.fn();
  // Makes a new callback on each call; the same object twice would count once in the set.
  const fetch = () => fetchBlob('https://bank.example/images/1', ResponseCallback.of(show));
  fetch();
  calls[0]?.[1].onFailure(new Error('lost'));
  fetch();
  fetch();
  // The failed request and its successor; the third call joined the second request.
  expect(calls).toHaveLength(2);
  const answer: HttpAnswer = {
    sentHeaders: new Map(),
    status: 200,
    text: '',
    content: new Blob(),
    getHeader: () => null,
  };
  calls[1]?.[1].onAnswer(answer);
  expect(show.mock.calls).toEqual([['picture'], ['picture']]);
});

it('ends a request only when nobody waits for the picture any more', () => {
  const end = vi.fn();
  vi.mocked(sendHttp).mockReturnValue(end);
  // Another address than above, so the tests share no running request.
  const fetch = () => fetchBlob('https://bank.example/images/2', ResponseCallback.of());
  const [leave, leaveToo] = [fetch(), fetch()];
  leave();
  expect(end).not.toHaveBeenCalled();
  leaveToo();
  expect(end).toHaveBeenCalledOnce();
});
