/*
 * Lists a member's phones and switches text messages on or off for one of them. The routes that
 * name a phone go through `getMobile`, so a request for anything but a mobile phone ends before it
 * changes something.
 */
import { PhonesApi } from '@/rest/api/users/PhonesApi';
import type { Context } from '../../bank/Context';
import type { MemberPhone } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { found } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { getPhone } from '../profile/phones';

/** Which of a member's phones get text messages. */
export const smsPhones: Feature = (_bank, routes) => {
  // A phone from the registration form has no `enabledForSms` yet, so the default reports it as
  // false.
  routes.on(PhonesApi.getUserPhonesListData, ({ user }, { managed }) => ({
    canEnableForSms: true,
    canCreateMobile: true,
    phones: managed(user).phones.map(({ id, name, number, kind, verified, enabledForSms = false }) => ({
      id,
      name,
      number,
      type: kind,
      verified,
      enabledForSms,
    })),
  }));
  routes.on(PhonesApi.enablePhoneForSms, ({ idOrNumber }, context) => {
    const phone = getMobile(idOrNumber, context);
    if (!phone.verified) throw invalid(null, 'The phone must be verified first.');
    phone.enabledForSms = true;
  });
  routes.on(PhonesApi.getPasswordInputForDisablePhoneForSms, ({ idOrNumber }, context) => {
    // Called only for its refusal: an unknown phone or a landline fails here, before a
    // confirmation is requested.
    getMobile(idOrNumber, context);
    return context.confirmationInput() ?? null;
  });
  routes.on(PhonesApi.disablePhoneForSms, ({ idOrNumber }, context) => {
    getMobile(idOrNumber, context).enabledForSms = false;
  });
};

function getMobile(key: string, context: Context): MemberPhone {
  const { phone } = getPhone(key, context);
  // A landline is treated like a phone that doesn't exist.
  return found(phone.kind === 'mobile' ? phone : null, 'Phone');
}
