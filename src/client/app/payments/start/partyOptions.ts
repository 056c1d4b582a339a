/*
 * Builds the list of ways in which a user can pick the other party of a payment, each with an
 * icon, translated texts and a tap handler. `getPartyOptions` joins three groups in a fixed order:
 * system and own accounts, then scanner and card reader, then users, contacts and typed
 * identifiers. Permissions, the payment mode and the server's `PaymentData` decide which entries
 * appear. Nothing opens while the list is built; the handlers do that later, passing the mode on
 * in the page parameters and a type to ask for through the shared `principalTypeToAsk`.
 */
import { Icon } from '@/client/model/Icon';
import { Parameters, type ParameterValues } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { PrincipalTypeHelper } from '@/client/utils/access/PrincipalTypeHelper';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { DescribedKey } from '@/client/utils/text/KeyArguments';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { opens } from '@/client/widgets/core/opens';
import { type Optional, present } from '@/client/widgets/core/parts';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import { type MobileAppOperationEnum, PrincipalTypeKind, TokenTypeEnum } from '@/rest/model/enums';
import { AUTOCOMPLETE, principalTypeToAsk, withMode } from './chooseParty';

/** One of the options for choosing the other party of a payment. */
export interface PartyOption {
  /**
   * Tells the page which kind of option this is. Several entries can have the way `principal`, one
   * for each type that can be typed, so it doesn't identify an option by itself.
   */
  readonly way: 'system' | 'self' | 'allowedUsers' | 'scan' | 'nfc' | 'user' | 'contacts' | 'principal';
  readonly icon: Icon;
  readonly text: string;
  readonly description: string;
  readonly onTap: () => void;
  /** Called instead of `onTap` if the page runs its only option by itself, so that the user hasn't tapped it. */
  readonly onLink?: () => void;
}

/**
 * The ending that `keyByMode` appends to a translation key. A new value needs a text and a
 * description under each prefix that can be chosen for it.
 */
type Target =
  'User' | 'UserSearchPage' | 'Contact' | 'AccountNumber' | 'MobilePhone' | 'Email' | 'LoginName' | '';

/**
 * Both functions are called without their class here, so they must not depend on `this`.
 */
const { hasPermission, hasAnyPermission } = MobilePermissions;

/** To choose another user as the other party, one of the permissions of the payment mode is needed. */
const USER_PERMISSIONS: Readonly<Partial<Record<PaymentMode, readonly MobileAppOperationEnum[]>>> = {
  MAKE: ['makeUserPayment', 'selfPayment'],
  RECEIVE: ['receivePayment'],
  REQUEST: ['sendPaymentRequestToSystem', 'sendPaymentRequestToUser'],
};

/**
 * Icon and key ending for the identifiers that are typed. A kind without an entry gets no option;
 * tokens are missing because `getPrincipalOption` treats them separately.
 */
const BY_KIND: Readonly<Partial<Record<PrincipalTypeKind, readonly [Icon, Target]>>> = {
  [PrincipalTypeKind.ACCOUNT_NUMBER]: [Icon.NUMBER, 'AccountNumber'],
  [PrincipalTypeKind.MOBILE_PHONE]: [Icon.MOBILE, 'MobilePhone'],
  [PrincipalTypeKind.EMAIL]: [Icon.AT, 'Email'],
  [PrincipalTypeKind.USERNAME]: [Icon.A, 'LoginName'],
  [PrincipalTypeKind.CUSTOM_FIELD]: [Icon.CUSTOM_FIELD, ''],
};

/**
 * A token type without an icon here gets no option for typing it. NFC tags are among these, and
 * are offered through the card reader instead.
 */
const TOKEN_ICONS: Readonly<Partial<Record<TokenTypeEnum, Icon>>> = {
  [TokenTypeEnum.BARCODE]: Icon.BARCODE,
  [TokenTypeEnum.QRCODE]: Icon.QR,
  [TokenTypeEnum.OTHER]: Icon.HASH,
  [TokenTypeEnum.SWIPE]: Icon.SWIPE,
};

