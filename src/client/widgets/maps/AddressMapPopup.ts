/*
 * Puts the map of one address into a form and shows that form in a closable popup.
 */
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { ClosablePopup } from '@/client/widgets/popups/ClosablePopup';
import type { Address } from '@/rest/model/users/Address';
import { AddressMapHolder, type AddressMapOptions } from './AddressMapHolder';

/** Shows where an address lies. */
export class AddressMapPopup extends ClosablePopup {
  constructor(address: Address, options: AddressMapOptions = {}) {
    // Built before `super`, which takes it as an argument; `this` can't be used until then.
    const form = new FormPanel();
    form.addFormStyle('mediumSpace', 'fullBorder', 'sameLine');
    if (address.name) form.showTitle(address.name);
    form.add(new AddressMapHolder(address, options));
    super(form, address.name);
  }
}
