import {
  clearAuthentication,
  setAccessClientToken,
  setBasicCredentials,
  setSessionToken,
} from './authentication';
import { downloadFile } from './downloadFile';
import { fetchBlob } from './fetchBlob';
import { runCustomOperation } from './runCustomOperation';
import { sendRequest } from './sendRequest';
import { uploadFile } from './uploadFile';

/** All that the application sends to the platform server passes here. */
export const ApiClient = {
  setBasicCredentials,
  setSessionToken,
  setAccessClientToken,
  clearAuthentication,
  sendRequest,
  uploadFile,
  fetchBlob,
  downloadFile,
  runCustomOperation,
};
