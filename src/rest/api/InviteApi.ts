/*
 * Declares the calls to read the data for an invitation and to send one to several e-mail
 * addresses at once.
 */
import { object, text } from './kinds';
import { operations } from './operations';

export const InviteApi = operations('InviteApi', {
  getInviteDataForSend: { send: 'GET /invite/data-for-send', query: { fields: [text] }, result: object },
  sendInvitation: {
    send: 'POST /invite',
    body: { sendInvitation: object<{ toEmails: readonly string[]; assignBroker?: boolean | null }> },
  },
});
