import { Icon } from '@/client/model/Icon';
import { shell } from '@/client/utils/shell';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';

/** A button that starts anew, for a till whose owner has to do something elsewhere first. */
export function createRetry(): ActionPanel {
  const onTap = () => shell().navigation.open('LOAD_GENERAL_DATA');
  return new ActionPanel({ icon: Icon.RETRY, key: 'UI.retry', onTap });
}
