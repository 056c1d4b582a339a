/*
 * Registers the routes of the wizards and keeps their definitions and executions in one state
 * object of the bank. Starting a wizard stores an Execution under its key, and later calls find it
 * by that key. A step is left through a transition, through the callback of the external site or
 * through an identity provider, and each of these is admitted only while the step's action or kind
 * fits. Calls that move the execution answer with its new view.
 */
import { IdentityProvidersApi } from '@/rest/api/access/IdentityProvidersApi';
import { WizardsApi } from '@/rest/api/customization/WizardsApi';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { found, permit } from '../../http/refusals';
import { invalid, isEmail, isPhoneNumber } from '../../http/Validation';
import { IdentityProviders } from '../access/identityProviders';
import { OutsideSite } from '../outside';
import type { Definition } from './Definition';
import { Execution } from './Execution';
import { executionView } from './executionView';
import { defineAward, defineMarketStall } from './memberWizards';
import { defineRegistration } from './registrationWizard';

const SINCE = '4.15';
const FOR_ALL = { access: 'anyone', since: SINCE } as const;

/**
 * An execution stays in the map after it has ended, so its result can still be read by its key.
 */
export class Wizards {
  readonly registration: Definition;
  readonly marketStall: Definition;
  readonly award: Definition;
  readonly executions = new Map<string, Execution>();

  constructor(bank: Bank) {
    this.registration = defineRegistration(bank);
    this.marketStall = defineMarketStall(bank);
    this.award = defineAward(bank);
  }

  find(key: string): Definition {
    const all = [this.registration, this.marketStall, this.award];
    return found(
      all.find(({ wizard }) => wizard.id === key || wizard.internalName === key),
      'CustomWizard',
    );
  }

  /** Only the member who started an execution may continue it. For a guest's execution, its key is enough. */
  get(key: string, context: Context): Execution {
    const execution = found(this.executions.get(key), 'CustomWizardExecution');
    permit(!execution.runner || execution.runner === context.member);
    return execution;
  }
}

/**
 * Used both for offering the award in a profile and for starting it, so that the two agree. Nobody
 * can nominate themselves.
 */
const mayNominate = (member: Member, user: Member) =>
  member.role === 'member' && user.role === 'member' && member !== user;

