import { ApiCallback, type RestResponse } from './ApiCallback';

/** A request that can be sent: an operation of the server, or several of them made into one by `asCall`. */
export type Call<Parameters, Result> = (parameters: Parameters, callback: ApiCallback<Result>) => void;

export type RequestOf<C> = C extends (parameters: infer Parameters, callback: never) => void
  ? Parameters
  : never;

/**
 * Sends a request and waits for its answer; a failure is thrown. Pages and widgets don't ask so: they load in a `Turn`.
 * @param onResponse comes before the outcome, with the headers of the answer
 */
export function ask<Parameters, Result>(
  call: Call<Parameters, Result>,
  parameters: NoInfer<Parameters>,
  onResponse?: (response: RestResponse) => void,
): Promise<Result> {
  return new Promise((resolve, reject) => call(parameters, new PromiseCallback(resolve, reject, onResponse)));
}

/**
 * Makes one request of what takes several, or another one on older servers.
 * @param run may hand on the answer whose headers count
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
