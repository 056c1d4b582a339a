import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import { CARD_TYPE_ID } from '../../../cards';
import type { Context } from '../../bank/Context';
import type { MemberGroup } from '../../bank/Members';
import { Agreements } from '../access/agreements';
import { IdentityProviders } from '../access/identityProviders';
import { Passwords } from '../access/passwords';
import { Captchas } from '../confirmation/captchas';
import { MAX_PROFILE_IMAGES } from '../media/albums';
import { ADDRESS_RULES, PHONE_RULES } from '../profile/rules';
import { Registrations, SECURITY_QUESTIONS } from './Registrations';

const BASIC_FIELDS = ['name', 'username', 'email', 'phone', 'address', 'image'];

/** What the registration in a group asks of a guest, or of whoever registers somebody else. */
export function dataForNewView(context: Context, group: MemberGroup): UserDataForNew {
  const { bank, session } = context;
  const { fields } = bank.members;
  const isShop = group.internalName === 'shops';
  const keys = [...BASIC_FIELDS, ...fields.map(({ internalName }) => internalName)];
  return {
    group,
    user: {},
    profileFieldActions: Object.fromEntries(keys.map((key) => [key, { edit: true }])),
    emailRequired: true,
    customFields: fields,
    addressConfiguration: {
      ...ADDRESS_RULES,
      availability: isShop ? 'required' : 'optional',
      address: { name: isShop ? 'Shop' : 'Home', country: 'NL' },
    },
    phoneConfiguration: {
      ...PHONE_RULES,
      mobileAvailability: 'optional',
      mobilePhone: { name: 'Mobile' },
      landLineAvailability: isShop ? 'optional' : 'disabled',
      landLinePhone: isShop ? { name: 'Landline' } : undefined,
    },
    imageConfiguration: { manage: true, availability: 'optional', maxImages: MAX_PROFILE_IMAGES },
    passwordTypes: [bank.use(Passwords).loginType],
    ...(session ? managerPart(context) : guestPart(context)),
  };
}

function managerPart({ bank }: Context): UserDataForNew {
  const issuesCards = bank.use(Registrations).cardTakers.length > 0;
  return {
    allowSetSendActivationEmail: true,
    nfcTokenTypes: issuesCards ? [{ id: CARD_TYPE_ID, name: 'Member card' }] : [],
  };
}

function guestPart({ bank }: Context): UserDataForNew {
  const { provider } = bank.use(Captchas);
  const { all } = bank.use(Agreements);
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
