/*
 * Shows and checks the address for a checkout. The caller picks the mode with showFor(); both
 * modes then go through offer(), which sets the configuration, fields and options before it fills
 * in the chosen address. A later choice by the buyer only refills the same fields. The current
 * configuration is shared by filling and validation, so it must match the fields on screen. The
 * caller runs validate() and reads the typed values with getAddress().
 */
import { refuseMissing } from '@/client/ui/errors/refuseMissing';
import {
  applyAddressValues,
  getAddressFieldDefinitions,
  toAddressFieldValues,
} from '@/client/utils/customFields/addressFields';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { AddressFieldEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import { AddressFieldEnum } from '@/rest/model/enums';
import { valuesOf } from '@/rest/model/enums/serverEnum';
import type { AdDeliveryMethod } from '@/rest/model/marketplace/Advertisement';
import type { ShoppingCartDataForCheckout } from '@/rest/model/marketplace/ShoppingCart';
import type { Address, AddressConfiguration } from '@/rest/model/users/Address';
import { isBlank } from '@/utils/MobileUtils';
import { createChoice } from '../fields';

/**
 * The id of the option for a typed address, to tell it from the stored addresses in the list.
 */
const CUSTOM_ADDRESS = 'customAddress';

/** The delivery address: one of the buyer's addresses, one that the buyer types, or the place for the pickup. */
export class AddressForm extends FormPanel {
  private readonly choice = createChoice<Address>('address', '', []);
  private readonly form: CustomFieldForm;
  private configuration: AddressConfiguration = {};

  constructor(
    private readonly inputs: PageInputs,
    private readonly data: ShoppingCartDataForCheckout,
  ) {
    super();
    this.add(this.choice);
    this.form = inputs.registerForm(new CustomFieldForm(this));
    // Set before any call of setFields(), so that it is in place when the fields are added.
    this.form.setFieldAddedHandler((field) => field.enableTextValue());
    this.choice.addChangeHandler(() => this.fill());
  }

  /** Shows the address for this delivery method. What the user typed for another method is dropped. */
  showFor(method: AdDeliveryMethod | null): void {
    // Without a method, the form shows the delivery address.
    if (method?.deliveryType === 'pickup') this.showPickup(method.address ?? {});
    else this.showDelivery();
  }

  /** The address as typed, without the id and the name of the stored address from which the fields were filled. */
  getAddress(): Address {
    const address: Address = {};
    applyAddressValues(address, this.form.getCustomValues());
    return address;
  }

  /** Marks the required fields that are empty, and names them in a notice. */
  validate(): boolean {
    const { notices } = shell();
    // Marks and notices of an earlier attempt go first, so fields filled since then don't stay
    // marked.
    this.inputs.clearValidationMarks();
    notices.hideNotice();
    const address = this.getAddress();
    const { enabledFields = [], requiredFields = [] } = this.configuration;
    const known = valuesOf(AddressFieldEnum);
    // A field is reported only if it is enabled, required, blank and known to this client. One
    // that is required but not enabled is ignored, as the buyer has no field to fill in.
    const missing = enabledFields.filter(
      (field) => known.includes(field) && requiredFields.includes(field) && isBlank(address[field]),
    );
    if (missing.length === 0) return true;
    const labels = missing.map((field) => [field, AddressFieldEnumTranslationHandler.translate(field)]);
    refuseMissing(this.inputs, Object.fromEntries(labels));
    ScriptBridge.refreshScroll(true);
    return false;
  }

  /** The address for the pickup is read-only, and none of its fields are required. */
  private showPickup(place: Address): void {
    // Only the filled parts of the place are shown. Since no required fields are passed on,
    // validate() finds nothing missing for a pickup.
    const enabledFields = valuesOf(AddressFieldEnum).filter((field) => !isBlank(place[field]));
    this.offer(message('MARKETPLACE.pickupAddress'), [], place, { enabledFields });
    // Runs after offer(), which creates the fields for this configuration.
    for (const field of this.form.getFields()) this.form.showAsReadOnly(field);
    this.choice.setReadOnly(true);
  }

  private showDelivery(): void {
    const { addresses = [], addressConfiguration = {} } = this.data;
    // The id and name come after the spread, so they win over those of the configured address,
    // whose other values prefill the fields.
    const custom = {
      ...addressConfiguration.address,
      id: CUSTOM_ADDRESS,
      name: message('MARKETPLACE.customAddress'),
    };
    this.offer(message('MARKETPLACE.selectAddress'), addresses, custom, addressConfiguration);
    // Undoes the lock left by showPickup() when the buyer changes the method.
    this.choice.setReadOnly(false);
  }

  private offer(
    label: string,
    others: readonly Address[],
    chosen: Address,
    configuration: AddressConfiguration,
  ): void {
    // Must come before fill(), which converts the address with this configuration.
    this.configuration = configuration;
    this.form.setFields(getAddressFieldDefinitions(configuration));
    this.choice.setLabel(label);
    // The chosen address comes last in the list but is selected at first. For a pickup it is the
    // only option.
    this.choice.setOptions([...others, chosen]);
    this.choice.setValue(chosen);
    this.fill();
  }

  private fill(): void {
    // Cleared first, so that values of the former address don't remain in fields that the new one
    // leaves empty.
    this.form.clear();
    this.form.clearValidationErrors();
    this.form.setCustomValues(toAddressFieldValues(this.choice.getValue(), this.configuration));
  }
}
