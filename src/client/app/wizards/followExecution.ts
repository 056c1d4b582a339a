import { isUndone } from '@/client/utils/decideOutcome';
import { isLogout } from '@/client/utils/errorQueries';
import { WizardsApi } from '@/rest/api/customization/WizardsApi';
import { UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import type { WizardExecutionData } from '@/rest/model/operations/WizardExecutionData';

/**
 * Waits for a request that leads a wizard on or back. If its response is lost, or the server refuses it because the wizard
 * stands elsewhere by now, the result is where it stands. If that can't be learned either, the outcome is unknown.
 */
export async function followExecution(
  answer: Promise<WizardExecutionData>,
  former: WizardExecutionData,
): Promise<WizardExecutionData> {
  try {
    return await answer;
  } catch (error) {
    if (isUndone(error, true)) throw error;
    const current = await WizardsApi.getCurrentWizardExecution({ key: former.key ?? '' }).catch(
      (failure: unknown) => {
        throw isLogout(failure) ? failure : new UnknownOutcomeException(String(error));
      },
    );
    if (isSameStep(current, former)) throw error;
    return current;
  }
}

export function isSameStep(one: WizardExecutionData, other: WizardExecutionData): boolean {
  const describe = ({ action, step, path, resultType }: WizardExecutionData) =>
    JSON.stringify([action, step?.id, step?.internalName, path?.length, resultType]);
  return describe(one) === describe(other);
}
