import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';

/** A button that leaves the page without saving. */
export function createCancelButton(key: PlainKey = 'UI.cancel'): ActionButton {
  return new ActionButton({ key, isSecondary: true, onTap: () => shell().navigation.back() });
}
