import { PhonesApi } from '@/rest/api/users/PhonesApi';
import type { Context } from '../../bank/Context';
import { mobilesOf } from '../../bank/Credentials';
import type { MemberPhone } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { found } from '../../http/refusals';
import { invalid } from '../../http/Validation';

/** Which of a member's phones get text messages. */
export const smsPhones: Feature = (_bank, routes) => {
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
    getMobile(idOrNumber, context);
    return context.confirmationInput() ?? null;
  });
  routes.on(PhonesApi.disablePhoneForSms, ({ idOrNumber }, context) => {
    getMobile(idOrNumber, context).enabledForSms = false;
  });
};

function getMobile(key: string, { bank, managed }: Context): MemberPhone {
  const isWanted = ({ id, number }: MemberPhone) => key === id || key === number;
  const owner = found(
    bank.members.all.find((member) => mobilesOf(member).some(isWanted)),
    'Phone',
  );
  return found(mobilesOf(managed(owner.id)).find(isWanted), 'Phone');
}
