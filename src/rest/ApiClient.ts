import {
  clearAuthentication,
  setAccessClientToken,
  setBasicCredentials,
  setSessionToken,
} from './authentication';
import { fetchBlob } from './fetchBlob';
import { downloadFile } from './files/downloadFile';
import { uploadFile } from './files/uploadFile';
import { runCustomOperation } from './runCustomOperation';
import { sendRequest } from './sendRequest';

/** Every request to the platform server goes through this object. */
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
