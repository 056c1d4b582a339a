import { MimeTypeHelper } from '@/client/model/files/MimeTypeHelper';
import { isOlderThan } from '@/rest/isOlderThan';
import type { CustomField } from '@/rest/model/common/CustomField';
import { PhoneKind } from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';

/** Whether the field is shown and edited as a phone number. Before 4.17 phone numbers were plain numbers. */
export function isPhoneField({ internalName }: CustomField): boolean {
  return !isOlderThan(17, 0) && constantOf(PhoneKind, internalName) !== null;
}

/** The types of files that the file picker offers for a field; null if it offers all files. */
export function getUploadAccept(field: CustomField): string | null {
  if (isOlderThan(11, 0)) {
    const [type, ...others] = field.allowedMimeTypes ?? [];
    if (!type || others.length > 0) return null;
    if (type === 'others' && field.otherMimeTypes) return field.otherMimeTypes.join(',');
    return MimeTypeHelper.getAcceptPattern(type);
  }
  const [mainType, ...others] = new Set(field.mimeTypes?.map((type) => type.split('/')[0]));
  return mainType && others.length === 0 ? `${mainType}/*` : null;
}
