import { object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';

interface InviteDataForSend {
  /** 0 for no limit. */
  readonly maxRecipients?: number;
  readonly subject?: string;
  /** HTML. */
  readonly body?: string;
}

export const InviteApi = operations('InviteApi', {
  getInviteDataForSend: {
    send: 'GET /invite/data-for-send',
    result: object<InviteDataForSend>,
  },
  sendInvitation: {
    send: 'POST /invite',
    body: { sendInvitation: object<{ toEmails: readonly string[]; assignBroker?: boolean | null }> },
    once: true,
  },
});
