import type { ContextAction } from './model/errors/ContextAction';
import type { ErrorCode } from './model/errors/ErrorCode';
import { PlatformException } from './model/errors/exceptions';
import { parseErrorText } from './model/errors/parseErrorText';
import type { ResponseCallback } from './ResponseCallback';
import { restHooks } from './restHooks';

/** The callback of a plugin call. Callers pass what to do with the result; errors get the general handling. */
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

  /** The general error handling, which callers can also pass as their own error callback. */
  static defaultFailureAction(this: void, error: string, context: ContextAction | null = null): void {
    restHooks.hidePopup();
    restHooks.handleError(PlatformResponseCallback.createException(error, context));
  }

  static createException(error: string, context: ContextAction | null = null): PlatformException {
    const { code, message } = parseErrorText(error);
    return new PlatformException(code, context, message);
  }

  /** Creates the exception for an error that the caller detected, and not the plugin. */
  exceptionFor(code: ErrorCode): PlatformException {
    return new PlatformException(code, this.context);
  }

  /** Handle errors of the caller's code here, or they would get lost in the plugin that calls this. */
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

/** `onReady` is called when the plugin begins to wait for the user, for example to hold a card to the phone. */
export class DeferredPlatformResponseCallback extends PlatformResponseCallback {
  constructor(
    context: ContextAction,
    handleResult: (result: string) => void,
    readonly onReady: () => void,
  ) {
    super(handleResult, context);
  }
}

/** Shows the user whether a download was saved. */
export class FileDownloadResponseCallback extends PlatformResponseCallback {
  /** @param onEnd called first, whether the download was saved or not */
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
