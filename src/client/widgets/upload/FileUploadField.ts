import { Field } from '@/client/widgets/fields/Field';
import type { ImageTarget } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { HasUpload } from './HasUpload';
import { Upload } from './Upload';

export interface FileUploadOptions {
  readonly imagesOnly?: boolean;
  readonly maxItems?: number | null;
  readonly galleryTitle?: string | null;
  /** What the file chooser offers, in place of all files or all pictures. */
  readonly accept?: string | null;
}

/** Files as the value of a form: those that the server has, and new ones as soon as they have arrived there. */
export class FileUploadField extends Field<StoredFile[]> implements HasUpload {
  protected readonly upload: Upload;
  private value: StoredFile[] | null = null;

  constructor({ imagesOnly = false, maxItems = null, galleryTitle = null, accept }: FileUploadOptions = {}) {
    super();
    this.upload = Upload.temporary(imagesOnly);
    this.upload.setMaxItems(maxItems);
    this.upload.setGalleryTitle(galleryTitle);
    if (accept) this.upload.setAccept(accept);
    // Both share one element: the upload's change event is the field's, and this handler hears it first.
    this.upload.addChangeHandler(() => {
      this.value = this.upload.getItems();
    });
    this.initWidget(this.upload);
  }

  override getValue(): StoredFile[] | null {
    return this.value;
  }

  /** A file that the user removes leaves this very list. */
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

  /** Tells the temporary files of one guest from those of others. */
  setGuestKey(key: string | null): void {
    this.upload.addParameter('guestKey', key);
  }

  /** For a field of the application's own, of which the server knows nothing. */
  forgetCustomField(): void {
    this.upload.removeParameters('customField', 'customFieldKind');
  }

  setReadOnly(): void {
    this.upload.setReadOnly();
  }

  hasPendingUploads(): boolean {
    return this.upload.hasPendingUploads();
  }

  override markAsError(): void {
    this.element.classList.add('upload-error');
  }

  override clearValidationError(): void {
    this.element.classList.remove('upload-error');
  }
}
