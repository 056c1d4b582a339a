/*
 * Keeps the addresses in a member's profile, stored as a list on the member. Requests that name a
 * user get the member through context.editable; those that name an address search all members for
 * its owner first and then pass that owner through the same check. Both writing routes send their
 * input through read, which validates before anything is stored.
 */
import { type AddressEdit, AddressesApi } from '@/rest/api/users/AddressesApi';
import type { AddressData } from '@/rest/model/users/profileEditing';
import type { Context } from '../../bank/Context';
import type { MemberAddress } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { found } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import { ADDRESS_RULES, checkAddress, checkEmail, checkNumber, editRights, PHONE_RULES } from './rules';

export const addresses: Feature = (bank, routes) => {
  routes.on(AddressesApi.getAddressDataForNew, ({ user }, context) => {
    context.editable(user);
    return dataView({ city: 'Riverside', country: 'NL' }, context);
  });
  routes.on(AddressesApi.getAddressDataForEdit, ({ id }, context) => ({
    ...dataView(getAddress(id, context).address, context),
    ...editRights(bank),
  }));
  routes.on(AddressesApi.createAddress, ({ user, addressNew = {} }, context) => {
    const id = bank.nextId();
    context.editable(user).addresses.push({ id, ...read(addressNew) });
    return id;
  });
  routes.on(AddressesApi.updateAddress, ({ id, addressEdit = {} }, context) => {
    // The object is changed in place and keeps its id, which read does not return. Optional values
    // that were left out come back as undefined, so they erase the old ones instead of leaving
    // them.
    Object.assign(getAddress(id, context).address, read(addressEdit));
  });
  routes.on(AddressesApi.deleteAddress, ({ id }, context) => {
    const { owner, address } = getAddress(id, context);
    owner.addresses = owner.addresses.filter((other) => other !== address);
  });
};

function getAddress(key: string, context: Context) {
  const isWanted = ({ id }: MemberAddress) => id === key;
  const owner = found(
    context.bank.members.all.find((member) => member.addresses.some(isWanted)),
    'Address',
  );
  // Finding the owner gives no right yet. The address is taken from what context.editable returns,
  // so an asker who may not edit the owner is stopped here.
  return { owner, address: found(context.editable(owner.id).addresses.find(isWanted), 'Address') };
}

function dataView(address: Omit<MemberAddress, 'id'>, { bank, confirmationInput }: Context): AddressData {
  // For versions older than 4.15 both contact properties are absent from the answer, not merely
  // false.
  const contactInfoEnabled = !bank.isOlderThan('4.15');
  return {
    ...ADDRESS_RULES,
    address,
    managePrivacy: true,
    ...(contactInfoEnabled && {
      contactInfoEnabled,
      phoneConfiguration: { ...PHONE_RULES, extensionEnabled: false },
    }),
    confirmationPasswordInput: confirmationInput(),
  };
}

function read(sent: AddressEdit): Omit<MemberAddress, 'id'> {
  const validation = new Validation();
  const address = checkAddress(validation, sent);
  const { email, mobilePhone, landLinePhone } = sent.contactInfo ?? {};
  const contactInfo = {
    email: checkEmail(validation, email, 'contactInfo.email') || undefined,
    mobilePhone: checkNumber(validation, 'contactInfo.mobilePhone', mobilePhone) || undefined,
    landLinePhone: checkNumber(validation, 'contactInfo.landLinePhone', landLinePhone) || undefined,
  };
  validation.done();
  // Three blank entries give no contactInfo at all, while a single one, such as a mobile number,
  // keeps the object with the other two undefined.
  return { ...address, contactInfo: Object.values(contactInfo).some(Boolean) ? contactInfo : undefined };
}
