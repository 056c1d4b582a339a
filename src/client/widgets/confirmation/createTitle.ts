import { LabelField } from '@/client/widgets/fields/text/LabelField';

/** The title that says which credential the user has to give. */
export function createTitle(text: string): LabelField {
  const title = new LabelField(text);
  title.addStyleName('infoBox', 'infoBoxLabelMediumLeft', 'infoBoxTitle');
  return title;
}
