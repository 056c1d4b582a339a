import { ApiCallback, type RestResponse } from './ApiCallback';

/** A function that sends a request: an operation of the server, or several combined by `asCall`. */
export type Call<Parameters, Result> = (parameters: Parameters, callback: ApiCallback<Result>) => void;

export type RequestOf<C> = C extends (parameters: infer Parameters, callback: never) => void
  ? Parameters
  : never;

/**
 * Sends a request and waits for its response; an error is thrown. To load data for a page, use a `Turn` instead: it
 * drops responses that come after the user has left the page.
 * @param onResponse called before the promise settles, with the headers of the response
 */
export function ask<Parameters, Result>(
  call: Call<Parameters, Result>,
  parameters: NoInfer<Parameters>,
  onResponse?: (response: RestResponse) => void,
): Promise<Result> {
  return new Promise((resolve, reject) => call(parameters, new PromiseCallback(resolve, reject, onResponse)));
}

/**
 * Turns a function into a `Call`. The function can send several requests, or a different one on older servers.
 * @param run passes on the response whose headers the caller needs, if any
 */
export function asCall<Parameters, Result>(
  run: (parameters: Parameters, onResponse: (response: RestResponse) => void) => Promise<Result>,
): Call<Parameters, Result> {
  return (parameters, callback) => {
    run(parameters, (response) => callback.setResponse(response)).then(
      (result) => callback.onSuccess(result),
      (error: unknown) => callback.onFailure(error),
    );
  };
}

class PromiseCallback<T> extends ApiCallback<T> {
  constructor(
    override readonly onSuccess: (result: T) => void,
    override readonly onFailure: (error: unknown) => void,
    private readonly onResponse?: (response: RestResponse) => void,
  ) {
    super();
  }

  override setResponse(response: RestResponse): void {
    super.setResponse(response);
    this.onResponse?.(response);
  }
}
