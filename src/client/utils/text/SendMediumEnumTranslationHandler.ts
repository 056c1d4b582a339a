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

/** The places in the application that name e-mail or SMS as a medium, each with texts of its own. */
export type SendMediumEnumUsage = keyof typeof TEXTS;

export const SendMediumEnumTranslationHandler = usageTranslationHandler(TEXTS);
