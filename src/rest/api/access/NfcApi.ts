import { object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type {
  CardKeys,
  CardToken,
  NfcDataForInitialize,
  NfcDataForPersonalize,
} from '@/rest/model/access/Cards';
import type { DeviceConfirmation } from '@/rest/model/access/DeviceConfirmation';
import { type NfcTagKeyEnum, SendMediumEnum } from '@/rest/model/enums';

export interface NfcToken {
  /** Identifier of the token's type. */
  readonly type: string | null;
  readonly token: string;
  readonly user?: string | null;
}

export interface NfcExternalAuthentication extends NfcToken {
  readonly key?: NfcTagKeyEnum | null;
  readonly tagChallenge: string;
  readonly group?: string | null;
  readonly asMember?: boolean | null;
}

/** The server's response to a card's challenge. */
export interface NfcSession {
  readonly tesmarChallenge: string;
  readonly sessionKey: string;
}

export const NfcApi = operations('NfcApi', {
  cancelNfc: { send: 'POST /nfc/cancel', body: { nfcTokenParameter: object<NfcToken> } },
  createDeviceConfirmationForPersonalizeNfc: {
    send: 'POST /nfc/personalize/device-confirmations',
    body: { nfcPersonalizeDataParameter: object<{ type: string; user: string }> },
    result: text,
  },
  deleteDeviceConfirmationForPersonalizeNfc: {
    send: 'DELETE /nfc/personalize/device-confirmations/{id}',
    query: { user: required(text), type: required(text) },
  },
  getNfcDataForInitialize: { send: 'GET /nfc/data-for-initialize', result: object<NfcDataForInitialize> },
  getNfcDataForPersonalize: {
    send: 'GET /nfc/data-for-personalize',
    query: { tokenType: required(text), user: required(text) },
    result: object<NfcDataForPersonalize>,
  },
  getNfcToken: { send: 'GET /nfc/{tokenType}/{value}', result: object<CardToken>, mayBeEmpty: true },
  getOtpForPersonalizeNfc: {
    send: 'POST /nfc/personalize/otp',
    query: { medium: required(SendMediumEnum) },
    body: { nfcPersonalizeDataParameter: object<{ type: string; user: string }> },
  },
  initializeNfc: {
    send: 'POST /nfc/initialize',
    once: true,
    body: { nfcInitializeParameter: object<NfcToken> },
    result: object<CardKeys>,
  },
  nfcExternalAuth: {
    send: 'POST /nfc/external-auth',
    body: { nfcExternalAuthenticateParameter: object<NfcExternalAuthentication> },
    result: object<NfcSession>,
  },
  personalizeNfc: {
    send: 'POST /nfc/personalize',
    body: { nfcPersonalizeParameter: object<NfcToken & { tesmarChallenge: string }> },
    confirmed: true,
  },
  viewDeviceConfirmationForPersonalizeNfc: {
    send: 'GET /nfc/personalize/device-confirmations/{id}',
    query: { user: required(text), type: required(text) },
    result: object<DeviceConfirmation>,
  },
});
