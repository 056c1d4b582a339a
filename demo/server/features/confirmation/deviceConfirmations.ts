import { DeviceConfirmationsApi } from '@/rest/api/access/DeviceConfirmationsApi';
import type { DeviceConfirmation as View } from '@/rest/model/access/DeviceConfirmation';
import type { InvalidDeviceConfirmationEnum } from '@/rest/model/enums';
import type { Bank } from '../../bank/Bank';
import { type DeviceConfirmation, isSignedBy } from '../../bank/Credentials';
import type { Member } from '../../bank/Members';
import { drawQrCode } from '../../drawQrCode';
import type { Feature } from '../../Feature';
import { inline, type Reply } from '../../http/Reply';
import { FOR_GUESTS } from '../../http/Routes';
import { forbidden, found } from '../../http/refusals';

/** An operation that a member has to approve on a trusted phone. */
export interface Question {
  readonly operation: string;
  readonly details?: Readonly<Record<string, string>>;
  /** Who shows the QR code and is notified of the decision, if not the member: the shop that the member pays. */
  readonly asker?: Member;
}

interface Asked {
  readonly confirmation: DeviceConfirmation;
  readonly asker: Member;
  readonly qrContent: string;
  wrongSignatures: number;
}

interface Signature {
  readonly deviceId?: string;
  readonly hmac?: string;
}

const MAX_WRONG_SIGNATURES = 3;

const refusal = (reason: InvalidDeviceConfirmationEnum) =>
  forbidden('invalidDeviceConfirmation', { invalidDeviceConfirmation: reason });

/**
 * Operations that a member has to approve on a trusted phone. Only the `asker`, who shows the QR code, may see or
 * delete the confirmation.
 */
export class DeviceConfirmations {
  private readonly asked = new Map<string, Asked>();

  constructor(private readonly bank: Bank) {}

  /** Returns the id of the new confirmation. */
  create(member: Member, { operation, details = {}, asker = member }: Question): string {
    const confirmation = this.bank.credentials.askDevice(member);
    const { id } = confirmation;
    const fields = Object.entries(details).map((field) => field.map(encodeURIComponent).join(':'));
    const query = `id=${id}&op=${encodeURIComponent(operation)}&fields=${fields.join('|')}&lang=${this.bank.settings.locale}`;
    this.asked.set(id, {
      confirmation,
      asker,
      qrContent: `${this.bank.address}/confirm?${query}`,
      wrongSignatures: 0,
    });
    return id;
  }

  view(id: string, asker: Member): Required<View> {
    const { confirmation, qrContent } = this.get(id, asker);
    return { id, status: confirmation.status, qrContent };
  }

  qrCode(id: string, asker: Member): Reply {
    return inline(drawQrCode(this.get(id, asker).qrContent));
  }

  delete(id: string, asker: Member): void {
    this.get(id, asker);
    this.asked.delete(id);
    this.bank.credentials.deviceConfirmations.delete(id);
  }

  /** Approves or rejects an operation. Refused without the signature of a phone that the member trusts. */
  answer(id: string, status: 'approved' | 'rejected', { deviceId = '', hmac }: Signature): void {
    const asked = this.asked.get(id);
    if (asked?.confirmation.status !== 'pending') throw refusal('invalidConfirmation');
    if (asked.wrongSignatures >= MAX_WRONG_SIGNATURES) throw refusal('maxCheckAtemptsReached');
    const { member } = asked.confirmation;
    if (!member.trustedDevices.has(deviceId)) throw refusal('invalidDevice');
    if (!isSignedBy(member, deviceId, asked.qrContent, hmac)) {
      asked.wrongSignatures += 1;
      throw refusal('invalidConfirmation');
    }
    asked.confirmation.status = status;
    this.bank.push.send(asked.asker, 'deviceConfirmation', { id, status });
  }

  private get(id: string, asker: Member): Asked {
    const asked = this.asked.get(id);
    return found(asked?.asker === asker ? asked : null, 'DeviceConfirmation');
  }
}

export const deviceConfirmations: Feature = (bank, routes) => {
  const state = bank.use(DeviceConfirmations);
  const api = DeviceConfirmationsApi;

  routes.on(api.createDeviceConfirmation, ({ createDeviceConfirmation: { deviceAction } }, { member }) =>
    state.create(member, {
      operation: deviceAction === 'remove' ? 'Stop trusting a phone' : 'Trust another phone',
      details: { User: member.name },
    }),
  );
  routes.on(api.viewDeviceConfirmation, ({ id }, { member }) => state.view(id, member));
  routes.on(api.deleteDeviceConfirmation, ({ id }, { member }) => state.delete(id, member));
  routes.raw('GET /device-confirmations/{id}/qr-code', ({ id }, { member }) => state.qrCode(id, member));

  // Guests may send these requests, since the signature proves whose phone it is.
  routes.on(
    api.approveDeviceConfirmation,
    ({ id, deviceConfirmationActionParams }) => state.answer(id, 'approved', deviceConfirmationActionParams),
    FOR_GUESTS,
  );
  routes.on(
    api.rejectDeviceConfirmation,
    ({ id, deviceConfirmationActionParams }) => state.answer(id, 'rejected', deviceConfirmationActionParams),
    FOR_GUESTS,
  );
};
