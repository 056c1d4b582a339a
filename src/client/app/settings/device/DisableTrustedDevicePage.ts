import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { removalInput, removeTrustedDevice } from './removeTrustedDevice';

/** Asks for the credential that is needed to remove this phone from the user's trusted devices. */
export class DisableTrustedDevicePage extends Page {
  override getTitle(): string {
    return message('CONFIGURATION.disableTrustedDeviceHeading');
  }

  protected override createWidget(): Content {
    const form = new AuthenticationForm(removalInput.require(this), {
      onSubmit: (password) => removeTrustedDevice(this, password, (notice) => this.backWithInfo(notice)),
    });
    form.setVisible(true);
    return column(form);
  }
}
