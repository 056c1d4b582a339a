import { integer, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { SendMediumEnum } from '@/rest/model/enums';
import type { WizardExecution, WizardTransitionParams } from '@/rest/model/operations/WizardExecution';
import type { HttpRequestData } from './OperationsApi';

export const WizardsApi = operations('WizardsApi', {
  backWizardExecution: {
    send: 'POST /wizard-executions/{key}/back',
    once: true,
    query: { fields: [text], steps: integer },
    result: object<WizardExecution>,
  },
  getCurrentWizardExecution: {
    send: 'GET /wizard-executions/{key}',
    query: { fields: [text] },
    result: object<WizardExecution>,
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
    query: { fields: [text] },
    optionalBody: { httpRequestData: object<HttpRequestData> },
    result: object<WizardExecution>,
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
    result: object<WizardExecution>,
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
    result: object<WizardExecution>,
  },
  transitionWizardExecution: {
    send: 'POST /wizard-executions/{key}',
    once: true,
    query: { fields: [text], transition: text },
    optionalBody: { wizardTransitionParams: object<WizardTransitionParams> },
    result: object<WizardExecution>,
  },
});
