import type { ApiCallback } from '@/rest/ApiCallback';
import { getHeadersFor } from '@/rest/authentication';
import { HttpMethod } from '@/rest/HttpMethod';
import { isSuccess, startLoading, toServerException } from '@/rest/RestRequest';
import { sendHttp } from '@/rest/sendHttp';
import { isBlank } from '@/utils/MobileUtils';

/** A file that the user chose, as it is sent. */
export interface FileToSend {
  readonly file: Blob;
  readonly name: string;
}

export interface Upload extends FileToSend {
  readonly address: string;
  /** The form's field that holds the file. */
  readonly fieldName: string;
  /** Further fields of the form. Blank ones aren't sent. */
  readonly fields?: ReadonlyMap<string, string | null>;
  /** Called with the fraction of the upload that has been sent, from 0 to 1. */
  readonly onProgress?: (share: number) => void;
}

/** Stores a file on the server. The result is the identifier of the file. */
export function uploadFile(upload: Upload, callback: ApiCallback<string>): void {
  const { address, fieldName, fields = new Map<string, string>(), file, name, onProgress } = upload;
  const body = new FormData();
  for (const [field, value] of fields) {
    if (value && !isBlank(value)) body.append(field, value);
  }
  body.append(fieldName, file, name);

  startLoading(callback);
  const request = { method: HttpMethod.POST, address, headers: getHeadersFor(address), body, onProgress };
  sendHttp(request, {
    onAnswer(answer) {
      if (isSuccess(answer)) callback.onSuccess(answer.text);
      else callback.onFailure(toServerException(answer, true));
    },
    onFailure: (error) => callback.onFailure(error),
  });
}
