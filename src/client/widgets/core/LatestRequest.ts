import { ApiCallback, type RestResponse } from '@/rest/ApiCallback';

/** Hands on only the outcome of the newest request: one that was replaced or dropped has no say any more. */
export class LatestRequest {
  private awaited: ApiCallback<never> | null = null;

  get isRunning(): boolean {
    return this.awaited !== null;
  }

  /** Makes the callback of a new request. Failures go to the general handling, after `fail`. */
  start<T>(
    succeed: (result: T, response: RestResponse | null) => void,
    fail: () => void = () => {},
  ): ApiCallback<T> {
    const isOver = (callback: ApiCallback<T>) => {
      if (this.awaited !== callback) return true;
      this.awaited = null;
      return false;
    };
    const callback = new (class extends ApiCallback<T> {
      override onSuccess(result: T): void {
        if (!isOver(this)) succeed(result, this.getResponse());
      }

      override onFailure(error: unknown): void {
        if (isOver(this)) return;
        fail();
        super.onFailure(error);
      }
    })();
    this.awaited = callback;
    return callback;
  }

  drop(): void {
    this.awaited = null;
  }
}
