/*
 * Picks the widget that shows a custom field's value, going from stored files through rich text to
 * formatted text. The order matters: files and rich text return before the formatter is asked, and
 * only what is left becomes a link, lines or a label. Each branch checks for emptiness by itself.
 */
import { cleanHtml } from '@/client/utils/cleaner';
import { formatter } from '@/client/utils/MobileFormatter';
import { ContentHelper } from '@/rest/ContentHelper';
import type { CustomFieldValue } from '@/rest/model/CustomField';
import { CustomFieldControlEnum, CustomFieldTypeEnum } from '@/rest/model/enums';
import type { StoredFile } from '@/rest/model/StoredFile';
import { isBlank } from '@/utils/MobileUtils';
import { isLink } from '@/utils/webAddress';
import type { Content } from './AbstractWidget';
import { ContentHTML } from './ContentHTML';
import { createLines } from './createLines';
import { EntityLinkField } from './EntityLinkField';
import { LabelField } from './LabelField';
import { LinkField } from './LinkField';

/** The value of a custom field to read; null where there is nothing to show. */
export function createViewWidget(value: CustomFieldValue): Content | null {
  const { field, fileValues, imageValues, stringValue } = value;
  const description = field?.name ?? null;
  if (field?.type === CustomFieldTypeEnum.FILE) return createLinks(fileValues, false, description);
  if (field?.type === CustomFieldTypeEnum.IMAGE) return createLinks(imageValues, true, description);
  if (field?.control === CustomFieldControlEnum.RICH_EDITOR) {
    return isBlank(stringValue) ? null : new ContentHTML(cleanHtml(stringValue));
  }
  const text = formatter().formatCustomFieldValue(value, true);
  if (isBlank(text)) return null;
  // A URL field whose text isn't a link falls through to the next line and is shown like other
  // text.
  if (field?.type === CustomFieldTypeEnum.URL && isLink(text)) return new LinkField(text);
  return field?.control === CustomFieldControlEnum.TEXTAREA ? createLines(text) : new LabelField(text);
}

function createLinks(
  files: readonly StoredFile[] | undefined,
  areImages: boolean,
  description: string | null,
): Content | null {
  if (!files?.length) return null;
  // The tap hands over the whole list along with the tapped file.
  const onTap = (file: StoredFile) => ContentHelper.openFile(files, file, areImages, description);
  return new EntityLinkField(files, { onTap });
}
