/*
 * Chooses a read-only widget for a custom field value. Files and images are decided by type and
 * become lists of links, rich text is decided by its control, and what remains is formatted as
 * text and shown as a link, lines or a label. Each path returns null when it has nothing to show.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createLines } from '@/client/widgets/core/createLines';
import { EntityLinkField } from '@/client/widgets/fields/text/EntityLinkField';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { LinkField } from '@/client/widgets/fields/text/LinkField';
import { RichTextViewer } from '@/client/widgets/richText/RichTextViewer';
import { ContentHelper } from '@/rest/files/ContentHelper';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { isBlank } from '@/utils/MobileUtils';
import { isLink } from '@/utils/webAddress';

/** Shows the value of a custom field read-only. Null when there is nothing to show. */
export function createViewWidget(value: CustomFieldValue): Content | null {
  const { field, fileValues, imageValues, stringValue } = value;
  const description = field?.name ?? null;
  if (field?.type === 'file') return createLinks(fileValues, false, description);
  if (field?.type === 'image') return createLinks(imageValues, true, description);
  if (field?.control === 'richEditor') {
    return isBlank(stringValue) ? null : new RichTextViewer(null, description, stringValue ?? '');
  }
  // A value without a field also gets here: an empty object gives blank text, and so null.
  const text = formatter().formatCustomFieldValue(value, true);
  if (isBlank(text)) return null;
  // A url field whose text isn't a link falls through to the next line and is shown as plain text.
  if (field?.type === 'url' && isLink(text)) return new LinkField(text);
  return field?.control === 'textarea' ? createLines(text) : new LabelField(text);
}

function createLinks(
  files: readonly StoredFile[] | undefined,
  areImages: boolean,
  description: string | null,
): Content | null {
  // Covers both a missing list and an empty one.
  if (!files?.length) return null;
  const onTap = (file: StoredFile) => ContentHelper.openFile(files, file, areImages, description);
  return new EntityLinkField(files, { onTap });
}
