import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { SendMediumEnum } from '@/rest/model/enums';
import { integer, object, text } from './kinds';
import type { HttpRequestData } from './OperationsApi';
import { operations } from './operations';
import type { UserNew } from './UsersApi';

export interface WizardTransition {
  readonly customValues?: CustomValues | null;
  readonly emailVerification?: string | null;
  readonly smsVerification?: string | null;
  readonly confirmationPassword?: string | null;
  readonly user?: UserNew | null;
}

export const WizardsApi = operations('WizardsApi', {
  backWizardExecution: {
    send: 'POST /wizard-executions/{key}/back',
    once: true,
    query: { fields: [text], steps: integer },
    result: object,
  },
  getCurrentWizardExecution: {
    send: 'GET /wizard-executions/{key}',
    query: { fields: [text] },
    result: object,
  },
  redirectWizardExecution: {
    send: 'POST /wizard-executions/{key}/redirect',
    once: true,
    optionalBody: { wizardTransitionParams: object<WizardTransition> },
    result: text,
  },
  runWizardCallback: {
    send: 'POST /wizard-executions/{key}/callback',
    once: true,
    query: { fields: [text] },
    optionalBody: { httpRequestData: object<HttpRequestData> },
    result: object,
  },
  sendWizardVerificationCode: {
    send: 'POST /wizard-executions/{key}/verification-code',
    optionalBody: {
      wizardVerificationCodeParams: object<{ medium: SendMediumEnum | null; to?: string | null }>,
    },
  },
  startUserWizard: {
    send: 'POST /users/{user}/wizards/{key}/start',
    once: true,
    query: { fields: [text], callbackPopupDomain: text },
    result: object,
  },
  startWizard: {
    send: 'POST /wizards/{key}/start',
    once: true,
    query: {
      fields: [text],
      inviteToken: text,
      externalPaymentToken: text,
      userAgentId: text,
      callbackPopupDomain: text,
    },
    result: object,
  },
  transitionWizardExecution: {
    send: 'POST /wizard-executions/{key}',
    once: true,
    query: { fields: [text], transition: text },
    optionalBody: { wizardTransitionParams: object<WizardTransition> },
    result: object,
  },
});
