import type { Entity } from '@/rest/model/common/Entity';
import type { Member } from '../../bank/Members';

export const SECURITY_QUESTIONS: readonly Required<Pick<Entity, 'internalName' | 'name'>>[] = [
  { internalName: 'pet', name: 'What was the name of your first pet?' },
  { internalName: 'street', name: 'In which street did you grow up?' },
];

export class Registrations {
  /** Who has yet to follow the link in his mail, by its key. */
  readonly unvalidated = new Map<string, Member>();
  /** What a provider knows is enough: whoever has a mail address there needs no form. */
  trustsProviders = false;
}
