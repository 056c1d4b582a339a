/*
 * Defines the wizard by which a guest becomes a member: group, account, profile, phone, fee and a
 * last question. The steps gather the guest's data in the execution's newUser, and no member is
 * added before finish. Their order matters, since the profile depends on the chosen group and the
 * phone step on the number entered in the profile. An identity provider can fill in part of the
 * profile beforehand.
 */
import type { WizardStepField } from '@/rest/model/operations/WizardExecutionData';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import { findByKey } from '../../bank/search';
import { IdentityProviders } from '../access/identityProviders';
import { dataForNewView } from '../registration/dataForNewView';
import { addNewUser, checkNewUser } from '../registration/newUsers';
import { PublicContacts } from '../users/PublicContacts';
import { ask, type Definition, type StepDefinition } from './Definition';

/**
 * Only the e-mail address asks for its verification within this form; the phone number is verified
 * by a step of its own.
 */
const PROFILE: readonly WizardStepField[] = [
  { kind: 'basicProfileField', basicProfileField: 'name' },
  { kind: 'basicProfileField', basicProfileField: 'email', requireVerification: true },
  { kind: 'basicProfileField', basicProfileField: 'phone', phoneKind: 'mobile' },
  { kind: 'basicProfileField', basicProfileField: 'username' },
  { kind: 'passwords' },
  { kind: 'contactInfo' },
  { kind: 'agreements' },
];

const profileStep: StepDefinition = {
  internalName: 'profile',
  title: 'About you',
  kind: 'formFields',
  fields: PROFILE,
  ways: { phone: 'Continue' },
  // Needs the group that the first step stored in newUser. The mobile phone is marked as required
  // here because take below insists on it.
  describe: ({ newUser }, context) => {
    const all = dataForNewView(context, context.bank.members.group(newUser.group));
    const edit = { edit: true };
    return {
      dataForNew: {
        group: all.group,
        emailRequired: true,
        profileFieldActions: { name: edit, username: edit, email: edit, phone: edit },
        phoneConfiguration: { ...all.phoneConfiguration, mobileAvailability: 'required' },
        passwordTypes: all.passwordTypes,
        agreements: all.agreements,
      },
    };
  },
  take: (execution, params, validation, context) => {
    const { group, identityProviderRequestId } = execution.newUser;
    // Group and request id come from the execution and are put last, so whatever the application
    // sends for them is ignored.
    const user = { ...params.user, group, identityProviderRequestId };
    checkNewUser(context, user, validation);
    // The following step sends its code to the first mobile number as soon as it is reached, so a
    // missing number has to stop the user here.
    validation.required('mobilePhones.number', 'Mobile phone', user.mobilePhones?.[0]?.number);
    // Passes if the code was sent to exactly this address or an identity provider has vouched for
    // it. Changing the address afterwards requires a new code.
    execution.verify('email', user.email ?? '', params, validation);
    // Throws if any check has failed, so newUser is replaced only by complete input. Execution
    // calls done again later, but that would be too late for the assignment below.
    validation.done();
    execution.newUser = user;
  },
};

/** The registration of a guest, with every kind of step. */
export function defineRegistration(bank: Bank): Definition {
  // Shared by describe and take of the group step, so a guest can choose just what was offered.
  // The list is built anew on each call.
  const getGroups = () => [
    { ...bank.members.group('members'), description: 'For everybody who lives in Riverside' },
  ];
  const choices = { neighbour: 'From a neighbour', market: 'At the market', paper: 'In the newspaper' };
  return {
    wizard: { id: bank.nextId(), internalName: 'join', label: 'Join Riverside', kind: 'registration' },
    customFields: [defineField(bank, 'source', 'How did you hear of us?', 'singleSelection', { choices })],
    steps: [
      {
        internalName: 'group',
        title: 'Join Riverside',
        kind: 'group',
        informationText: 'Becoming a member takes three minutes. Keep your phone and a card at hand.',
        ways: { provider: 'Continue' },
        describe: () => ({ groups: getGroups() }),
        take: (execution, { group }, validation) => {
          // done is called at once, so an unknown group throws before it gets into newUser.
          validation.check(!!findByKey(getGroups(), group), 'group', 'Group is required.').done();
          execution.newUser = { ...execution.newUser, group };
        },
      },
      {
        internalName: 'provider',
        title: 'Your account',
        kind: 'identityProvider',
        informationText: 'With TownPass you have less to type.',
        ways: { profile: 'Go on without it' },
        describe: () => ({ identityProviders: bank.use(IdentityProviders).views }),
      },
      profileStep,
      { internalName: 'phone', title: 'Your phone', kind: 'phoneVerification', ways: { fee: 'Continue' } },
      {
        internalName: 'fee',
        title: 'Membership fee',
        kind: 'formFields',
        informationText: 'The first year costs <b>12 euros</b>, paid by card.',
        checkout: 'Membership fee',
        ways: { source: 'Continue' },
      },
      { internalName: 'source', title: 'One last question', kind: 'formFields', fields: ask('source') },
    ],
    // Runs after the last step, when the phone has been verified and the fee paid.
    finish: ({ newUser }, context) => {
      const registrationResult = addNewUser(context, newUser);
      // The contacts need an owner, so the member has to be added first and is then looked up by
      // the id in the result.
      const owner = bank.members.get(registrationResult.user?.id);
      // Image and custom values are left out of the public contact. The new id and owner follow
      // the spread and so override any that came with the input; a contact without a name gets the
      // member's.
      for (const { image: _, customValues: __, ...contact } of newUser.contactInfos ?? []) {
        bank.use(PublicContacts).all.push({
          ...contact,
          id: bank.nextId(),
          owner,
          name: contact.name ?? owner.name,
          customValues: {},
        });
      }
      return { resultType: 'registration', registrationResult };
    },
  };
}
