/*
 * Builds the options with which the credential step asks for a password, depending on whose
 * credential it is. When paying, the user confirms for themselves, and only the channel for
 * one-time passwords varies. When receiving, another person confirms on this device, so sending
 * codes and confirming by device go through the calls for receiving payments, which carry the
 * payment's data.
 */
import type { Page } from '@/client/ui/Page';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import type { AuthenticationFormOptions } from '@/client/widgets/confirmation/AuthenticationForm';
import type { DeviceConfirmationHandler } from '@/client/widgets/confirmation/device/DeviceConfirmationHandler';
import { PosApi } from '@/rest/api/banking/PosApi';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { ImageSizeEnum, SendMediumEnum } from '@/rest/model/enums';
import { encodeKey } from '@/utils/encodeKey';
import type { Confirmation } from './Confirmation';

export function getCredentialOptions(page: Page, confirmation: Confirmation): AuthenticationFormOptions {
  // A ticket takes precedence over this: the invoice channel is used only if there is no ticket.
  const invoiceChannel = confirmation.isEasyInvoice ? 'easyInvoice' : null;
  return {
    enterHere: true,
    missingText: message('PAYMENTS.error.noTransactionPassword'),
    ...(confirmation.isReceiving
      ? getPayerOptions(page, confirmation)
      : { otpChannel: confirmation.ticket ? 'ticket' : invoiceChannel }),
  };
}

function getPayerOptions(page: Page, confirmation: Confirmation): AuthenticationFormOptions {
  const performPayment = { ...confirmation.performPayment };
  return {
    confirmText: message('PAYMENTS.confirm'),
    isOtherUser: true,
    // Any medium other than email gets the SMS label.
    sendMediumLabel: (medium) =>
      message(medium === SendMediumEnum.EMAIL ? 'UI.sendOtp.EMAIL_TO_PAYER' : 'UI.sendOtp.SMS_TO_PAYER'),
    sendOtpHandler: async (medium) => {
      await page.write(PosApi.receivePaymentOtp, { medium, performPayment });
      // Returns the payer's name, not the address to which the code went.
      return formatter().formatDisplayName(confirmation.paymentData?.fromUser);
    },
    deviceHandler: getPayerDeviceHandler(confirmation),
  };
}

function getPayerDeviceHandler({ payer, currency, performPayment }: Confirmation): DeviceConfirmationHandler {
  // Identifies the payer in the new confirmation and in the address of its QR code.
  const subject = EntityHelper.getUserKey(payer) ?? '';
  // Sent along with the id whenever a confirmation is checked or deleted. A subject in the payment
  // data takes precedence over the payer's key.
  const query = {
    payer: performPayment?.subject ?? subject,
    currency: EntityHelper.getIdentifier(currency),
    type: performPayment?.type,
  };
  return {
    createConfirmation: async () => ({
      id:
        (await PosApi.receivePaymentCreateDeviceConfirmation({
          performPayment: { ...performPayment },
        })) ?? '',
      subject,
    }),
    // The payer's key is encoded because it may be any scanned text.
    getQrCodeUrl: ({ id }) =>
      ContentHelper.getApiUrl(
        `pos/device-confirmations/${encodeKey(id)}/qr-code` +
          `?payer=${encodeKey(subject)}&size=${ImageSizeEnum.MEDIUM}`,
      ),
    checkConfirmation: ({ id }) => PosApi.receivePaymentViewDeviceConfirmation({ id, ...query }),
    deleteConfirmation: ({ id }) => PosApi.receivePaymentDeleteDeviceConfirmation({ id, ...query }),
  };
}
