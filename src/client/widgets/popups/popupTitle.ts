import { LabelField } from '@/client/widgets/fields/text/LabelField';

/** The title of a popup with more content than a message. */
export function popupTitle(text: string): LabelField {
  const title = new LabelField(text);
  title.element.className = 'infoBox infoBoxLabelSpace infoBoxLabelNormalLeft infoBoxLabelBordered textClip';
  return title;
}
