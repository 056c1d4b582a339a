/** A field whose files travel while the user goes on. */
export interface HasUpload {
  hasPendingUploads(): boolean;
}
