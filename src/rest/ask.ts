import { isNumeric } from '@/utils/MobileUtils';
import { ApiCallback, type RestResponse } from './ApiCallback';
import { RequestHeader } from './RequestHeader';

/** A function that asks the server: an operation, or a function that sends several requests. */
export type Call<Request, Result> = (request: Request) => Promise<Result>;

export type RequestOf<C> = C extends (request: infer Request) => unknown ? Request : never;

/** Where rows stand in a list that the server sends in pages. */
export interface Paging {
  readonly currentPage?: number | null;
  readonly pageSize?: number | null;
  readonly hasNextPage?: boolean;
}

export interface ResultPage<T> extends Paging {
  readonly rows: readonly T[];
}

type Send<Result> = (callback: ApiCallback<Result>) => void;

/** Waits for a request of the REST client. Where there is an operation, call that instead. */
export function ask<Result>(send: Send<Result>): Promise<Result> {
  return new Promise((resolve, reject) => send(new PromiseCallback(resolve, reject)));
}

/** Like `ask`, for a request whose response has a page of rows. */
export function askForPage<Result>(send: Send<Result>): Promise<[Result, Paging]> {
  return new Promise((resolve, reject) => {
    const callback = new PromiseCallback<Result>(
      (result) => resolve([result, readPaging(callback.getResponse())]),
      reject,
    );
    send(callback);
  });
}

class PromiseCallback<T> extends ApiCallback<T> {
  constructor(
    override readonly onSuccess: (result: T) => void,
    override readonly onFailure: (error: unknown) => void,
  ) {
    super();
  }
}

function readPaging(response: RestResponse | null): Paging {
  const readInteger = (header: string) => {
    const text = response?.getHeader(header);
    return isNumeric(text) ? Number(text) : null;
  };
  return {
    currentPage: readInteger(RequestHeader.CURRENT_PAGE),
    pageSize: readInteger(RequestHeader.PAGE_SIZE),
    hasNextPage: response?.getHeader(RequestHeader.HAS_NEXT_PAGE) === 'true',
  };
}
