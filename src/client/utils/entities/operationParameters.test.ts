/*
 * Checks how page parameters become the data of a request.
 */
import { expect, it } from 'vitest';
import { Parameters } from '@/client/model/Parameters';
import { toHttpRequestData, toRunParameter } from './operationParameters';

it('passes on the parameters and headers that another site sent back', () => {
  const parameters = new Parameters();
  parameters.set('id', '5');
  // Only the first of several values is passed on. "id" lacks the prefix and is left out.
  parameters.set(toRunParameter('amount'), '3', '4');
  // The comma before "text/plain" doesn't separate headers, as no name with a colon follows it.
  parameters.set('headers', 'Referer:https://shop.example,Accept:text/html,text/plain,X-Empty:');
  expect(toHttpRequestData(parameters)).toEqual({
    parameters: { amount: '3' },
    headers: { Referer: 'https://shop.example', Accept: 'text/html,text/plain', 'X-Empty': '' },
    body: null,
  });
  expect(toHttpRequestData(new Parameters())).toEqual({ parameters: {}, headers: {}, body: null });
});
