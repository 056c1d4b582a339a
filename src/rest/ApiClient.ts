import {
  clearAuthentication,
  setAccessClientToken,
  setBasicCredentials,
  setSessionToken,
} from './authentication';
import { sendRequest } from './sendRequest';

/** All that the application sends to the platform server passes here. */
export const ApiClient = {
  setBasicCredentials,
  setSessionToken,
  setAccessClientToken,
  clearAuthentication,
  sendRequest,
};
