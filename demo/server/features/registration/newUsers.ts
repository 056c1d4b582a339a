/*
 * Turns a registration form into a member of the bank. The form is checked first, with errors
 * collected in one validation, and no member is added before that validation and the optional card
 * have passed. Then the member is added, gets ledger accounts, and is joined to images, card,
 * agreements, security question and identity provider. Guests and logged-in members take the same
 * path, and the session decides where they differ: the password, the required agreements and the
 * activation of a shop.
 */
import { randomUUID } from 'node:crypto';
import type { UserNew } from '@/rest/api/users/UsersApi';
import type { UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { PASSWORD } from '../../bank/Credentials';
import { checkValues } from '../../bank/customFields';
import type { Member, MemberPhone, NewMember } from '../../bank/Members';
import { isManager, isShop } from '../../bank/rights';
import { findByKey } from '../../bank/search';
import { userView } from '../../bank/views';
import { failure, found, permit } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import { Agreements } from '../access/agreements';
import { ForgottenPasswords } from '../access/forgottenPasswords';
import { IdentityProviders } from '../access/identityProviders';
import { MIN_PASSWORD_LENGTH } from '../access/passwords';
import { Cards, type IssuedCard } from '../cards/Cards';
import { adoptImages } from '../media/albums';
import { checkAddress, checkNumber, checkPrincipals } from '../profile/rules';
import { Registrations, SECURITY_QUESTIONS } from './Registrations';

/** Returns the member that a registration form describes. Errors are added to the validation. */
export function checkNewUser({ bank, session }: Context, sent: UserNew, validation: Validation): NewMember {
  const group = bank.members.group(sent.group);
  const addresses = (sent.addresses ?? []).map((address) => ({
    id: bank.nextId(),
    ...checkAddress(validation, address, 'addresses.'),
  }));
  const member = {
    group,
    name: validation.required('name', 'Name', sent.name),
    ...checkPrincipals(bank, validation, sent),
    customValues: checkValues(bank, bank.members.fields, sent.customValues, validation),
    phones: [
      ...checkPhones(bank, 'mobile', sent, validation),
      ...checkPhones(bank, 'landLine', sent, validation),
    ],
    addresses,
    password: checkPassword(sent, validation, session !== null),
  };
  // `isShop` takes the assembled member, so this check can't move up to where the addresses are
  // read.
  validation.check(addresses.length > 0 || !isShop(member), 'addresses', 'A shop needs an address.');
  if (sent.securityQuestion) validation.required('securityAnswer', 'Answer', sent.securityAnswer);
  const accepted = getAccepted(bank, sent);
  // Finds the first required agreement that is missing, so an error names one agreement at a time.
  // A logged-in member who registers somebody else isn't held up by it.
  const missing = bank.use(Agreements).all.find((terms) => terms.required && !accepted.includes(terms));
  if (missing && !session) validation.property('acceptAgreement', `You have to accept "${missing.name}".`);
  return member;
}

/** Registers a member. A shop that registers itself becomes active only when it follows the link in its mail. */
export function addNewUser(context: Context, sent: UserNew): UserRegistrationResult {
  const { bank, session } = context;
  const { unvalidated } = bank.use(Registrations);
  const validation = new Validation();
  const given = checkNewUser(context, sent, validation);
  // Has to stay ahead of `enrol`: `checkNewUser` returns a member even when checks failed, for
  // example with an empty password.
  validation.done();
  // The card is looked up before the member is added, so a refused card leaves no half-registered
  // member behind.
  const card = sent.nfcToken && getFreeCard(context, sent.nfcToken);
  const member = enrol(bank, {
    ...given,
    broker: session?.member.role === 'broker' ? session.member : undefined,
  });
  member.images = adoptImages(context, sent.images ?? [], member);
  // With a holder the card is no longer free, and `getFreeCard` refuses it from now on.
  if (card) Object.assign(card, { holder: member, expectedAnswer: undefined });
  // The accepted version is kept with the member, so a later version of the terms can be told
  // apart from it.
  for (const terms of getAccepted(bank, sent)) terms.accepted.set(member, terms.version);
  const question = findByKey(SECURITY_QUESTIONS, sent.securityQuestion)?.name;
  if (question)
    bank.use(ForgottenPasswords).questions.set(member, { question, answer: sent.securityAnswer ?? '' });
  bank.use(IdentityProviders).link(sent.identityProviderRequestId, member);

  const mail = (text: string, code?: string) =>
    bank.outbox.send({ medium: 'email', to: member.email, text, code });
  if (!session && isShop(member)) {
    // The key ties the link in the mail to the member waiting in `unvalidated`. This branch
    // ignores `skipActivationEmail`, because without the mail the shop would have no link to
    // follow.
    const key = randomUUID();
    member.status = 'pending';
    unvalidated.set(key, member);
    mail(`Activate your account: tesmar://validateRegistration?key=${key}`, key);
  } else if (!sent.skipActivationEmail) {
    mail(
      sent.passwords?.[0]?.value
        ? 'Welcome to Riverside!'
        : `Welcome to Riverside! Your password: ${member.password}`,
    );
  }
  // Built last, because it reads the status: a shop set to pending above is reported as
  // `emailValidation`.
  return resultView(member);
}

/**
 * Adds the member and opens its ledger accounts together, since payments look those accounts up.
 * It checks nothing itself, so callers pass values that are already validated.
 */
export function enrol(bank: Bank, given: NewMember): Member {
  const member = bank.members.add(given);
  bank.ledger.openAccounts(member);
  return member;
}

export function resultView(member: Member): UserRegistrationResult {
  const channels = [{ internalName: 'main' }, { internalName: 'mobile' }];
  return {
    status: member.status === 'active' ? 'active' : 'emailValidation',
    user: userView(member),
    principals: [
      { value: member.username, type: { internalName: 'username', name: 'Login name' }, channels },
      { value: member.email, type: { internalName: 'email', name: 'E-mail' }, channels },
    ],
  };
}

/**
 * Refuses a caller who isn't a manager, then an unknown token, a wrong answer to the challenge,
 * and a card that has a holder. It doesn't assign the card; `addNewUser` does that once the member
 * exists.
 */
function getFreeCard({ bank, member }: Context, sent: NonNullable<UserNew['nfcToken']>): IssuedCard {
  permit(isManager(member));
  const cards = bank.use(Cards);
  const card = found(cards.find(sent.type, sent.token), 'Token');
  cards.checkAnswer(card, sent.tesmarChallenge);
  if (card.holder) throw failure('personalizeNfc', 'tokenInUse');
  return card;
}

/**
 * Before 4.13 the form has a single flag that stands for all required agreements, so optional ones
 * are never included. From 4.13 on it lists ids, which may name optional ones too; a missing list
 * accepts nothing.
 */
function getAccepted(bank: Bank, { acceptAgreement, acceptAgreements }: UserNew) {
  return bank
    .use(Agreements)
    .all.filter(({ id, required }) =>
      bank.isOlderThan('4.13') ? acceptAgreement && required : acceptAgreements?.includes(id),
    );
}

function checkPhones(
  bank: Bank,
  kind: MemberPhone['kind'],
  sent: UserNew,
  validation: Validation,
): MemberPhone[] {
  // The kind is part of the form's property names: `mobile` reads `mobilePhones` and reports
  // errors under `mobilePhones.number`.
  const property = `${kind}Phones.number`;
  return (sent[`${kind}Phones`] ?? []).map((phone) => {
    const number = checkNumber(validation, property, phone.number);
    validation.check(!bank.members.findByPrincipal(number), property, 'Phone number is already in use.');
    return {
      id: bank.nextId(),
      kind,
      name: phone.name ?? '',
      number,
      extension: phone.extension || undefined,
      verified: false,
    };
  });
}

/** @param isOptional whether the form may omit the password: the member then gets a random one by mail */
function checkPassword({ passwords }: UserNew, validation: Validation, isOptional: boolean): string {
  const { value, confirmationValue } = passwords?.find(({ type }) => findByKey([PASSWORD], type)) ?? {};
  // The first eight characters of a UUID are hex digits, before its first hyphen. Returning here
  // skips the comparison with a confirmation that nobody typed.
  if (!value && isOptional) return randomUUID().slice(0, 8);
  const tooShort = `The password needs at least ${MIN_PASSWORD_LENGTH} characters.`;
  // A guest who sends no password gets one error, not two: the missing value counts as length 0
  // and fails here, while value and confirmation are both undefined and so pass as equal below.
  validation.check((value ?? '').length >= MIN_PASSWORD_LENGTH, `${PASSWORD.internalName}.value`, tooShort);
  validation.check(
    value === confirmationValue,
    `${PASSWORD.internalName}.confirmationValue`,
    'The passwords are not the same.',
  );
  return value ?? '';
}
