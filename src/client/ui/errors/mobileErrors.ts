/*
 * Maps an exception raised in the application to a notice or a dedicated reaction, and reports
 * whether it did so. The checks run from top to bottom and the first match ends them: messages
 * meant for the user come first, then the table of fixed texts, then types that need their own
 * data or handler. Connection, credential and platform errors are passed on to other modules. A
 * false result leaves the error to the caller.
 */
import { isInvalidPassword } from '@/client/utils/errorQueries';
import { shell } from '@/client/utils/shell';
import { MapKeyExceptionTypeTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import {
  ConnectionException,
  EncodingNotSupportedPrintException,
  FileException,
  InvalidAmountException,
  InvalidMapKeysException,
  InvalidNumberException,
  InvalidPeriodException,
  MapGeocodingException,
  type MobileException,
  NothingSentException,
  NumberMustBePositiveException,
  PageNotAvailableException,
  PaymentException,
  PlatformException,
  StuckScriptException,
  UnclearAmountException,
  UnknownOutcomeException,
  UnknownStatusException,
  UnsupportedEnumValueException,
  UnsupportedMobileOperationException,
  UserNotFoundException,
} from '@/rest/model/errors/exceptions';
import { refuseCredential } from './accessErrors';
import { handleConnectionError, offerNewStart } from './connectionErrors';
import { handlePlatformException } from './platformErrors';
import { showError, showStatus } from './rules';

/** Exceptions that always show the same text. */
const TEXTS: readonly (readonly [new () => MobileException, PlainKey])[] = [
  [InvalidAmountException, 'GENERAL.error.invalidAmount'],
  [InvalidNumberException, 'GENERAL.error.invalidNumber'],
  [InvalidPeriodException, 'GENERAL.error.invalidPeriod'],
  [UserNotFoundException, 'GENERAL.error.entityNotFound.USER'],
  [MapGeocodingException, 'GENERAL.error.couldNotGeocodeLocation'],
  [PageNotAvailableException, 'GENERAL.error.navigation.invalidPage'],
  [NothingSentException, 'GENERAL.error.nothingSent'],
];

/** Exceptions whose message was written for the user. */
const TRANSLATED = [
  PaymentException,
  UnsupportedMobileOperationException,
  FileException,
  UnclearAmountException,
];

/**
 * Shows what went wrong inside the application or the phone.
 * @returns false if there is no text for the error
 */
export function handleMobileException(error: MobileException): boolean {
  // These messages are shown as they are, without a translation key. Since instanceof also matches
  // subclasses, a subclass of one of these types never reaches the table below.
  if (TRANSLATED.some((type) => error instanceof type)) {
    shell().notices.showError(error.message);
    return true;
  }
  const text = TEXTS.find(([type]) => error instanceof type);
  if (text) return showError<PlainKey>(text[1]);
  if (error instanceof ConnectionException) return handleConnectionError();
  if (error instanceof StuckScriptException) return offerNewStart();
  // Only the status is known here, so the text is chosen by it: 413 has a text of its own, while a
  // status without an entry gets the general one.
  if (error instanceof UnknownStatusException) return showStatus(error.status);
  // The page that sent the request shows that its outcome is unknown.
  if (error instanceof UnknownOutcomeException) return true;
  if (isInvalidPassword(error)) return refuseCredential();
  if (error instanceof PlatformException) {
    // The platform handler returns nothing, as it has a fallback text for codes without a rule, so
    // the result is given here.
    handlePlatformException(error);
    return true;
  }
  if (error instanceof UnsupportedEnumValueException) {
    return showError('GENERAL.error.unknownEnumFromServer', error.memberName, error.value);
  }
  if (error instanceof NumberMustBePositiveException) {
    showError('GENERAL.error.positiveNumber');
    // The notice is shown with or without a property, but a field can be marked only when the
    // exception names one.
    if (error.property !== null) markField(error.property);
    return true;
  }
  if (error instanceof InvalidMapKeysException) {
    return showError<PlainKey>(MapKeyExceptionTypeTranslationHandler.getKey(error.type) as PlainKey);
  }
  if (error instanceof EncodingNotSupportedPrintException) {
    return showError('GENERAL.error.printEncodingNotSupported', error.message);
  }
  return false;
}

/**
 * Builds a validation error that names the field but carries no message for it, since the notice
 * has already given the reason. Without a current page nothing is marked.
 */
function markField(property: string): void {
  shell()
    .navigation.getCurrentPage()
    ?.inputs.showValidationErrors({ code: 'validation', properties: [property] });
}
