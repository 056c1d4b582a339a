/*
 * Builds the sections for phones, addresses and public contacts. Each builder gets the same user,
 * rights and `open` function, and returns null if there is nothing to show and nothing may be
 * added. What remains appears in the order of the builders. Shortcuts and pencils open the editing
 * pages through `open`, which adds the user's id to the parameters.
 */
import { OperationsHelper } from '@/client/app/operations/OperationsHelper';
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { ParameterValues } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock, type Optional, present } from '@/client/widgets/core/parts';
import { EmailField } from '@/client/widgets/fields/text/EmailField';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { PhoneField } from '@/client/widgets/fields/text/PhoneField';
import type { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { ImageGalleryPopup } from '@/client/widgets/gallery/ImageGalleryPopup';
import { createPicture } from '@/client/widgets/images/createPicture';
import { addAddresses } from '@/client/widgets/maps/addAddresses';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { OperationScopeEnum } from '@/rest/model/enums';
import type { Address } from '@/rest/model/users/Address';
import type { ProfileRights, PublicContact, UserProfile } from '@/rest/model/users/UserProfile';
import { isBlank } from '@/utils/MobileUtils';
import { createShortcut, ProfileSection } from './ProfileSection';

type Open = (anchor: MobilePageAnchor, values?: ParameterValues) => void;

/** The user's phones, addresses and public contacts, with shortcuts for editing them. */
export function createContactSections(user: UserProfile, userId: string): ProfileSection[] {
  // Without permissions the rights are empty, so the sections can be read but offer no editing.
  const rights = user.permissions?.profile ?? {};
  // The plus sign of the phones passes flags and no `id`, while the pencil of phone "7" passes `{
  // userId, id: "7" }`. As `values` is spread last, a `userId` in it would win over the profile's.
  const open: Open = (anchor, values) => shell().navigation.open(anchor, { userId, ...values });
  return present(
    [createPhones, createAddresses, createPublicContacts].map((create) => create(user, rights, open)),
  );
}

function createPhones(
  { phones = [] }: UserProfile,
  rights: ProfileRights,
  open: Open,
): ProfileSection | null {
  const { canCreateLandLine = false, canCreateMobile = false } = rights;
  const mayAdd = canCreateLandLine || canCreateMobile;
  // With the right to add a phone the section appears even without any, because its heading
  // carries the shortcut.
  if (!mayAdd && phones.length === 0) return null;
  // The page parameter is spelled `canCreateLandline`, unlike the right `canCreateLandLine`. The
  // two spellings must not be mixed up.
  const onTap = () => open('EDIT_PHONE', { canCreateLandline: canCreateLandLine, canCreateMobile });
  const section = new ProfileSection({
    title: message('USERS.phones'),
    icon: Icon.PHONE,
    shortcut: mayAdd && { icon: Icon.ADD, label: 'PHONES.newPhoneHeading', onTap },
    isStacked: true,
    isEmpty: phones.length === 0,
  });
  // Either right is enough for the pencil. `edit` is passed in any case, so the icon is all that
  // sets an editable row apart from a read-only one here.
  const pencil = rights.managePhones || rights.managePhonesPrivacy ? Icon.PENCIL : null;
  for (const { id, name = '', number } of phones) {
    const edit = () => open('EDIT_PHONE', { id });
    section.box.addWidgetRowWithAction(name, new PhoneField(number), pencil, edit, message('RECORDS.edit'));
  }
  return section;
}

function createAddresses(
  { addresses = [] }: UserProfile,
  rights: ProfileRights,
  open: Open,
): ProfileSection | null {
  if (!rights.canCreateAddress && addresses.length === 0) return null;
  const onTap = () => open('EDIT_ADDRESS');
  const section = new ProfileSection({
    title: message('USERS.addresses'),
    icon: Icon.CONTACT_INFORMATION,
    shortcut: rights.canCreateAddress && { icon: Icon.ADD, label: 'ADDRESSES.newAddressHeading', onTap },
    isEmpty: addresses.length === 0,
  });
  const edit = {
    icon: Icon.PENCIL,
    label: message('ADDRESSES.editAddressHeading'),
    // Receives the address it is called for, so one object serves the whole list.
    action: ({ id }: Address) => open('EDIT_ADDRESS', { id }),
  };
  const mayEdit = rights.manageAddresses || rights.manageAddressesPrivacy;
  addAddresses(section.box, addresses, { edit: mayEdit ? edit : undefined, showOnMap });
  return section;
}

async function showOnMap(address: Address): Promise<void> {
  // Imported when an address is to be shown, so that the profile itself doesn't have to wait for
  // the map popup's code.
  const { AddressMapPopup } = await import('@/client/widgets/maps/AddressMapPopup');
  new AddressMapPopup(address).setVisible(true);
}

function createPublicContacts(user: UserProfile, rights: ProfileRights, open: Open): ProfileSection | null {
  const { contactInfos = [] } = user;
  if (!rights.canCreateContactInfo && contactInfos.length === 0) return null;
  const onTap = () => open('EDIT_CONTACT_INFO');
  const section = new ProfileSection({
    title: message('USERS.additionalContacts'),
    icon: Icon.CONTACT_INFORMATION,
    shortcut: rights.canCreateContactInfo && { icon: Icon.ADD, label: 'USERS.newContactInfoHeading', onTap },
    isEmpty: contactInfos.length === 0,
  });
  for (const contact of contactInfos) {
    const edit = () => open('EDIT_CONTACT_INFO', { id: contact.id });
    // Without the right a falsy value is passed instead of the function, and the contact gets no
    // pencil.
    addPublicContact(section.box, contact, rights.manageContactInfos && edit);
  }
  return section;
}

/**
 * Adds one contact to the box that all public contacts share. The pencil in its head edits the
 * contact as a whole, so its address and rows have no editing of their own.
 */
function addPublicContact(box: DetailsBox, contact: PublicContact, edit: Optional<() => void>): void {
  const { name = '', image, address, landLinePhone, mobilePhone, email } = contact;
  const thumbnail = image && createThumbnail(image, name);
  const head = createBlock(
    'publicContactHead',
    thumbnail,
    element('h3', 'infoBoxSpace-big publicContactName', name),
    edit && createShortcut({ icon: Icon.PENCIL, label: 'USERS.editContactInfoHeading', onTap: edit }),
  );
  // Each contact starts a new section, and its head goes in before the details.
  box.startSection().addToInfoBox(head);
  addAddresses(box, address && [address]);
  // A blank number or email puts `false` in place of a field.
  box
    .addRows(
      [message('PHONES.landlinePhone'), !isBlank(landLinePhone) && new PhoneField(landLinePhone)],
      [message('PHONES.mobilePhone'), !isBlank(mobilePhone) && new PhoneField(mobilePhone)],
      [message('USERS.email'), !isBlank(email) && new EmailField(email)],
    )
    .addCustomValues(contact.customValues);
  // Must stay between the details and the operations. A size of 1 means that the head stands
  // alone, with no address, row or custom value below it, and operations are not meant to count.
  thumbnail?.classList.toggle('circlePicture-spaced', box.getInfoBoxSize() === 1);
  for (const operation of contact.operations ?? []) {
    // An operation that names no scope is run for the contact information, with the contact's id
    // as its context.
    const scope = operation.scope ?? OperationScopeEnum.CONTACT_INFO;
    const run = () => OperationsHelper.launchFromButton(operation, contact.id, scope);
    box.addRow(new LabelField(operation.label), null, {
      icon: Icon.RUN,
      action: run,
      styleName: 'iconAction-small',
    });
  }
}

function createThumbnail(image: StoredFile, name: string): HTMLElement {
  const thumbnail = createPicture({ image }, 'listPicture', 'circlePicture', 'circlePicture-small').element;
  thumbnail.setAttribute('aria-label', message('USERS.image'));
  // The gallery holds just this one image, with the contact's name as its title.
  ComponentEventHelper.addTapHandler(thumbnail, () => new ImageGalleryPopup([image], name).setVisible(true));
  return thumbnail;
}
