/*
 * Ties the steps of a device confirmation to one holder: create it, show its QR code, check it and
 * delete it. The id that creation returns is the link between them, and type and user go along
 * with each request.
 */
import type { DeviceConfirmationHandler } from '@/client/widgets/confirmation/device/DeviceConfirmationHandler';
import { NfcApi } from '@/rest/api/access/NfcApi';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { ImageSizeEnum } from '@/rest/model/enums';
import { encodeKey } from '@/utils/encodeKey';

/** Lets the user to whom a card is being assigned confirm the assignment on their own phone. */
export function holderDeviceHandler(holder: { type: string; user: string }): DeviceConfirmationHandler {
  return {
    createConfirmation: async () => ({
      id:
        (await NfcApi.createDeviceConfirmationForPersonalizeNfc({
          nfcPersonalizeDataParameter: holder,
        })) ?? '',
      subject: holder.user,
    }),
    // This is an address and not an API call, so the values are encoded by hand to keep special
    // characters from breaking the path or the query.
    getQrCodeUrl: ({ id }) =>
      ContentHelper.getApiUrl(
        `nfc/personalize/device-confirmations/${encodeKey(id)}/qr-code` +
          `?user=${encodeKey(holder.user)}&type=${encodeKey(holder.type)}&size=${ImageSizeEnum.MEDIUM}`,
      ),
    checkConfirmation: ({ id }) => NfcApi.viewDeviceConfirmationForPersonalizeNfc({ id, ...holder }),
    deleteConfirmation: ({ id }) => NfcApi.deleteDeviceConfirmationForPersonalizeNfc({ id, ...holder }),
  };
}
