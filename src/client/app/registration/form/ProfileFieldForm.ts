/*
 * Adapts the general form for custom fields to the profile of a new user. The constructor installs
 * a handler that names, adjusts and observes each field as it is added, and a resolver that leads
 * the server's error keys to the right field. Edit rules are applied afterwards, to the fields
 * that exist by then. The address switch sets hasAddress, which the registration form reads when
 * it builds the user.
 */
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Actor } from '@/client/utils/store/Actor';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { CustomValueField } from '@/client/widgets/fields/custom/CustomValueField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { CustomField } from '@/rest/model/common/CustomField';
import { BasicProfileFieldEnum, PhoneKind } from '@/rest/model/enums';
import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import { markAsBlock } from './blocks';

const { ADDRESS, EMAIL, PHONE, USERNAME } = BasicProfileFieldEnum;

/**
 * Error keys whose names differ from the field they belong to. A key for the whole phone list and
 * one for its number both lead to the field for the number.
 */
const FIELDS_BY_PROPERTY = new Map<string, string>([
  ['landLinePhones', PhoneKind.LAND_LINE],
  ['landLinePhones.number', PhoneKind.LAND_LINE],
  ['landLinePhone.extension', Helper.OwnField.LAND_LINE_EXTENSION],
  ['landLinePhones.extension', Helper.OwnField.LAND_LINE_EXTENSION],
  ['mobilePhones', PhoneKind.MOBILE],
  ['mobilePhones.number', PhoneKind.MOBILE],
]);

/** The names, phones, address and custom fields of a new user. */
export class ProfileFieldForm extends CustomFieldForm {
  /** False once the user has switched an optional address off. */
  hasAddress = true;

  /** @param onTyped is called with a field while the user types into it */
  constructor(container: HTMLElement, onTyped: (field: CustomValueField) => void) {
    super(container);
    // Keys outside the map lose a leading "addresses.", so "addresses.city" becomes "city" while
    // "email" stays as it is.
    this.setPropertyResolver((key) => FIELDS_BY_PROPERTY.get(key) ?? key.replace(/^addresses\./, ''));
    this.setFieldAddedHandler((field) => {
      markAsBlock(field, getBlockName(field.definition));
      fitKeyboard(field);
      field.addInstantChangeHandler(() => onTyped(field));
      // The switch is a field of the form like the others, so it is recognized by its definition
      // when it is added.
      if (isAddressSwitch(field.definition)) field.addChangeHandler(() => this.switchAddress(field));
    });
  }

  /** Fields that the user may not edit are read-only, and are shown only if they have a value. */
  applyEditRules({ emailRequired, profileFieldActions }: UserDataForNew): void {
    for (const field of this.getFields()) {
      const { definition } = field;
      if (emailRequired && Helper.isProfileField(EMAIL, definition)) field.setRequired(true);
      // All parts of an address share one permission, and so do all phone fields. A city is
      // therefore looked up under the address, whereas other fields use their own internal name or
      // id.
      const key =
        [ADDRESS, PHONE].find((part) => Helper.isProfileField(part, definition)) ??
        EntityHelper.getInternalNameOrId(definition);
      // A missing entry counts as not editable. The address switch is exempt, because it has no
      // permission of its own.
      if (!profileFieldActions?.[key ?? '']?.edit && !isAddressSwitch(definition)) this.showAsReadOnly(field);
    }
  }

  private switchAddress(control: CustomValueField): void {
    // Anything but an explicit true counts as switched off. The address fields are only hidden and
    // keep their values, so hasAddress has to be checked when the profile is read.
    this.hasAddress = control.getValue().booleanValue === true;
    for (const field of this.getFields()) {
      if (Helper.isProfileField(ADDRESS, field.definition)) field.setVisible(this.hasAddress);
    }
    ScriptBridge.refreshScroll(false);
  }
}

function isAddressSwitch({ id, internalName }: CustomField): boolean {
  // A definition with an id doesn't match, even if its internal name is the same as that of the
  // switch.
  return !id && internalName === Helper.OwnField.ADDRESS_CONTROL;
}

/**
 * Fields with the same name form one visual block: the switch joins the address fields, and the
 * number and extension of one kind of phone stay together.
 */
function getBlockName(definition: CustomField): string {
  if (isAddressSwitch(definition) || Helper.isProfileField(ADDRESS, definition)) return ADDRESS;
  const phoneKind = Helper.isProfileField(PHONE, definition) && Helper.getPhoneKind(definition);
  return phoneKind ? `${PHONE}-${phoneKind}` : (EntityHelper.getInternalNameOrId(definition) ?? '');
}

function fitKeyboard({ definition, innerField }: CustomValueField): void {
  const isUsername = Helper.isProfileField(USERNAME, definition);
  if (!isUsername || !(innerField instanceof TextField)) return;
  innerField.disableAutoCorrection();
  // RegistrationForm looks for this attribute to learn whether the form has its own field for the
  // login name. Without it, the passwords would be paired with another name.
  if (Actor.current.kind === 'guest') innerField.setAutoComplete('username');
}
