import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { ActionButtonOptions } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { opens } from '@/client/widgets/core/opens';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { needsPin, needsTrustedPhone } from './confirmOptions';

const keepForm = () => Parameters.of({ keepsFormer: true });

/**
 * Leads members who can't confirm on this phone yet to the pages that change that, while their form stays as they have
 * filled it in. Null on a till, and if the bank doesn't let them set up anything.
 * @param hasOtherPhone they can confirm with a second phone, so that this one needn't be trusted
 */
export function createSetUpPanel(input: PasswordInput | null, hasOtherPhone: boolean): ActionPanel | null {
  if (Actor.current.kind !== 'member') return null;
  const maySetPin = Configuration.getAuth()?.pinInput !== undefined;
  const panel = ActionPanel.ranked(
    maySetPin &&
      needsPin(input) && { key: 'CONFIGURATION.setPin', onTap: opens('PIN_CONFIGURATION', keepForm) },
    !hasOtherPhone && needsTrustedPhone(input) && getTrustAction(),
  );
  return panel?.addFormStyle('smallSpace', 'noSideSpace') ?? null;
}

/**
 * The server asks for nothing on a trusted phone, unless its owner has logged in without it, such as through an identity
 * provider: then the button leads to another login.
 */
function getTrustAction(): ActionButtonOptions | null {
  if (Configuration.getSettings().deviceActivation) {
    return { key: 'LOGIN.loginWithTrustedDevice', onTap: () => shell().logout() };
  }
  const mode = Configuration.getDeviceActivationMode(Configuration.getDataForUser());
  if (mode === 'disabled') return null;
  return { key: 'DEVICES.activateTrusted', onTap: opens('TRUSTED_DEVICE_ACTIVATION', keepForm) };
}
