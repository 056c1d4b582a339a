import { nullIfNotFound } from '@/client/utils/errorQueries';
import type { Call } from '@/rest/ask';

/**
 * The same request, which also succeeds if the server doesn't find what is to be deleted: the user has deleted it
 * elsewhere, and this phone still has to forget it.
 */
export function unlessGone<Parameters, Result>(
  call: Call<Parameters, Result>,
): Call<Parameters, Result | null> {
  return (parameters) => call(parameters).catch(nullIfNotFound);
}
