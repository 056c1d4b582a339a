import { ApiClient } from '@/rest/ApiClient';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { isRefusal } from '../decideOutcome';
import { Configuration } from '../store/Configuration';

/** The tokens of the sessions whose logout is in flight. */
const inFlight = new Set<string>();

/**
 * Ends a session on the server. Its token stays stored until the server has responded, so that the next start can end a
 * session whose logout was lost. Clears the credentials of further requests.
 */
export async function endSession(token: string): Promise<void> {
  if (inFlight.has(token)) return;
  inFlight.add(token);
  Configuration.addEndingSession(token);
  ApiClient.setSessionToken(token);
  const logout = AuthApi.logout({});
  ApiClient.clearAuthentication();
  const isOver = await logout.then(() => true, isRefusal);
  inFlight.delete(token);
  if (isOver) Configuration.removeEndingSession(token);
}
