import { Icon } from '@/client/model/Icon';
import { shell } from '@/client/utils/shell';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';

/** A button that starts anew, for a till whose owner has to do something elsewhere first. */
export function createRetry(): ActionPanel {
  const onTap = () => shell().navigation.open('LOAD_GENERAL_DATA');
  return new ActionPanel(new ActionButton({ icon: Icon.RETRY, key: 'UI.retry', onTap }));
}
