import type { ContextAction } from './model/errors/ContextAction';
import { type LoadMode, restHooks } from './restHooks';

/** An answer as callbacks see it, with its header look-up. */
export interface RestResponse {
  readonly status: number;
  readonly text: string;
  getHeader(name: string): string | null;
}

/** Receives exactly one outcome of a request. */
export abstract class ApiCallback<T = void> {
  private response: RestResponse | null = null;

  abstract onSuccess(result: T): void;

  onFailure(error: unknown): void {
    restHooks.handleError(error);
  }

  /** Comes before the outcome, so that paged lists can read the headers afterwards. */
  setResponse(response: RestResponse): void {
    this.response = response;
  }

  getResponse(): RestResponse | null {
    return this.response;
  }
}

export interface ProgressOptions {
  /** Whether the request itself starts the loading indication; it ends with the outcome in any case. */
  readonly showLoading?: boolean;
  readonly loadMode?: LoadMode;
  /** Takes the failure in place of the general handling. */
  readonly onFailure?: (error: unknown) => void;
}

/**
 * Shows that a request runs until its outcome. Pages pass what to do with the result;
 * a subclass that overrides an outcome ends the loading indication itself.
 */
export class ProgressApiCallback<T = void> extends ApiCallback<T> {
  readonly showLoading: boolean;
  readonly loadMode: LoadMode | null;

  constructor(
    private readonly succeed: (result: T) => void = () => {},
    private readonly options: ProgressOptions = {},
  ) {
    super();
    this.showLoading = options.showLoading ?? true;
    this.loadMode = options.loadMode ?? null;
  }

  override onSuccess(result: T): void {
    restHooks.hideLoading(this);
    this.succeed(result);
  }

  override onFailure(error: unknown): void {
    restHooks.hideLoading(this);
    if (this.options.onFailure) this.options.onFailure(error);
    else super.onFailure(error);
  }
}

/** For requests whose outcome nobody waits for: a failure isn't told. */
export class SilentApiCallback<T = void> extends ApiCallback<T> {
  constructor(override readonly onSuccess: (result: T) => void = () => {}) {
    super();
  }

  override onFailure(): void {}
}

/** Picks the messages of a failure by what was being done; without a context they are the general ones. */
export class ContextApiCallback<T = void> extends ApiCallback<T> {
  constructor(
    private readonly context: ContextAction | null,
    private readonly succeed: (result: T) => void,
  ) {
    super();
  }

  override onSuccess(result: T): void {
    this.succeed(result);
  }

  override onFailure(error: unknown): void {
    restHooks.handleError(error, this.context);
  }
}
