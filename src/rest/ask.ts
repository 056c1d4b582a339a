import { ApiCallback } from './ApiCallback';

/** Waits for the answer of a request: `await ask((callback) => AuthApi.getAuth({}, callback))`. A failure is thrown. */
export function ask<T>(send: (callback: ApiCallback<T>) => void): Promise<T> {
  return new Promise((resolve, reject) => send(new PromiseCallback(resolve, reject)));
}

class PromiseCallback<T> extends ApiCallback<T> {
  constructor(
    override readonly onSuccess: (result: T) => void,
    override readonly onFailure: (error: unknown) => void,
  ) {
    super();
  }
}