/** @param quickType the type for which the page has an input, and which therefore gets no option of its own */
export function getPartyOptions(
  mode: PaymentMode,
  data: PaymentData,
  quickType: PrincipalType | null,
  afterScan?: () => void,
): PartyOption[] {
  const accounts = getAccountOptions(mode);
  // If the server names the users that may be chosen, they replace scanning, card reading,
  // contacts and typed identifiers. Only the system and own account options stay beside them.
  if (data.allowedUsers?.length) {
    const open = getUserSearch(mode, data);
    return [...accounts, option('allowedUsers', Icon.USERS, 'PAYMENTS.quickPayment.toAllowedUser', open)];
  }
  // A mode without an entry, such as `EXTERNAL`, needs no permission here. In `RECEIVE`, a user
  // without `receivePayment` gets no user options, but can still get the scanner and the card
  // reader.
  const needed = USER_PERMISSIONS[mode];
  const users = !needed || hasAnyPermission(needed) ? getUserOptions(mode, data, quickType) : [];
  return [...accounts, ...getReaderOptions(mode, data, afterScan), ...users];
}

/** Nobody is logged in at a point of sale, so it has no contacts. */
export function offersContacts(mode: PaymentMode, { allowContacts = false }: PaymentData): boolean {
  return allowContacts && !(mode === PaymentMode.RECEIVE && Configuration.isPosMode());
}

/**
 * Only `MAKE` can yield both options and `REQUEST` at most the system one. `RECEIVE` and
 * `EXTERNAL` yield an empty list, since both conditions are false for them.
 */
function getAccountOptions(mode: PaymentMode): PartyOption[] {
  const isMake = mode === PaymentMode.MAKE;
  const mayUseSystem = isMake
    ? hasPermission('makeSystemPayment')
    : mode === PaymentMode.REQUEST && hasPermission('sendPaymentRequestToSystem');
  const systemKey = isMake ? 'PAYMENTS.quickPayment.toSystem' : 'TRANSACTIONS.quickRequestPayment.toSystem';

  return present([
    mayUseSystem &&
      formOption('system', Icon.SYSTEM_PAYMENT, systemKey, { paymentMode: mode, systemAccount: true }),
    isMake &&
      hasPermission('selfPayment') &&
      formOption('self', Icon.ACCOUNTS, 'PAYMENTS.quickPayment.betweenMyAccounts', { isSelf: true }),
  ]);
}

/**
 * An option that opens the payment form directly. If the user hasn't tapped it, the form opens as from a link: nothing is
 * paid without a tap.
 */
function formOption(
  way: PartyOption['way'],
  icon: Icon,
  key: DescribedKey,
  values: ParameterValues,
): PartyOption {
  // Makes two handlers that differ only in `isFromLink`. The parameters are created anew on each
  // call, so that one opening of the form can't change the values of the next.
  const open = (isFromLink: boolean) => () => {
    const parameters = Parameters.of(values);
    parameters.isFromLink = isFromLink;
    shell().navigation.open('MAKE_PAYMENT', parameters);
  };
  return { ...option(way, icon, key, open(false)), onLink: open(true) };
}

/** The options for scanning a code and for reading a card. */
function getReaderOptions(mode: PaymentMode, data: PaymentData, afterScan?: () => void): PartyOption[] {
  if (mode === PaymentMode.REQUEST || mode === PaymentMode.EXTERNAL) return [];
  const isReceiving = mode === PaymentMode.RECEIVE;
  // When paying, the scanner is also offered for codes that aren't tokens of a user: either the
  // ticket permission or the camera setting is enough. When receiving, this is false, and only the
  // data from the server counts.
  const paysCodes =
    !isReceiving && (hasPermission('acceptTicket') || Configuration.getDataForUser()?.mobileCameraOnPayment);
  const canScan =
    PrincipalTypeHelper.hasScannableToken(data.principalTypes) || data.allowScanQrCode || paysCodes;
  // Both are needed: the server must accept NFC tags for this payment, and the device must be able
  // to read them.
  const canReadCards =
    PrincipalTypeHelper.hasTokenType(data.principalTypes, TokenTypeEnum.NFC_TAG) &&
    Configuration.isNfcSupported();
  return present([
    canScan &&
      option('scan', Icon.QR, 'PAYMENTS.scanCode', () =>
        DeviceHelper.scanQrCodeAndProcess(isReceiving, afterScan),
      ),
    canReadCards &&
      option('nfc', Icon.CARD, 'PAYMENTS.nfcIdentification', () =>
        shell().navigation.open('NFC_PAYMENT', withMode(mode)),
      ),
  ]);
}

