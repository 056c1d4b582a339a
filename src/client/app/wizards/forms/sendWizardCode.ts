import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { WizardsApi } from '@/rest/api/customization/WizardsApi';
import type { SendMediumEnum } from '@/rest/model/enums';
import type { WizardExecutionData } from '@/rest/model/operations/WizardExecutionData';

/** @param to if it's missing, the code is sent to the same recipient as the previous one */
export async function sendWizardCode(
  page: Page,
  { key = '' }: WizardExecutionData,
  medium: SendMediumEnum,
  to?: string,
): Promise<void> {
  const request = { key, wizardVerificationCodeParams: { medium, to } };
  await page.write(WizardsApi.sendWizardVerificationCode, request);
  shell().notices.showInfo(message('GENERAL.codeVerificationSent'));
}
