import { Application } from '@/client/utils/device/Application';
import { getLastSleep } from '@/client/utils/device/uptime';
import { Configuration } from '@/client/utils/store/Configuration';
import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { whileShown } from '@/client/widgets/core/whileShown';

/** In ms. */
const LONG_SLEEP = 120_000;

/**
 * Makes a till, or a member's phone, forget what a customer has typed: after a long sleep, somebody else may stand there.
 * What members type for themselves stays, because they look up codes in their mail.
 */
export function clearAfterSleep(field: AbstractWidget & { clear(): void }, isOtherUser = false): void {
  const onResume = () => {
    if ((isOtherUser || Configuration.isPosMode()) && getLastSleep() > LONG_SLEEP) field.clear();
  };
  whileShown(field.element, () => Application.addActivityHandler('resume', onResume).removeHandler);
}
