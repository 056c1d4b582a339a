import { keysByName, usageTranslationHandler } from '@/client/utils/text/translationHandler';
import { SendMediumEnum } from '@/rest/model/enums';

const TEXTS = {
  CODE_VERIFICATION: keysByName(SendMediumEnum, 'GENERAL.codeVerification.'),
  SEND_CODE: keysByName(SendMediumEnum, 'GENERAL.sendCode.'),
  SEND_OTP: keysByName(SendMediumEnum, 'UI.sendOtp.'),
  RESEND_OTP: keysByName(SendMediumEnum, 'UI.resendOtp.'),
  RECEIVE_CODE_BY: keysByName(SendMediumEnum, 'CONFIGURATION.receiveCodeBy.'),
  TOPUP_SEND_NOTIFICATIONS_BY: keysByName(SendMediumEnum, 'VOUCHERS.topupSendNotificationsBy.'),
};

/** The places that name a way by which a code travels. */
export type SendMediumEnumUsage = keyof typeof TEXTS;

export const SendMediumEnumTranslationHandler = usageTranslationHandler(TEXTS);
