import {
  type CreateDeviceConfirmation,
  DeviceConfirmationsApi,
} from '@/rest/api/access/DeviceConfirmationsApi';
import { ask } from '@/rest/ask';
import { ContentHelper } from '@/rest/files/ContentHelper';
import type { DeviceConfirmation } from '@/rest/model/access/DeviceConfirmation';
import { ImageSizeEnum } from '@/rest/model/enums';

export interface QrConfirmation {
  readonly id: string;
  /** Who has to approve it, where that is another than the logged user: the payer at a point of sale. */
  readonly subject?: string;
}

/**
 * The requests behind a confirmation by a second phone. They are made with `ask`: the form shows that they run, and
 * needs their answers after its page is left too, to clean up.
 */
export interface DeviceConfirmationHandler {
  createConfirmation(): Promise<QrConfirmation>;
  getQrCodeUrl(confirmation: QrConfirmation): string;
  checkConfirmation(confirmation: QrConfirmation): Promise<DeviceConfirmation | null>;
  deleteConfirmation(confirmation: QrConfirmation): Promise<unknown>;
}

/** For what the logged user confirms with another phone of his own. */
export function ownDeviceConfirmationHandler(
  describe: () => CreateDeviceConfirmation,
): DeviceConfirmationHandler {
  const api = DeviceConfirmationsApi;
  return {
    createConfirmation: async () => ({
      id: (await ask(api.createDeviceConfirmation, { createDeviceConfirmation: describe() })) ?? '',
    }),
    getQrCodeUrl: ({ id }) =>
      ContentHelper.getApiUrl(
        `device-confirmations/${encodeURIComponent(id)}/qr-code?size=${ImageSizeEnum.MEDIUM}`,
      ),
    checkConfirmation: ({ id }) => ask(api.viewDeviceConfirmation, { id }),
    deleteConfirmation: ({ id }) => ask(api.deleteDeviceConfirmation, { id }),
  };
}
