import type { Parameters } from '@/client/model/Parameters';
import {
  getRunParameters,
  toHttpRequestData,
  toRunParameter,
} from '@/client/utils/entities/operationParameters';
import type { HttpRequestData } from '@/rest/api/customization/OperationsApi';
import { IdentityProviderCallbackStatusEnum as Status } from '@/rest/model/enums';
import { isBlank } from '@/utils/MobileUtils';
import { parseProviderResult } from '../login/identityProviders';

/** Both are missing when the user declined, and when the link can't be read. */
export interface ProviderOutcome {
  /** Of the execution that has gone on. */
  readonly key?: string;
  readonly errorMessage?: string;
}

/** The link holds a whole execution, but anybody can write a link: only the server says what the step shows. */
export function readProviderOutcome(link: Parameters): ProviderOutcome {
  const result = parseProviderResult(link.getString('result') ?? '');
  if (!result || result.status === Status.DENIED) return {};
  return result.status === Status.WIZARD
    ? { key: asText(result.wizardExecutionData?.key) }
    : { errorMessage: asText(result.errorMessage) };
}

/** What an outside site answered, if anything. It's taken out: a page that is built again must not send it twice. */
export function takeSiteAnswer(link: Parameters): HttpRequestData | null {
  const keys = [...[...getRunParameters(link).keys()].map(toRunParameter), 'body', 'headers'];
  const answer = keys.some((key) => link.has(key)) ? toHttpRequestData(link) : null;
  link.removeAll(...keys);
  return answer;
}

function asText(value: unknown): string | undefined {
  return typeof value === 'string' && !isBlank(value) ? value : undefined;
}
