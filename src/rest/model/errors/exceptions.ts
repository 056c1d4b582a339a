import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { dropNulls } from '@/utils/Maybe';
import type { ContextAction } from './ContextAction';
import type { ErrorCode } from './ErrorCode';
import type { ResponseHttpStatus } from './ResponseHttpStatus';

// Every class sets its `name`, which error messages show. The class's own name won't do, because the build shortens it.

/** The base class of all errors that the application itself throws. */
export abstract class BaseMobileException extends Error {}

/** Any error that isn't an error response of the server. */
export abstract class MobileException extends BaseMobileException {}

/** The server couldn't be reached or understood; the message is for the log. */
export class ConnectionException extends MobileException {
  override name = 'ConnectionException';
}

/** The request was refused with a status that the application doesn't handle; the message is for the log. */
export class UnknownStatusException extends MobileException {
  override name = 'UnknownStatusException';

  constructor(readonly status: number) {
    super(
      `Unsupported HTTP Status code received from server: ${status}. Please add the corresponding status to this class and register a handler for it in the MobileErrorHandler class`,
    );
  }
}

/** A header of the request contains characters that can't be sent, so the request wasn't sent. */
export class UnsendableHeaderException extends MobileException {
  override name = 'UnsendableHeaderException';

  constructor(readonly header: string) {
    super(`The value of ${header} holds characters that can't be sent`);
  }
}

/** It's unknown whether a request that moves money was carried out. The page that sent the request tells the user. */
export class UnknownOutcomeException extends MobileException {
  override name = 'UnknownOutcomeException';
}

/** The user has stopped waiting before anything was sent. */
export class NothingSentException extends MobileException {
  override name = 'NothingSentException';
}

/** A file couldn't be fetched; the message is translated. */
export class FileException extends MobileException {
  override name = 'FileException';
}

/** The browser can't load a script until the application is loaded anew; the message is for the log. */
export class StuckScriptException extends MobileException {
  override name = 'StuckScriptException';
}

/** There is no page for an anchor; the message is for the log. */
export class PageNotAvailableException extends MobileException {
  override name = 'PageNotAvailableException';
}

export class PageNotFoundInHistoryException extends MobileException {
  override name = 'PageNotFoundInHistoryException';
}

/** A payment can't be made or received. The message says why, and is translated. */
export class PaymentException extends MobileException {
  override name = 'PaymentException';
}

/** The user can't do something on this phone or with their permissions. The message is shown to them. */
export class UnsupportedMobileOperationException extends MobileException {
  override name = 'UnsupportedMobileOperationException';
}

export class InvalidAmountException extends MobileException {
  override name = 'InvalidAmountException';
}

/** The amount has too many decimals, or they may be thousands. The message says what to type, and is translated. */
export class UnclearAmountException extends InvalidAmountException {
  override name = 'UnclearAmountException';
}

export class InvalidNumberException extends MobileException {
  override name = 'InvalidNumberException';
}

/** The beginning of a period is after its end. */
export class InvalidPeriodException extends MobileException {
  override name = 'InvalidPeriodException';
}

/** The user has typed the name of nobody whom the server knows. */
export class UserNotFoundException extends MobileException {
  override name = 'UserNotFoundException';
}

export class MapGeocodingException extends MobileException {
  override name = 'MapGeocodingException';
}

export class NumberMustBePositiveException extends MobileException {
  override name = 'NumberMustBePositiveException';

  /** @param property the request's property that the field fills: by this name, the page finds the field to mark */
  constructor(readonly property: string | null) {
    super();
  }
}

export const MapKeyExceptionType = {
  NOT_DEFINED: 'NOT_DEFINED',
  AUTHENTICATION: 'AUTHENTICATION',
} as const;
export type MapKeyExceptionType = (typeof MapKeyExceptionType)[keyof typeof MapKeyExceptionType];

export class InvalidMapKeysException extends MobileException {
  override name = 'InvalidMapKeysException';

  constructor(readonly type: MapKeyExceptionType) {
    super();
  }
}

/** The host library or a plugin failed. */
export class PlatformException extends MobileException {
  override name = 'PlatformException';

  constructor(
    readonly code: ErrorCode,
    readonly context: ContextAction | null = null,
    message?: string | null,
  ) {
    super(message ?? '');
  }
}

/** The message is the name of the encoding that the printer settings ask for. */
export class EncodingNotSupportedPrintException extends MobileException {
  override name = 'EncodingNotSupportedPrintException';
}

/** The server sent an error code that the application doesn't know. */
export class UnsupportedEnumValueException extends MobileException {
  override name = 'UnsupportedEnumValueException';

  constructor(
    readonly memberName: string,
    readonly value: string,
  ) {
    super();
  }
}

/** The server responded with an error, or didn't respond. The status and the body decide what the user is told. */
export class ServerMobileRestException extends BaseMobileException {
  override name = 'ServerMobileRestException';

  /** The body of the response, without the properties that are null. */
  readonly errorJson: JsonObject | null;

  constructor(
    readonly status: ResponseHttpStatus,
    errorJson: JsonObject | null,
  ) {
    super();
    this.errorJson = dropNulls(errorJson);
  }
}

/** Whether the platform server itself responded with this error, and not a proxy in its place. */
export function isAnswered(error: unknown): error is ServerMobileRestException {
  return error instanceof ServerMobileRestException && error.errorJson !== null;
}
