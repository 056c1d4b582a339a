/** A field that uploads files while the user continues with the form. */
export interface HasUpload {
  hasPendingUploads(): boolean;
}
