import type { GivenParameters } from '@/client/model/Parameters';
import type { Contact } from '@/rest/model/users/Contact';

/**
 * The parameters with which the profile page can show a contact even if the user may not view the contact's profile.
 */
export function contactProfileParameters({ id, contact }: Contact): GivenParameters {
  return {
    id: contact?.id,
    username: contact?.display,
    image: contact?.image?.id,
    contactId: id,
  };
}
