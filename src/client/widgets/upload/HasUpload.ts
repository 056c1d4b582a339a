/** A field that uploads files while the user continues with the form. */
export interface HasUpload {
  /** Whether the server lacks a file that the user has selected: it is still being sent, or its upload has failed. */
  hasPendingUploads(): boolean;
  /** Sends the files once more whose upload has failed. Resolves once they have arrived or failed again. */
  retryUploads(): Promise<unknown>;
}
