import type { UserNew } from '@/rest/api/UsersApi';
import type { Entity } from '@/rest/model/common/Entity';
import type { Member } from '../../bank/Members';

export const SECURITY_QUESTIONS: readonly Required<Pick<Entity, 'internalName' | 'name'>>[] = [
  { internalName: 'pet', name: 'What was the name of your first pet?' },
  { internalName: 'street', name: 'In which street did you grow up?' },
];

/** Refuses a card that can't be given out, or answers what gives it to the new member. */
export type CardTaker = (token: NonNullable<UserNew['nfcToken']>) => (member: Member) => void;

export class Registrations {
  /** Who has yet to follow the link in his mail, by its key. */
  readonly unvalidated = new Map<string, Member>();
  /** The feature that issues cards adds itself. */
  readonly cardTakers: CardTaker[] = [];
  /** What a provider knows is enough: whoever has a mail address there needs no form. */
  trustsProviders = false;
}
