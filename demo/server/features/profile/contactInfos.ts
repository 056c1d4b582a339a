/*
 * Manages the extra contact entries that members publish beside their profile. The entries of all
 * members share one list in PublicContacts, and each points to its owner, so access by id goes
 * through getEntry, which checks the right to edit that owner. Creating and updating both rely on
 * read to turn the sent form into a complete entry without an id.
 */
import { type ContactInfoEdit, ContactInfosApi } from '@/rest/api/users/ContactInfosApi';
import type { ContactInfoData } from '@/rest/model/users/profileEditing';
import type { Context } from '../../bank/Context';
import { checkValues } from '../../bank/customFields';
import type { Member } from '../../bank/Members';
import { getByKey } from '../../bank/search';
import type { Feature } from '../../Feature';
import { Validation } from '../../http/Validation';
import { adoptImages } from '../media/albums';
import { type PublicContactEntry, PublicContacts } from '../users/PublicContacts';
import { checkEmail, checkNumber, editRights, PHONE_RULES } from './rules';

export const contactInfos: Feature = (bank, routes) => {
  const state = bank.use(PublicContacts);
  const getEntry = (key: string, context: Context) => {
    const entry = getByKey(state.all, key, 'ContactInfo');
    // Called for its check alone: the result is dropped, and an asker without the right to edit
    // the owner gets no entry.
    context.editable(entry.owner.id);
    return entry;
  };

  routes.on(ContactInfosApi.getContactInfoDataForNew, ({ user }, context) =>
    dataView(context.editable(user), context),
  );
  routes.on(ContactInfosApi.getContactInfoDataForEdit, ({ id }, context) => {
    // The owner is a whole member and is left out of the answer; address and image go into the
    // form as ids, the way read expects them back.
    const { owner, addressId, image, ...texts } = getEntry(id, context);
    return {
      ...dataView(owner, context),
      ...editRights(bank),
      contactInfo: { ...texts, address: addressId, image: image?.id },
      image: image?.view,
    };
  });
  routes.on(ContactInfosApi.createContactInfo, ({ user, contactInfoNew = {} }, context) => {
    const id = bank.nextId();
    state.all.push({ id, ...read(context.editable(user), contactInfoNew, context) });
    return id;
  });
  routes.on(ContactInfosApi.updateContactInfo, ({ id, contactInfoEdit = {} }, context) => {
    const entry = getEntry(id, context);
    // The entry's present owner is passed in, so an edit cannot move it to another member. Blank
    // fields arrive as undefined and overwrite what was there.
    Object.assign(entry, read(entry.owner, contactInfoEdit, context));
  });
  routes.on(ContactInfosApi.deleteContactInfo, ({ id }, context) => {
    const entry = getEntry(id, context);
    // This replaces the list instead of changing it, so other code has to read state.all afresh
    // and not hold on to the array.
    state.all = state.all.filter((other) => other !== entry);
  });
};

function dataView(owner: Member, { bank, confirmationInput }: Context): ContactInfoData {
  return {
    contactInfo: {},
    phoneConfiguration: PHONE_RULES,
    addresses: owner.addresses.map(({ id, name }) => ({ id, name })),
    customFields: bank.use(PublicContacts).fields,
    confirmationPasswordInput: confirmationInput(),
  };
}

function read(owner: Member, sent: ContactInfoEdit, context: Context): Omit<PublicContactEntry, 'id'> {
  const { bank } = context;
  const validation = new Validation();
  const addressId = sent.address ?? undefined;
  // An entry may go without an address, but one that is named must belong to this owner; the id of
  // another member's address is refused.
  validation.check(
    !addressId || owner.addresses.some(({ id }) => id === addressId),
    'address',
    'Address is invalid.',
  );
  const entry = {
    owner,
    addressId,
    name: validation.required('name', 'Name', sent.name),
    hidden: sent.hidden === true,
    email: checkEmail(validation, sent.email) || undefined,
    mobilePhone: checkNumber(validation, 'mobilePhone', sent.mobilePhone) || undefined,
    landLinePhone: checkNumber(validation, 'landLinePhone', sent.landLinePhone) || undefined,
    landLineExtension: sent.landLineExtension || undefined,
    customValues: checkValues(bank, bank.use(PublicContacts).fields, sent.customValues, validation),
  };
  validation.done();
  // Images are adopted only after validation.done(), so that a rejected form leaves them alone.
  // The entry has room for one image, hence a list of at most one.
  return { ...entry, image: adoptImages(context, sent.image ? [sent.image] : [], owner)[0] };
}
