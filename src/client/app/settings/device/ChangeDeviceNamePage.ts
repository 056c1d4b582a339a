/*
 * Lets the user give this phone a new name, which belongs on the server either to a trusted device
 * or to a PIN. loadNamed picks one of the two and returns its present name, a fitting hint and a
 * function that writes the new name. createWidget and save therefore work the same way for both.
 * After the server has accepted the name, the phone stores it as well.
 */
import { Page } from '@/client/ui/Page';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { DevicePinsApi } from '@/rest/api/access/DevicePinsApi';
import { DevicesApi } from '@/rest/api/access/DevicesApi';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { getTrustedDeviceId } from './thisDevice';

/** What the page renames: this phone as a trusted device, or its PIN. */
interface Named {
  readonly name?: string;
  readonly hint: PlainKey;
  /**
   * Carries the loaded data with it, so save needs to pass nothing but the new name.
   */
  rename(name: string): Promise<unknown>;
}

/** Renames this phone as a trusted device or, if it isn't one, renames the phone's PIN. */
export class ChangeDeviceNamePage extends Page {
  protected override readonly title = 'CONFIGURATION.changeDeviceNameHeading';
  protected override readonly floatsNotices = true;
  private readonly name = new TextField(message('CONFIGURATION.deviceName'));

  protected override async createWidget(): Promise<Content> {
    const named = await this.loadNamed();
    // The field is registered before it gets the loaded name. A missing name leaves it empty.
    this.inputs.registerField(this.name, 'name').setText(named.name ?? null);
    return column(
      pageHint(message(named.hint)),
      new FormPanel(this.name),
      new ActionPanel({ key: 'CONFIGURATION.submit', onTap: () => this.save(named) }).addFormStyle(
        'smallSpace',
      ),
    );
  }

  private async loadNamed(): Promise<Named> {
    const id = getTrustedDeviceId();
    const key = Configuration.getSettings().pinResult?.principal;
    // The trust goes first: on a phone that has both, the device is renamed, and the PIN only
    // changes the hint.
    if (id !== null) {
      const { device } = await this.load(DevicesApi.getDeviceDataForEdit, { id });
      return {
        name: device?.name,
        hint: key
          ? 'CONFIGURATION.changeDeviceNamePinTrustedHint'
          : 'CONFIGURATION.changeDeviceNameTrustedHint',
        // The loaded data is sent back whole with just the name replaced, so that the update
        // doesn't drop the other values.
        rename: (name) => this.write(DevicesApi.updateDevice, { id, deviceEdit: { ...device, name } }),
      };
    }
    if (!key) throw new PageNotAvailableException('This phone has no PIN and is not trusted');
    const { pin } = await this.load(DevicePinsApi.getDevicePinDataForEdit, { key });
    return {
      name: pin?.name,
      hint: 'CONFIGURATION.changeDeviceNamePinHint',
      rename: (name) => this.write(DevicePinsApi.updateDevicePin, { key, devicePinEdit: { ...pin, name } }),
    };
  }

  private async save(named: Named): Promise<void> {
    this.notificationHandler.hideNotice();
    // A name of nothing but spaces becomes empty after trimming and is replaced by the model of
    // the device, while " Work " is saved as "Work".
    const name = this.name.getText().trim() || DeviceHelper.getDeviceModel();
    // If the server refuses the name, the error ends the method here: the phone keeps its former
    // name and the page stays open.
    await named.rename(name);
    Configuration.setDeviceName(name);
    this.backWithInfo(message('CONFIGURATION.deviceNameSaved'));
  }
}
