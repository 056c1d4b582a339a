import { Configuration } from '@/client/utils/store/Configuration';

const PURPOSES = ['login', 'registration', 'wizard'] as const;
export type ProviderPurpose = (typeof PURPOSES)[number];

/** How long a user may stay at an identity provider before they have to start again, in ms. */
const LONGEST_VISIT = 30 * 60_000;

/** The visit is stored, since the phone may end the application while the user is on the provider's site. */
const itemOf = (purpose: ProviderPurpose) => `identityProviderFor.${purpose}`;

/** @param note what is needed to handle the result: the provider's name, or the wizard's execution */
export function beginProviderVisit(purpose: ProviderPurpose, note: string): void {
  Configuration.setItem(itemOf(purpose), `${Date.now()} ${note}`);
}

/**
 * The note of the visit that hasn't had its result yet; null without one. A result that comes without a visit must be
 * ignored, since anybody can send a link that claims to hold one.
 */
export function getProviderVisit(purpose: ProviderPurpose): string | null {
  const [, begin, note = ''] = /^(\d+) (.*)$/s.exec(Configuration.getItem(itemOf(purpose)) ?? '') ?? [];
  const age = Date.now() - Number(begin);
  return age >= 0 && age < LONGEST_VISIT ? note : null;
}

/** Returns the note and ends the visit, since each visit has only one result. */
export function takeProviderVisit(purpose: ProviderPurpose): string | null {
  const note = getProviderVisit(purpose);
  Configuration.setItem(itemOf(purpose), null);
  return note;
}

export function endProviderVisits(): void {
  for (const purpose of PURPOSES) Configuration.setItem(itemOf(purpose), null);
}
