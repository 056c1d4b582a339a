/*
 * Describes the registration form for one group: which fields it has, which of them are required
 * and what else the client must ask for. The group decides about address and phone, the session
 * decides whether the manager's or the guest's part is added, and the bank's version decides the
 * shape of the guest's part. It only reads and doesn't check whether the group is open to the
 * asker, so callers must do that first.
 */
import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import type { Context } from '../../bank/Context';
import type { MemberGroup } from '../../bank/Members';
import { isShop } from '../../bank/rights';
import { Agreements } from '../access/agreements';
import { IdentityProviders } from '../access/identityProviders';
import { Passwords } from '../access/passwords';
import { MEMBER_CARD_TYPE } from '../cards/cardRights';
import { Captchas } from '../confirmation/captchas';
import { MAX_PROFILE_IMAGES } from '../media/albums';
import { ADDRESS_RULES, PHONE_RULES } from '../profile/rules';
import { SECURITY_QUESTIONS } from './Registrations';

const BASIC_FIELDS = ['name', 'username', 'email', 'phone', 'address', 'image'];

/**
 * Replaces the guest's part for anybody with a session, who therefore sees no captcha, security
 * questions or agreements.
 */
const MANAGER_PART: UserDataForNew = { allowSetSendActivationEmail: true, nfcTokenTypes: [MEMBER_CARD_TYPE] };

/** The data for the registration form of a group, for guests and for those who register somebody else. */
export function dataForNewView(context: Context, group: MemberGroup): UserDataForNew {
  const { bank, session } = context;
  const { fields } = bank.members;
  // There is no member yet, so the group is wrapped in an object to ask the same question as for a
  // member.
  const isForShop = isShop({ group });
  // Custom fields count as well, so a newly defined one becomes editable in the form without a
  // change here.
  const keys = [...BASIC_FIELDS, ...fields.map(({ internalName }) => internalName)];
  return {
    group,
    user: {},
    profileFieldActions: Object.fromEntries(keys.map((key) => [key, { edit: true }])),
    emailRequired: true,
    customFields: fields,
    addressConfiguration: {
      ...ADDRESS_RULES,
      availability: isForShop ? 'required' : 'optional',
      address: { name: isForShop ? 'Shop' : 'Home', country: 'NL' },
    },
    phoneConfiguration: {
      ...PHONE_RULES,
      mobileAvailability: 'optional',
      mobilePhone: { name: 'Mobile' },
      landLineAvailability: isForShop ? 'optional' : 'disabled',
      landLinePhone: isForShop ? { name: 'Landline' } : undefined,
    },
    imageConfiguration: { manage: true, availability: 'optional', maxImages: MAX_PROFILE_IMAGES },
    passwordTypes: [bank.use(Passwords).loginType],
    ...(session ? MANAGER_PART : guestPart(context)),
  };
}

function guestPart({ bank }: Context): UserDataForNew {
  const { provider } = bank.use(Captchas);
  const { all } = bank.use(Agreements);
  // The two version limits are independent. A bank at 4.14 still sends `captchaType`, but already
  // lists all agreements with their `required` flag and the identity providers. Before 4.13 only
  // the required agreements are sent, with their content.
  return {
    securityQuestions: SECURITY_QUESTIONS,
    ...(bank.isOlderThan('4.15') ? { captchaType: provider } : { captchaInput: { provider } }),
    ...(bank.isOlderThan('4.13')
      ? {
          agreements: all
            .filter(({ required }) => required)
            .map(({ id, name, content }) => ({ id, name, content })),
        }
      : {
          agreements: all.map(({ id, name, required }) => ({ id, name, required })),
          identityProviders: bank.use(IdentityProviders).views,
        }),
  };
}
