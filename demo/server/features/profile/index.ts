/*
 * Serves the form for a member's basic data, stores its changes and registers the routes for
 * addresses, phones and contact entries. The member always comes from context.editable, which
 * settles whether the asker may change them.
 */
import { UsersApi } from '@/rest/api/users/UsersApi';
import { binaryValuesView, checkValues } from '../../bank/customFields';
import type { Feature } from '../../Feature';
import { Validation } from '../../http/Validation';
import { addresses } from './addresses';
import { contactInfos } from './contactInfos';
import { phones } from './phones';
import { checkPrincipals } from './rules';

/** Members edit their own data, and those of the members whom they manage. */
export const profile: Feature = (bank, routes) => {
  const { fields } = bank.members;
  bank.views.permissions.add(() => ({ myProfile: { editProfile: true } }));

  routes.on(UsersApi.getUserDataForEdit, ({ user }, context) => {
    const { username, name, email, customValues } = context.editable(user);
    const open = ['name', 'email', ...fields.map(({ internalName }) => internalName)];
    return {
      user: { username, name, email, customValues },
      profileFieldActions: {
        username: { edit: context.member.role === 'administrator' },
        ...Object.fromEntries(open.map((key) => [key, { edit: true }])),
      },
      emailRequired: true,
      customFields: fields,
      binaryValues: binaryValuesView(bank, fields, customValues),
      confirmationPasswordInput: context.confirmationInput(),
    };
  });
  routes.on(UsersApi.updateUser, ({ user, userEdit: sent = {} }, context) => {
    const member = context.editable(user);
    const validation = new Validation();
    // Only an administrator can change the login name. For others the sent name is ignored without
    // an error and the current one goes through the checks instead, which accept it because it is
    // the member's own.
    const username = context.member.role === 'administrator' ? sent.username : member.username;
    const edited = {
      name: validation.required('name', 'Name', sent.name),
      ...checkPrincipals(bank, validation, { username, email: sent.email }, member),
      customValues: checkValues(bank, fields, sent.customValues, validation, member.customValues),
    };
    validation.done();
    // All values are gathered in a separate object and copied after validation.done(), so one
    // invalid field keeps the whole edit from the member.
    Object.assign(member, edited);
  });

  addresses(bank, routes);
  phones(bank, routes);
  contactInfos(bank, routes);
};