export const wizards: Feature = (bank, routes) => {
  const state = bank.use(Wizards);
  const { wizard: registration } = state.registration;
  const hasWizards = () => !bank.isOlderThan(SINCE);
  bank.views.guestData.add(
    () =>
      hasWizards() &&
      bank.settings.registrationWizard && {
        smallScreenRegistrationWizard: registration,
        mediumScreenRegistrationWizard: registration,
      },
  );
  bank.views.userData.add(
    ({ role }) => hasWizards() && role === 'member' && { wizards: [state.marketStall.wizard] },
  );
  bank.views.profile.add(
    (user, { session }) =>
      hasWizards() &&
      session &&
      mayNominate(session.member, user) && { permissions: { wizards: [state.award.wizard] } },
  );

  // The execution has to be in the map before the application learns its key, because the
  // following calls look it up there.
  const begin = (execution: Execution, context: Context) => {
    state.executions.set(execution.key, execution);
    return executionView(execution, context);
  };
  routes.on(
    WizardsApi.startWizard,
    ({ key }, context) => {
      const definition = state.find(key);
      const runner = definition === state.registration ? null : context.member;
      // The registration has no runner and is refused to anybody with a session. Of the others,
      // only the market stall may start here; the award needs a subject and starts through
      // startUserWizard.
      permit(runner ? definition === state.marketStall && runner.role === 'member' : !context.session);
      return begin(new Execution(bank, definition, runner), context);
    },
    FOR_ALL,
  );
  routes.on(
    WizardsApi.startUserWizard,
    ({ key, user }, context) => {
      const subject = context.user(user);
      permit(state.find(key) === state.award && mayNominate(context.member, subject));
      return begin(new Execution(bank, state.award, context.member, subject), context);
    },
    { since: SINCE },
  );

  routes.on(
    WizardsApi.getCurrentWizardExecution,
    ({ key }, context) => executionView(state.get(key, context), context),
    FOR_ALL,
  );
  routes.on(
    WizardsApi.transitionWizardExecution,
    ({ key, transition, wizardTransitionParams }, context) => {
      const execution = state.get(key, context);
      const { action } = execution;
      // The last step must come without a transition. 'step' and 'alreadyExecuted' may go on,
      // while an ended execution and one that waits for the external site are refused.
      permit(action === 'finish' ? !transition : action !== null && action !== 'externalRedirect');
      // The action was read before anything changed and decides both lines. A step that has
      // already run keeps its stored values: after going back to the award's nomination, the user
      // can go on but not replace the reason. If take throws on wrong input, the execution stays
      // on its step.
      if (action !== 'alreadyExecuted') execution.take(wizardTransitionParams ?? {}, context);
      // Setting the result ends the execution. If finish throws, the result stays null and the
      // last step remains current.
      if (action === 'finish') execution.result = execution.definition.finish(execution, context);
      else execution.goOn(transition ?? undefined);
      return executionView(execution, context);
    },
    FOR_ALL,
  );
  routes.on(
    WizardsApi.backWizardExecution,
    ({ key }, context) => {
      const execution = state.get(key, context);
      execution.goBack();
      return executionView(execution, context);
    },
    FOR_ALL,
  );
  routes.on(
    WizardsApi.sendWizardVerificationCode,
    ({ key, wizardVerificationCodeParams: params }, context) => {
      const execution = state.get(key, context);
      const medium = params?.medium ?? 'email';
      // The address may come from the request because the profile step sends a code before its
      // input is stored in newUser. sendCode keeps the address with the code, and verify accepts
      // the code for that address only.
      const to = params?.to ?? execution.recipient(medium);
      if (!(medium === 'email' ? isEmail : isPhoneNumber)(to)) {
        throw invalid('to', 'The recipient is invalid.');
      }
      execution.sendCode(medium, to);
    },
    FOR_ALL,
  );

  routes.on(
    WizardsApi.redirectWizardExecution,
    ({ key, wizardTransitionParams }, context) => {
      const execution = state.get(key, context);
      permit(execution.action === 'externalRedirect');
      // Stores the step's input before the user leaves. The execution stays on this step until
      // runWizardCallback finds the payment.
      execution.take(wizardTransitionParams ?? {}, context);
      const returnLink = `tesmar://wizardExternalRedirect?key=${key}`;
      return bank.use(OutsideSite).prepare(execution.step.checkout ?? '', returnLink);
    },
    FOR_ALL,
  );
  routes.on(
    WizardsApi.runWizardCallback,
    ({ key, httpRequestData }, context) => {
      const execution = state.get(key, context);
      permit(execution.action === 'externalRedirect');
      const isPaid = bank.use(OutsideSite).isPaid(httpRequestData);
      // Without a name, goOn takes the first way of the step, for example 'source' after the
      // membership fee. It also marks the step as executed, so going back to it doesn't ask for a
      // second payment. An unpaid callback leaves the step as it is.
      if (isPaid) execution.goOn();
      return {
        ...executionView(execution, context),
        notificationLevel: isPaid ? 'information' : 'warning',
        notification: isPaid ? 'Your payment has arrived.' : 'Nothing was paid.',
      } as const;
    },
    FOR_ALL,
  );

  routes.on(
    IdentityProvidersApi.prepareIdentityProviderWizard,
    ({ identityProvider, key }, context) => {
      const execution = state.get(key, context);
      // A function rather than a value, because it is asked again in the callback below, when the
      // user may have left the step by another way.
      const waits = () => execution.step.kind === 'identityProvider';
      permit(waits());
      return bank
        .use(IdentityProviders)
        .prepare(identityProvider, 'identityProviderWizard', (person, requestId) => {
          if (!waits()) return { status: 'error', errorMessage: 'The registration has gone on meanwhile.' };
          if (bank.members.find(person.email)) {
            return { status: 'error', errorMessage: `${person.name} is a member already.` };
          }
          // The provider's data override what was entered before, while the group chosen earlier
          // remains unless they contain one.
          execution.newUser = { ...execution.newUser, ...person, identityProviderRequestId: requestId };
          // Makes verify accept this address in the profile step without a code, as long as the
          // user doesn't change it there.
          execution.verified.email = person.email;
          execution.goOn();
          return { status: 'wizard', wizardExecutionData: executionView(execution, context) };
        });
    },
    { access: 'guests', since: SINCE },
  );
};
