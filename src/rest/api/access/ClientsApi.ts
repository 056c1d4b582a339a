import { object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { AccessClient, AccessClientType, ClientActivationData } from '@/rest/model/access/AccessClient';
import type { SendMediumEnum } from '@/rest/model/enums';

export interface ActivatedClient {
  readonly accessClient?: AccessClient;
  readonly token?: string;
}

export const ClientsApi = operations('ClientsApi', {
  activateClient: {
    send: 'POST /clients/activate',
    query: { code: required(text), prefix: text },
    once: true,
    result: object<ActivatedClient>,
  },
  createAndActivateClient: {
    send: 'POST /clients/{type}',
    body: { createClientParams: object<{ code: string; prefix: string }> },
    once: true,
    result: object<ActivatedClient>,
  },
  getClientsDataForActivation: {
    send: 'GET /clients/data-for-activation',
    query: { channel: text },
    result: object<ClientActivationData>,
  },
  /** For servers older than 4.16. */
  listClientTypesForUser: {
    send: 'GET /{user}/client-types',
    query: { channel: text },
    result: [object<AccessClientType>],
  },
  /** "activaction" is how the server spells it. */
  sendClientActivationCode: {
    send: 'POST /clients/send-activaction-code',
    body: { sendOtp: object<{ medium: SendMediumEnum | null; mobilePhone: string | null }> },
    result: object<{ sentTo?: string }>,
  },
  unassignClient: { send: 'POST /clients/{key}/unassign', confirmed: true },
  viewClient: { send: 'GET /clients/{key}', result: object<AccessClient> },
});
