import { Field } from '@/client/widgets/fields/Field';
import type { ImageTarget } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { HasUpload } from './HasUpload';
import { Upload } from './Upload';

export interface FileUploadOptions {
  readonly imagesOnly?: boolean;
  readonly maxItems?: number | null;
  readonly galleryTitle?: string | null;
  /** The types of files that the file chooser offers. By default all files, or all images. */
  readonly accept?: string | null;
}

/** A form field for files: those that are stored on the server, and new ones once they are uploaded. */
export class FileUploadField extends Field<StoredFile[]> implements HasUpload {
  protected readonly upload: Upload;
  private value: StoredFile[] | null = null;

  constructor({ imagesOnly = false, maxItems = null, galleryTitle = null, accept }: FileUploadOptions = {}) {
    super();
    this.upload = Upload.temporary(imagesOnly);
    this.upload.setMaxItems(maxItems);
    this.upload.setGalleryTitle(galleryTitle);
    if (accept) this.upload.setAccept(accept);
    // The field and its upload have the same root element, and so the same change events. This handler is added first,
    // so that `getValue` returns the new files in all later handlers.
    this.upload.addChangeHandler(() => {
      this.value = this.upload.getItems();
    });
    this.initWidget(this.upload);
  }

  override getValue(): StoredFile[] | null {
    return this.value;
  }

  /** When the user removes one of these files, it is also removed from the given array. */
  override setValue(files: StoredFile[] | null): void {
    this.value = files;
    this.upload.setItems(files);
  }

  setLabel(text: string | null): void {
    this.upload.setLabel(text);
  }

  override setRequired(required: boolean): void {
    super.setRequired(required);
    this.upload.setRequired(required);
  }

  setTarget(target: ImageTarget): void {
    this.upload.addParameter('target', target);
  }

  /** Sets the key that identifies the files of a user who isn't registered yet. */
  setGuestKey(key: string | null): void {
    this.upload.addParameter('guestKey', key);
  }

  /** Call this for a built-in field: its uploads must not name a custom field. */
  forgetCustomField(): void {
    this.upload.removeParameters('customField', 'customFieldKind');
  }

  setReadOnly(): void {
    this.upload.setReadOnly();
  }

  hasPendingUploads(): boolean {
    return this.upload.hasPendingUploads();
  }

  retryUploads(): Promise<unknown> {
    return this.upload.retryUploads();
  }

  override setError(isWrong: boolean): void {
    this.element.classList.toggle('upload-error', isWrong);
  }
}
