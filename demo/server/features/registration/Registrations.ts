import type { Entity } from '@/rest/model/common/Entity';
import type { Member } from '../../bank/Members';

export const SECURITY_QUESTIONS: readonly Required<Pick<Entity, 'internalName' | 'name'>>[] = [
  { internalName: 'pet', name: 'What was the name of your first pet?' },
  { internalName: 'street', name: 'In which street did you grow up?' },
];

export class Registrations {
  /** The members who haven't followed the link in their mail yet, by the key in that link. */
  readonly unvalidated = new Map<string, Member>();
  /**
   * Whether the data of an identity provider are enough to register, without a form. They must include a mail address.
   */
  trustsProviders = false;
}
