import type { Icon } from '@/client/model/Icon';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from './ActionButton';

/**
 * The icon button beside "Filters" that switches from the list to the map, or back.
 * @param place the style name for the button's position
 */
export function createSwitchButton(
  icon: Icon,
  label: PlainKey,
  onTap: () => void,
  place = 'filterButton-bordered',
): ActionButton {
  const button = new ActionButton({ icon, onTap });
  button.addStyleName('filterButton', place, 'filterButton-secondAction');
  button.element.setAttribute('aria-label', message(label));
  return button;
}
