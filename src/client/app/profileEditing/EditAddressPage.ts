/*
 * Loads an address, shows it with its name, its privacy switch and an optional map, and writes the
 * result. On saving, the stored data is loaded again and merged into the object that `AddressForm`
 * also holds, then the user's changes are laid over it, and a missing location is looked up before
 * the write. Someone who may only manage privacy sees the address as read-only, and their save
 * sends the stored address with just the switch changed.
 */
import { Icon } from '@/client/model/Icon';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { canEdit } from '@/client/utils/compatibility/users';
import { withCountries } from '@/client/utils/entities/withCountries';
import { locateAddress } from '@/client/utils/maps/locateAddress';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { createSwitch } from '@/client/widgets/fields/choice/createSwitch';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import type { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { AddressMapPopup } from '@/client/widgets/maps/AddressMapPopup';
import { type AddressEdit, AddressesApi } from '@/rest/api/users/AddressesApi';
import type { AddressData } from '@/rest/model/users/profileEditing';
import { isBlank } from '@/utils/MobileUtils';
import { AbstractProfileItemPage, type ItemTexts } from './AbstractProfileItemPage';
import { AddressForm } from './AddressForm';

/**
 * The fields declared with `!` are set in `createWidget`, so the map and the save can be used only
 * after it has finished.
 */
export class EditAddressPage extends AbstractProfileItemPage {
  protected override readonly texts: ItemTexts = {
    newTitle: 'ADDRESSES.newAddressHeading',
    editTitle: 'ADDRESSES.editAddressHeading',
    name: 'ADDRESSES.name',
    next: 'ADDRESSES.next',
    save: 'ADDRESSES.save',
    remove: 'PHONES.remove',
    question: 'ADDRESSES.removeConfirm',
    created: 'ADDRESSES.addressCreated',
    edited: 'ADDRESSES.addressEdited',
    removed: 'ADDRESSES.addressRemoved',
  };
  /**
   * Shared with `AddressForm`: once the form exists, update this object in place, because the form
   * wouldn't see a replacement.
   */
  private data: AddressData = {};
  private isPrivacyOnly = false;
  private name!: TextField;
  private addressForm!: AddressForm;
  private hidden!: BooleanField;

  protected override async createWidget(): Promise<Content> {
    const data = await (this.isNew
      ? this.load(withCountries(AddressesApi.getAddressDataForNew), { user: this.getOwner() })
      : this.load(withCountries(AddressesApi.getAddressDataForEdit), { id: this.id }));
    this.data = data;
    // An existing address with `canEdit` false and `managePrivacy` true gives true. If
    // `managePrivacy` is undefined, the result is false.
    this.isPrivacyOnly = !this.isNew && !canEdit(data) && data.managePrivacy === true;
    this.name = this.createNameField(data.address?.name, this.isPrivacyOnly);
    const form = new FormPanel(this.name).addFormStyle('mediumSpace');
    this.addressForm = this.inputs.registerForm(new AddressForm(form, data, this.isNew));
    if (this.isPrivacyOnly)
      for (const field of this.addressForm.getFields()) this.addressForm.showAsReadOnly(field);
    this.hidden = createSwitch('ADDRESSES.hidden', data.address?.hidden, !data.managePrivacy);
    if (!this.isNew) keepStored(this.hidden);
    form.add(this.inputs.registerField(this.hidden, 'hidden'));
    // Uploads are awaited twice: `createActions` waits before the credential step, and this
    // callback waits again, for the address form, right before saving.
    return this.credential.around(
      form,
      data.useMap &&
        new MenuList([
          { icon: Icon.LOCATION, key: 'ADDRESSES.viewMapLocation', onTap: () => this.showMap() },
        ]),
      this.createActions(data, (password) =>
        UploadHandler.runAfterUploads(() => this.save(password), [this.addressForm]),
      ),
    );
  }

  protected override remove(confirmationPassword: string | null): Promise<unknown> {
    return this.write(AddressesApi.deleteAddress, { id: this.id, confirmationPassword });
  }

  private showMap(): void {
    // The map gets what is typed now, not what is stored, and no location if the address text has
    // changed since it was found.
    const address = { ...this.addressForm.getAddress(), name: this.name.getText() };
    // Bound, because `setLocation` uses `this` and the popup receives it as a plain function.
    const options = { geocode: true, onLocation: this.addressForm.setLocation.bind(this.addressForm) };
    new AddressMapPopup(address, options).setVisible(true);
  }

  private async save(confirmationPassword: string | null): Promise<void> {
    // Properties that the fresh data lacks keep their old value here.
    Object.assign(
      this.data,
      await this.renew(this.data, AddressesApi.getAddressDataForEdit, { id: this.id }),
    );
    // The switch is spread last so that it wins over the stored `hidden`. Without `managePrivacy`,
    // nothing is added.
    const address = {
      ...(this.isPrivacyOnly ? this.data.address : await this.buildAddress()),
      ...(this.data.managePrivacy && readChanged({ hidden: this.hidden })),
    };
    await (this.isNew
      ? this.write(AddressesApi.createAddress, {
          user: this.getOwner(),
          addressNew: address,
          confirmationPassword,
        })
      : this.write(AddressesApi.updateAddress, { id: this.id, addressEdit: address, confirmationPassword }));
    this.tellSaved();
    this.navigation.back();
  }

  private async buildAddress(): Promise<AddressEdit> {
    const address = { ...this.addressForm.getAddress(), ...readChanged({ name: this.name }) };
    const hasStreet = !isBlank(address.addressLine1) || !isBlank(address.street);
    // An address with only a city has no street and is saved without a lookup, as is one whose
    // location is still valid.
    if (!this.data.useMap || address.location || !hasStreet) return address;
    const location = await this.loadForWrite(locateAddress, address);
    // Remembered in the form, so that another attempt after a failed write needs no new lookup
    // while the address stays the same.
    this.addressForm.setLocation(location);
    return { ...address, location };
  }
}
