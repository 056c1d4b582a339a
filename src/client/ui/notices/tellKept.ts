import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

/** Shows on the next page that a secret was created for this device, or that the device couldn't store it. */
export function tellKept(key: PlainKey, addition = ''): void {
  const notices = shell().notices.deferToNextPage();
  if (Configuration.areSecretsKept()) notices.showInfo(`${message(key)}\n${addition}`.trim());
  else notices.showError(message('CONFIGURATION.error.activationNotSaved'));
}
