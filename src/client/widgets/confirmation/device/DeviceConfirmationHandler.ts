import {
  type CreateDeviceConfirmation,
  DeviceConfirmationsApi,
} from '@/rest/api/access/DeviceConfirmationsApi';
import { ContentHelper } from '@/rest/files/ContentHelper';
import type { DeviceConfirmation } from '@/rest/model/access/DeviceConfirmation';
import { ImageSizeEnum } from '@/rest/model/enums';

export interface QrConfirmation {
  readonly id: string;
  /** The user who has to approve the confirmation, if not the logged user: the payer at a point of sale. */
  readonly subject?: string;
}

/**
 * The requests for a confirmation by a second phone. Send them by `ask`, not by the page's `load`: the form needs the
 * responses even after the user has left the page, to delete the confirmation.
 */
export interface DeviceConfirmationHandler {
  createConfirmation(): Promise<QrConfirmation>;
  getQrCodeUrl(confirmation: QrConfirmation): string;
  checkConfirmation(confirmation: QrConfirmation): Promise<DeviceConfirmation | null>;
  deleteConfirmation(confirmation: QrConfirmation): Promise<unknown>;
}

/** For operations that the logged user confirms with another phone of their own. */
export function ownDeviceConfirmationHandler(
  describe: () => CreateDeviceConfirmation | Promise<CreateDeviceConfirmation>,
): DeviceConfirmationHandler {
  const api = DeviceConfirmationsApi;
  return {
    createConfirmation: async () => ({
      id: (await api.createDeviceConfirmation({ createDeviceConfirmation: await describe() })) ?? '',
    }),
    getQrCodeUrl: ({ id }) =>
      ContentHelper.getApiUrl(
        `device-confirmations/${encodeURIComponent(id)}/qr-code?size=${ImageSizeEnum.MEDIUM}`,
      ),
    checkConfirmation: ({ id }) => api.viewDeviceConfirmation({ id }),
    deleteConfirmation: ({ id }) => api.deleteDeviceConfirmation({ id }),
  };
}
