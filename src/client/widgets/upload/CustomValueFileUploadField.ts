/*
 * Maps the settings of a custom field to the options of a file field, and names that field in each
 * upload request.
 */
import { getUploadAccept } from '@/client/utils/compatibility/customFields';
import type { CustomField } from '@/rest/model/common/CustomField';
import { FileUploadField } from './FileUploadField';

/** The files or pictures of a custom field. */
export class CustomValueFileUploadField extends FileUploadField {
  constructor(field: CustomField) {
    super({
      imagesOnly: field.type === 'image',
      maxItems: field.maxFiles,
      galleryTitle: field.name,
      accept: getUploadAccept(field),
    });
    // Without an id, the internal name identifies the field.
    this.upload.addParameter('customField', field.id ?? field.internalName);
    this.upload.addParameter('customFieldKind', field.kind);
  }
}
