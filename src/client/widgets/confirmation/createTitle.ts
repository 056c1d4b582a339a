import { LabelField } from '@/client/widgets/fields/text/LabelField';

/** Says what the user is asked for. */
export function createTitle(text: string): LabelField {
  const title = new LabelField(text);
  title.addStyleName('infoBox', 'infoBoxLabelMediumLeft', 'infoBoxTitle');
  return title;
}
