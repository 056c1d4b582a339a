import { Parameters } from '@/client/model/Parameters';
import type { Contact } from '@/rest/model/users/Contact';

/** Enough for the profile page to show a contact whose profile may not be read. */
export function contactProfileParameters({ id, contact }: Contact): Parameters {
  return Parameters.of({
    id: contact?.id,
    username: contact?.display,
    image: contact?.image?.id,
    contactId: id,
  });
}
