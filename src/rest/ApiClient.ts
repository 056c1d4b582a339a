import {
  clearAuthentication,
  setAccessClientToken,
  setBasicCredentials,
  setSessionToken,
} from './authentication';
import { sendRequest } from './sendRequest';

/** Sends the requests of all operations. Those with files have modules of their own, which load later. */
export const ApiClient = {
  setBasicCredentials,
  setSessionToken,
  setAccessClientToken,
  clearAuthentication,
  sendRequest,
};
