/*
 * Sends one-time codes to members whose confirmation is 'otp' and refuses others, then lets the
 * device confirmations and the captchas add their routes to the same bank.
 */
import { AuthApi } from '@/rest/api/access/AuthApi';
import type { Feature } from '../../Feature';
import { forbidden } from '../../http/refusals';
import { captchas } from './captchas';
import { deviceConfirmations } from './deviceConfirmations';

export const confirmation: Feature = (bank, routes) => {
  routes.on(AuthApi.newOtp, ({ medium, mobilePhones }, { member }) => {
    if (member.confirmation !== 'otp') throw forbidden('illegalAction');
    return bank.credentials.sendCode(member, medium, mobilePhones);
  });
  deviceConfirmations(bank, routes);
  captchas(bank, routes);
};
