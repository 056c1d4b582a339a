/*
 * Builds the form for one phone and reads the edited phone back from it. The constructor creates
 * the switches from the phone's data and then adds the kind, the name and the number, followed by
 * the privacy and verification switches if they apply. The number has its own nested form, which
 * works on this same panel. `getPhone` combines the changes from that form with those of the name
 * and the switches.
 */
import { applyPhoneValues, getPhoneFieldDefinitions } from '@/client/utils/customFields/phoneFields';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { createSwitch } from '@/client/widgets/fields/choice/createSwitch';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PhoneEdit } from '@/rest/api/users/PhonesApi';
import { PhoneKind } from '@/rest/model/enums';
import type { PhoneData } from '@/rest/model/users/profileEditing';
import { PhoneKindTranslationHandler } from './PhoneKindTranslationHandler';

export interface PhoneFormOptions {
  readonly name: TextField;
  readonly isNew: boolean;
  /** True if the user can change whether the phone is private, but not its number. */
  readonly isNumberReadOnly: boolean;
  /**
   * Registered both as the change handler and as the instant change handler of the number fields,
   * so it has to cope with repeated calls for one edit.
   */
  readonly onNumberChange: () => void;
}

export class PhoneForm extends FormPanel {
  /**
   * Field initializers run right after `super()`, so the panel is already set up when the nested
   * form receives it.
   */
  readonly numberForm = new CustomFieldForm(this);
  private readonly kind: PhoneKind;
  private readonly hidden: BooleanField;
  private readonly verified: BooleanField;
  private readonly enabledForSms: BooleanField;

  constructor(
    private readonly data: PhoneData,
    private readonly options: PhoneFormOptions,
  ) {
    super();
    this.addFormStyle('mediumSpace');
    // A phone without a type counts as a landline phone, and therefore never gets the verification
    // switches.
    const { phone, type = PhoneKind.LAND_LINE } = data;
    this.kind = type;
    this.hidden = createSwitch('PHONES.hidePhone', phone?.hidden, !data.managePrivacy);
    this.verified = createSwitch('PHONES.verified', phone?.verified);
    this.enabledForSms = createSwitch('PHONES.enabledForSms', phone?.enabledForSms);
    // Only an existing phone has stored values to keep.
    if (!options.isNew) keepStored(this.hidden, this.verified, this.enabledForSms);
    this.addKind();
    this.add(options.name);
    this.addNumber();
    const isOperator = Boolean(Configuration.getAuth()?.user?.user);
    if (!isOperator) this.add(this.hidden);
    // All three conditions must hold. Otherwise both switches exist as objects, but aren't part of
    // the form.
    if (type === PhoneKind.MOBILE && data.smsEnabled && data.manuallyVerify) this.addVerification();
  }

  getPhone(): PhoneEdit {
    const { hidden, verified, options } = this;
    // Ignore the switch for SMS while it's hidden: the user may have changed it before.
    const enabledForSms = this.enabledForSms.isVisible() ? this.enabledForSms : null;
    // The values are applied to a copy, so that the properties of `data.phone` stay as they were
    // loaded. In the result, the values read from the name and the switches come last and win over
    // copied ones.
    const phone = { ...this.data.phone };
    applyPhoneValues(this.kind, phone, this.numberForm.getChangedValues());
    return { ...phone, ...readChanged({ name: options.name, hidden, verified, enabledForSms }) };
  }

  private addKind(): void {
    const field = new TextField(message('PHONES.phoneType'));
    field.setText(PhoneKindTranslationHandler.translate(this.kind));
    field.setReadOnly(true);
    this.add(field);
  }

  private addNumber(): void {
    const { numberForm: form, kind, options } = this;
    const { phone, country, example, extensionEnabled: withExtension } = this.data;
    const fieldNames = new Map([
      ['number', kind],
      ['extension', `${kind}.extension`],
    ]);
    // Translates property names to field names: "number" becomes the kind itself, "extension"
    // becomes the kind followed by ".extension", and any other name stays as it is.
    form.setPropertyResolver((property) => fieldNames.get(property) ?? property);
    form.setChangeHandler(options.onNumberChange);
    form.setInstantChangeHandler(options.onNumberChange);
    const definitions = getPhoneFieldDefinitions(kind, { phone, country, example, withExtension });
    form.showFields(definitions, [], options.isNew);
    // This has to follow `showFields`, because the loop can lock only fields that the form already
    // has.
    if (options.isNumberReadOnly) for (const field of form.getFields()) form.showAsReadOnly(field);
  }

  private addVerification(): void {
    const { verified, enabledForSms } = this;
    // Sets the initial state, as the handler below deals only with later changes. SMS can be
    // switched on only for a verified phone, so its switch follows the other one.
    enabledForSms.setVisible(verified.getValue());
    verified.addChangeHandler(() => {
      enabledForSms.setVisible(verified.getValue());
      ScriptBridge.refreshScroll(false);
    });
    this.add(verified);
    this.add(enabledForSms);
  }
}