function getUserOptions(
  mode: PaymentMode,
  data: PaymentData,
  quickType: PrincipalType | null,
): PartyOption[] {
  const isReceiving = mode === PaymentMode.RECEIVE;
  // The label follows the same permission that `getUserSearch` checks, so that it announces a
  // search page only if the tap opens one. Change both together.
  const userKey = keyByMode(mode, hasPermission('usersSearch') ? 'UserSearchPage' : 'User');
  const contacts = isReceiving ? 'PAYMENT_PAYER_CONTACT_SELECT' : 'PAYMENT_CONTACT_SELECT';
  // Leaves out types without an id and the one that the page already has an input for. With
  // `quickType` null, all types that have an id stay.
  const types = (data.principalTypes ?? []).filter(({ id }) => id && id !== quickType?.id);
  return present([
    data.allowAutocomplete && option('user', Icon.USER_PAYMENT, userKey, getUserSearch(mode, data)),
    offersContacts(mode, data) &&
      option(
        'contacts',
        Icon.CONTACT_PAYMENT,
        keyByMode(mode, 'Contact'),
        opens(contacts, () => withMode(mode)),
      ),
    ...types.map((type) => getPrincipalOption(mode, type)),
  ]);
}

/**
 * Yields nothing for a type that can't be typed. A token that can be scanned gets an option only
 * if the server also allows manual input, and then with the text for manual codes; other tokens
 * need just an icon.
 */
function getPrincipalOption(mode: PaymentMode, type: PrincipalType): Optional<PartyOption> {
  const create = (icon: Icon, key: DescribedKey) =>
    option('principal', icon, key, getPrincipalForm(mode, type), type.name);
  if (type.kind !== PrincipalTypeKind.TOKEN) {
    const known = type.kind && BY_KIND[type.kind];
    return known && create(known[0], keyByMode(mode, known[1]));
  }
  const icon = type.tokenType && TOKEN_ICONS[type.tokenType];
  if (!icon) return null;
  if (!PrincipalTypeHelper.isScannable(type)) return create(icon, keyByMode(mode, ''));
  return type.allowManualInput && create(icon, 'PAYMENTS.manualCode');
}

/**
 * For the target `Email`, `MAKE` gives `PAYMENTS.quickPayment.toEmail` and `RECEIVE` gives
 * `PAYMENTS.quickReceivePayment.fromEmail`. `EXTERNAL` has its own texts for phone and email only;
 * with `User` it falls back to the request text `TRANSACTIONS.quickRequestPayment.toUser`.
 */
function keyByMode(mode: PaymentMode, target: Target): DescribedKey {
  if (mode === PaymentMode.RECEIVE) return `PAYMENTS.quickReceivePayment.from${target}`;
  if (mode === PaymentMode.MAKE) return `PAYMENTS.quickPayment.to${target}`;
  return mode === PaymentMode.EXTERNAL && (target === 'MobilePhone' || target === 'Email')
    ? `TRANSACTIONS.externalPayment.to${target}`
    : `TRANSACTIONS.quickRequestPayment.to${target}`;
}

function option(
  way: PartyOption['way'],
  icon: Icon,
  key: DescribedKey,
  onTap: () => void,
  name = '',
): PartyOption {
  // The description's key is derived from the text's key: `PAYMENTS.scanCode` leads to
  // `PAYMENTS.scanCode.description`. Both texts get the same name to insert.
  return { way, icon, text: lookUp(key, [name]), description: lookUp(`${key}.description`, [name]), onTap };
}

/** @returns the handler that opens the search for the other party */
function getUserSearch(mode: PaymentMode, { allowedUsers }: PaymentData): () => void {
  // The given users come first, before the permission is looked at, so they can be chosen even by
  // somebody who may not search for users.
  if (allowedUsers?.length) {
    return opens('PAYMENT_ALLOWED_USER_SELECT', () => {
      const parameters = withMode(mode);
      parameters.setUsers(allowedUsers);
      return parameters;
    });
  }
  // Without the search permission, the user types the other party instead. The type is made up
  // here, with `AUTOCOMPLETE` as its internal name, because it isn't one of the server's principal
  // types.
  if (!hasPermission('usersSearch'))
    return getPrincipalForm(mode, { internalName: AUTOCOMPLETE, name: message('PAYMENTS.user') });
  const search = mode === PaymentMode.RECEIVE ? 'PAYMENT_PAYER_USER_SELECT' : 'PAYMENT_USER_SELECT';
  return opens(search, () => withMode(mode));
}

/** @returns the handler that opens the page on which the other party is typed */
function getPrincipalForm(mode: PaymentMode, type: PrincipalType): () => void {
  return opens('PAYMENT_PRINCIPAL_SELECT', () => {
    // The type is handed over when the page is opened, not when the option is built. All options
    // share this one holder, so giving it earlier would leave the type of the last option for
    // every tap.
    principalTypeToAsk.give(type);
    return withMode(mode);
  });
}
