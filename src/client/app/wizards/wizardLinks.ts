import type { Parameters } from '@/client/model/Parameters';
import { parseProviderResult } from '@/client/ui/identityProviders';
import { takeProviderVisit } from '@/client/utils/access/providerVisits';
import { IdentityProviderCallbackStatusEnum as Status } from '@/rest/model/enums';
import { isBlank } from '@/utils/MobileUtils';

export interface ProviderOutcome {
  /** The key of the wizard execution that sent the user to the identity provider, or of the one that continues it. */
  readonly key: string;
  readonly hasGoneOn: boolean;
  readonly errorMessage?: string;
}

/**
 * Takes only the key of the wizard execution and an error message from the link. The link also holds the content of the
 * next step, but anybody can write a link, so the content is loaded from the server. Null if no wizard on this device
 * has sent the user to an identity provider.
 */
export function takeProviderOutcome(link: Parameters): ProviderOutcome | null {
  const key = takeProviderVisit('wizard');
  if (key === null) return null;
  const result = parseProviderResult(link.getString('result') ?? '');
  if (result?.status === Status.WIZARD) {
    return { key: asText(result.wizardExecutionData?.key) ?? key, hasGoneOn: true };
  }
  const errorMessage = result?.status === Status.DENIED ? undefined : asText(result?.errorMessage);
  return { key, hasGoneOn: false, errorMessage };
}

function asText(value: unknown): string | undefined {
  return typeof value === 'string' && !isBlank(value) ? value : undefined;
}
