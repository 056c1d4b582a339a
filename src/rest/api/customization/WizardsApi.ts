import { integer, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { SendMediumEnum } from '@/rest/model/enums';
import type {
  WizardExecutionData,
  WizardTransitionParams,
} from '@/rest/model/operations/WizardExecutionData';
import type { HttpRequestData } from './OperationsApi';

export const WizardsApi = operations('WizardsApi', {
  backWizardExecution: {
    send: 'POST /wizard-executions/{key}/back',
    once: true,
    query: { steps: integer },
    result: object<WizardExecutionData>,
  },
  getCurrentWizardExecution: {
    send: 'GET /wizard-executions/{key}',
    result: object<WizardExecutionData>,
  },
  redirectWizardExecution: {
    send: 'POST /wizard-executions/{key}/redirect',
    once: true,
    optionalBody: { wizardTransitionParams: object<WizardTransitionParams> },
    result: text,
  },
  runWizardCallback: {
    send: 'POST /wizard-executions/{key}/callback',
    once: true,
    optionalBody: { httpRequestData: object<HttpRequestData> },
    result: object<WizardExecutionData>,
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
    query: { callbackPopupDomain: text },
    result: object<WizardExecutionData>,
  },
  startWizard: {
    send: 'POST /wizards/{key}/start',
    once: true,
    query: {
      inviteToken: text,
      externalPaymentToken: text,
      userAgentId: text,
      callbackPopupDomain: text,
    },
    result: object<WizardExecutionData>,
  },
  transitionWizardExecution: {
    send: 'POST /wizard-executions/{key}',
    once: true,
    query: { transition: text },
    optionalBody: { wizardTransitionParams: object<WizardTransitionParams> },
    result: object<WizardExecutionData>,
  },
});
