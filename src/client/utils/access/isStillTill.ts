import { ApiClient } from '@/rest/ApiClient';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { getSessionToken } from '@/rest/authentication';
import { UnauthorizedErrorCode } from '@/rest/model/enums';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { getBody } from '../errorQueries';
import { Configuration } from '../store/Configuration';

/**
 * Whether the server still accepts this phone as a point of sale: another one may have taken its place. Throws if that
 * can't be found out. The member stays logged in.
 */
export async function isStillTill(): Promise<boolean> {
  const session = getSessionToken() ?? null;
  ApiClient.setAccessClientToken(Configuration.getAccessClientToken());
  const answer = AuthApi.getAuth({});
  ApiClient.setSessionToken(session);
  try {
    await answer;
    return true;
  } catch (error) {
    const code = getBody(error, ResponseHttpStatus.UNAUTHORIZED)?.code;
    if (code === UnauthorizedErrorCode.INVALID_ACCESS_CLIENT) return false;
    if (code === UnauthorizedErrorCode.BLOCKED_ACCESS_CLIENT) return true;
    throw error;
  }
}
