import { Page } from '@/client/ui/Page';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import { needsTrustedPhone } from '@/client/widgets/confirmation/confirmOptions';
import { ownDeviceConfirmationHandler } from '@/client/widgets/confirmation/device/DeviceConfirmationHandler';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { DeviceActionEnum, DeviceConfirmationTypeEnum } from '@/rest/model/enums';
import { removalInput, removeTrustedDevice } from './removeTrustedDevice';
import { getTrustedDeviceId } from './thisDevice';

const otherPhone = ownDeviceConfirmationHandler(() => ({
  deviceId: getTrustedDeviceId(),
  deviceAction: DeviceActionEnum.REMOVE,
  type: DeviceConfirmationTypeEnum.MANAGE_DEVICE,
}));

/** Asks for the credential that is needed to remove this phone from the user's trusted devices. */
export class DisableTrustedDevicePage extends Page {
  protected override readonly title = 'CONFIGURATION.disableTrustedDeviceHeading';

  protected override createWidget(): Content {
    const input = removalInput.require(this);
    const form = new AuthenticationForm(input, {
      // The phone that is to lose the trust can't approve that itself.
      deviceHandler: needsTrustedPhone(input) ? otherPhone : null,
      onSubmit: (password) => removeTrustedDevice(this, password, (notice) => this.backWithInfo(notice)),
    });
    form.setVisible(true);
    return column(form);
  }
}
