/*
 * Chooses what the user sees when the phone, a card, the printer or another plugin reports an
 * error. The error code selects a rule from one table; some rules also look at the context, that
 * is, what the card was being used for. Codes without a rule fall back to the plugin's own
 * message. A count of failed card reads, kept in a module of its own, changes the text when a
 * payment fails again.
 */
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { failedCardReads } from '@/client/utils/device/failedCardReads';
import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import type { PlatformException } from '@/rest/model/errors/exceptions';
import { follow, type Handler, type Rule, showError } from './rules';

type PlatformRule = Rule<PlatformException>;

/**
 * Keys whose text takes the error code as its argument. The compiler refuses any other key in
 * withCode.
 */
type CodeKey =
  | 'CONFIGURATION.error.invalidCard'
  | 'CONFIGURATION.error.invalidCardFileNotFound'
  | 'GENERAL.error.couldNotLoadMap'
  | 'GENERAL.error.couldNotLocateByGPS';

const withCode =
  (key: CodeKey): Handler<PlatformException> =>
  ({ code }) =>
    showError(key, String(code));

/**
 * The text is looked up when the handler runs, not when the tables below are built, so the
 * translations needn't be ready while this module loads.
 */
const showInfo = (key: PlainKey) => (): true => {
  shell().notices.showInfo(messageHtml(key));
  return true;
};

const invalidCard = withCode('CONFIGURATION.error.invalidCard');

/** The messages for an empty card, by what the card was used for. */
const EMPTY_CARD: Readonly<Partial<Record<ContextAction, PlatformRule>>> = {
  [ContextAction.FORMAT_CARD]: showInfo('CONFIGURATION.emptyCardForFormat'),
  [ContextAction.READ_CARD]: showInfo('CONFIGURATION.emptyCard'),
  [ContextAction.PERSONALIZE_CARD]: 'CONFIGURATION.error.initializeCardRequired',
};

const DUPLICATE: Readonly<Partial<Record<ContextAction, PlatformRule>>> = {
  [ContextAction.PERSONALIZE_CARD]: 'CONFIGURATION.error.cardAlreadyPersonalized',
};

/**
 * Picks the rule by context, and falls back to invalidCard if the context is null or has no entry.
 * With EMPTY_CARD, READ_CARD leads to an info notice, while PAYMENT, which isn't listed, shows the
 * invalid card text with the code.
 */
const byContext =
  (rules: Readonly<Partial<Record<ContextAction, PlatformRule>>>): Handler<PlatformException> =>
  (error, context) =>
    follow((context && rules[context]) ?? invalidCard, error, context);

/**
 * Counts first, then compares. Starting from 0, the first failure in a payment makes the count 1
 * and asks for another try; the second makes it 2 and shows the code. Failures in other contexts
 * raise the count too, but show the code at once. The count isn't reset here.
 */
const tellFailedRead: Handler<PlatformException> = ({ code }, context) => {
  failedCardReads.count += 1;
  return context === ContextAction.PAYMENT && failedCardReads.count < 2
    ? showError('CONFIGURATION.error.tryAgain')
    : showError('CONFIGURATION.error.couldNotReadCard', String(code));
};

/**
 * The type is partial, so the compiler doesn't report a code without an entry: such a code is
 * handled by tellPluginMessage.
 */
const RULES: Readonly<Partial<Record<ErrorCode, PlatformRule>>> = {
  [ErrorCode.NFC_DISABLED]: () => {
    // The function that opens the settings is handed to the notice, not called here.
    shell().notices.showError(messageHtml('CONFIGURATION.error.nfcDisabled'), DeviceHelper.openNfcSettings);
    return true;
  },
  [ErrorCode.APPLICATION_NOT_FOUND]: byContext(EMPTY_CARD),
  [ErrorCode.DUPLICATE_ERROR]: byContext(DUPLICATE),
  [ErrorCode.FILE_NOT_FOUND]: withCode('CONFIGURATION.error.invalidCardFileNotFound'),
  [ErrorCode.PERMISSION_DENIED]: invalidCard,
  [ErrorCode.INTEGRITY_ERROR]: invalidCard,
  [ErrorCode.AUTHENTICATION_ERROR]: invalidCard,
  [ErrorCode.LENGTH_ERROR]: invalidCard,
  [ErrorCode.PARAMETER_ERROR]: invalidCard,
  [ErrorCode.INVALID_CARD]: invalidCard,
  [ErrorCode.TAG_LOST]: tellFailedRead,
  [ErrorCode.IO]: tellFailedRead,
  [ErrorCode.GPS_PERMISSION_DENIED]: 'GENERAL.error.gpsPermissionRequired',
  [ErrorCode.GPS_POSITION_UNAVAILABLE]: withCode('GENERAL.error.couldNotLocateByGPS'),
  [ErrorCode.GPS_TIMEOUT]: withCode('GENERAL.error.couldNotLocateByGPS'),
  [ErrorCode.GPS_UNKNOWN_ERROR]: withCode('GENERAL.error.couldNotLocateByGPS'),
  [ErrorCode.MAP_NOT_LOADED]: withCode('GENERAL.error.couldNotLoadMap'),
  [ErrorCode.BARCODE_UNKNOWN_ERROR]: 'GENERAL.error.couldNotReadBarcode',
  [ErrorCode.UNSUPPORTED_CAMERA]: 'GENERAL.error.scanCodeNotSupported',
  [ErrorCode.BT_UNABLE_TO_CONNECT]: 'GENERAL.error.printCouldNotConnectToPrinter',
  [ErrorCode.BT_UNABLE_TO_DISCONNECT]: 'GENERAL.error.printCouldNotDisconnectFromPrinter',
  [ErrorCode.BT_ERROR_SENDING_DATA]: 'GENERAL.error.printCouldNotSendDataToPrinter',
  [ErrorCode.ACCESS_COARSE_LOCATION_PERMISSION_ERROR]: 'GENERAL.error.locationPermissionRequired',
  [ErrorCode.BLUETOOTH_ADVERTISE_PERMISSION_ERROR]: 'GENERAL.error.bluetoothPermissionRequired',
  [ErrorCode.BLUETOOTH_SCAN_PERMISSION_ERROR]: 'GENERAL.error.bluetoothPermissionRequired',
  [ErrorCode.BLUETOOTH_CONNECT_PERMISSION_ERROR]: 'GENERAL.error.bluetoothPermissionRequired',
};

/** Shows an error of the phone or of one of its plugins. */
export function handlePlatformException(error: PlatformException): void {
  follow(RULES[error.code] ?? tellPluginMessage, error, error.context);
}

/**
 * A blank message says nothing, so the code is shown instead. A message made only of digits with
 * an optional sign, such as -12, is itself treated as a code, while "error 12" is shown as text.
 */
function tellPluginMessage({ code, message }: PlatformException): true {
  if (message.trim() === '') return showError('GENERAL.error.unknownCodeError', String(code));
  return /^[+-]?\d+$/.test(message)
    ? showError('GENERAL.error.unknownCodeError', message)
    : showError('GENERAL.error.unknownError', message);
}
