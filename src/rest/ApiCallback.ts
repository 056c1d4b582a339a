import type { ContextAction } from './model/errors/ContextAction';
import { type LoadMode, restHooks } from './restHooks';

/** What callbacks can read of a response. */
export interface RestResponse {
  readonly status: number;
  readonly text: string;
  getHeader(name: string): string | null;
}

/** Receives the outcome of a request: either `onSuccess` or `onFailure` is called, and only once. */
export abstract class ApiCallback<T = void> {
  private response: RestResponse | null = null;

  abstract onSuccess(result: T): void;

  onFailure(error: unknown): void {
    restHooks.handleError(error);
  }

  /** Called before `onSuccess` or `onFailure`, which can then read the headers. */
  setResponse(response: RestResponse): void {
    this.response = response;
  }

  getResponse(): RestResponse | null {
    return this.response;
  }
}

export interface ProgressOptions {
  /** Whether to show the loading indication when the request starts. It is hidden at the end in any case. */
  readonly showLoading?: boolean;
  readonly loadMode?: LoadMode;
  /** Handles an error in place of the general error handling. */
  readonly onFailure?: (error: unknown) => void;
}

/**
 * Shows the loading indication until the request has ended. Callers pass what to do with the result; a subclass that
 * overrides `onSuccess` or `onFailure` hides the indication itself.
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

/** For requests in the background: an error isn't shown. */
export class SilentApiCallback<T = void> extends ApiCallback<T> {
  constructor(override readonly onSuccess: (result: T) => void = () => {}) {
    super();
  }

  override onFailure(): void {}
}

/** Chooses the error message by what was being done (the context). Without a context it is a general one. */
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
