import type { ContextAction } from './model/errors/ContextAction';
import type { ErrorCode } from './model/errors/ErrorCode';
import { PlatformException } from './model/errors/exceptions';
import { parseErrorText } from './model/errors/parseErrorText';
import type { ResponseCallback } from './ResponseCallback';
import { restHooks } from './restHooks';

/** The outcome of a plugin call: callers pass what to do with the result, failures get the general handling. */
export class PlatformResponseCallback implements ResponseCallback {
  constructor(
    private readonly handleResult: (result: string) => void,
    readonly context: ContextAction | null = null,
  ) {}

  static of(success: (result: string) => void, failure: (error: string) => void): PlatformResponseCallback {
    const callback = new PlatformResponseCallback(success);
    callback.onFailure = failure;
    return callback;
  }

  /** Also serves as the failure consumer of callers that need no more than the general handling. */
  static defaultFailureAction(this: void, error: string, context: ContextAction | null = null): void {
    restHooks.hidePopup();
    restHooks.handleError(PlatformResponseCallback.createException(error, context));
  }

  static createException(error: string, context: ContextAction | null = null): PlatformException {
    const { code, message } = parseErrorText(error);
    return new PlatformException(code, context, message);
  }

  /** For steps that find out about a failure themselves. */
  exceptionFor(code: ErrorCode): PlatformException {
    return new PlatformException(code, this.context);
  }

  /** A failure of the caller's own code must not get lost in the plugin that called back. */
  onSuccess(result: string): void {
    try {
      this.handleResult(result);
    } catch (error) {
      restHooks.handleError(error);
    }
  }

  onFailure(error: string): void {
    PlatformResponseCallback.defaultFailureAction(error, this.context);
  }
}

/** Also learns when the plugin is ready and waits for the user, such as for a card. */
export class DeferredPlatformResponseCallback extends PlatformResponseCallback {
  constructor(
    context: ContextAction,
    handleResult: (result: string) => void,
    readonly onReady: () => void,
  ) {
    super(handleResult, context);
  }
}

/** Tells the user whether a download was saved. */
export class FileDownloadResponseCallback extends PlatformResponseCallback {
  /** @param onEnd runs first, whatever the outcome */
  constructor(private readonly onEnd: () => void) {
    super(() => {
      onEnd();
      restHooks.showDownload(true);
    });
  }

  override onFailure(): void {
    this.onEnd();
    restHooks.showDownload(false);
  }
}
