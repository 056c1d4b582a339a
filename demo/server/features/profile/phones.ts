/*
 * Manages the phones of members and proves by a code sent by SMS that a number is theirs. Phones
 * live on their owner, while pending codes sit in a map beside the routes, keyed by the phone
 * object itself. Creating and updating share edit, which decides whether a number still counts as
 * verified. Sending a code has to come before verifying, and any update in between discards it.
 */
import { type PhoneEdit, PhonesApi } from '@/rest/api/users/PhonesApi';
import type { PhoneData } from '@/rest/model/users/profileEditing';
import type { Context } from '../../bank/Context';
import type { Member, MemberPhone } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { found, permit } from '../../http/refusals';
import { compact, Validation } from '../../http/Validation';
import { checkNumber, editRights, PHONE_RULES } from './rules';

const MAX_ATTEMPTS = 3;

export const phones: Feature = (bank, routes) => {
  // The key is the object, not its id or number. That works because edit changes a phone in place
  // and never swaps it for a copy.
  const codes = new Map<MemberPhone, { readonly text: string; attempts: number }>();

  routes.on(PhonesApi.getPhoneDataForNew, ({ user, type: kind }, context) =>
    dataView(context.editable(user), { kind, name: kind === 'mobile' ? 'Mobile' : 'Landline' }, context),
  );
  routes.on(PhonesApi.getPhoneDataForEdit, ({ idOrNumber }, context) => {
    const { owner, phone } = getPhone(idOrNumber, context);
    return { ...dataView(owner, phone, context), ...editRights(bank) };
  });
  routes.on(PhonesApi.viewPhone, ({ idOrNumber }, context) => getPhone(idOrNumber, context).phone);
  routes.on(PhonesApi.createPhone, ({ user, phoneNew = {} }, context) => {
    const owner = context.editable(user);
    // The blank number makes edit see the sent one as changed, so a phone that members add for
    // themselves starts unverified.
    const phone = {
      id: bank.nextId(),
      kind: phoneNew.kind ?? 'mobile',
      name: '',
      number: '',
      verified: false,
    };
    owner.phones.push(edit(owner, phone, phoneNew, context));
    return phone.id;
  });
  routes.on(PhonesApi.updatePhone, ({ idOrNumber, phoneEdit = {} }, context) => {
    const { owner, phone } = getPhone(idOrNumber, context);
    edit(owner, phone, phoneEdit, context);
    // A code proves only the number it was sent to. It is dropped after every successful update,
    // even one that leaves the number alone.
    codes.delete(phone);
  });
  routes.on(PhonesApi.deletePhone, ({ idOrNumber }, context) => {
    const { owner, phone } = getPhone(idOrNumber, context);
    owner.phones = owner.phones.filter((other) => other !== phone);
  });

  routes.on(PhonesApi.sendPhoneVerificationCode, ({ idOrNumber }, context) => {
    const { phone } = getPhone(idOrNumber, context);
    permit(phone.kind === 'mobile');
    // Sending again replaces the earlier entry: the previous code no longer counts and the
    // attempts start at zero.
    codes.set(phone, {
      text: bank.outbox.sendCode('sms', [phone.number], 'Your verification code'),
      attempts: 0,
    });
    return phone.number;
  });
  routes.on(PhonesApi.verifyPhone, ({ idOrNumber, code }, context) => {
    const { phone } = getPhone(idOrNumber, context);
    const sent = codes.get(phone);
    if (!sent) return 'codeNotSent';
    // The attempt is counted before the code is compared. Three tries are judged; the fourth
    // raises the count to 4 and is turned down even with the right code, until a new one is sent.
    if (++sent.attempts > MAX_ATTEMPTS) return 'maxAttemptsReached';
    if (code !== sent.text) return 'failed';
    codes.delete(phone);
    phone.verified = true;
    return 'success';
  });
};

export function getPhone(key: string, context: Context) {
  const isWanted = ({ id, number }: MemberPhone) => key === id || key === number;
  // A number must equal the stored text exactly here, spaces included.
  const owner = found(
    context.bank.members.all.find((member) => member.phones.some(isWanted)),
    'Phone',
  );
  return { owner, phone: found(context.editable(owner.id).phones.find(isWanted), 'Phone') };
}

function dataView(owner: Member, phone: Partial<MemberPhone>, context: Context): PhoneData {
  const isMobile = phone.kind === 'mobile';
  return {
    type: phone.kind,
    phone,
    country: PHONE_RULES.country,
    example: isMobile ? PHONE_RULES.mobileExample : PHONE_RULES.landLineExample,
    extensionEnabled: !isMobile,
    managePrivacy: true,
    smsEnabled: isMobile,
    manuallyVerify: context.member !== owner,
    confirmationPasswordInput: context.confirmationInput(),
  };
}

/** A changed number has to be verified again, by a code or by somebody who manages the member. */
function edit(owner: Member, phone: MemberPhone, sent: PhoneEdit, { bank, member }: Context): MemberPhone {
  const validation = new Validation();
  const name = validation.required('name', 'Name', sent.name);
  const number = checkNumber(validation, 'number', validation.required('number', 'Number', sent.number));
  // Compared in compact form, so different spacing is no change: the stored spelling stays, and so
  // does the member's own verification. An unchanged number also skips the search for others who
  // use it.
  const isSame = compact(number) === compact(phone.number);
  validation.check(
    isSame || !bank.members.findByPrincipal(number),
    'number',
    'Phone number is already in use.',
  );
  validation.done();
  const isManager = member !== owner;
  // A manager's word counts as sent, so leaving the flag out makes the phone unverified. Owners
  // cannot set it: they keep it with the same number and lose it with a new one, and SMS is
  // switched off along with it.
  const verified = isManager ? sent.verified === true : phone.verified && isSame;
  return Object.assign(phone, {
    name,
    number: isSame ? phone.number : number,
    extension: sent.extension || undefined,
    hidden: sent.hidden === true,
    verified,
    enabledForSms: verified && (isManager ? sent : phone).enabledForSms === true,
  });
}
