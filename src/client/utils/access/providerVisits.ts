import { Configuration } from '@/client/utils/store/Configuration';

const PURPOSES = ['login', 'registration', 'wizard'] as const;
export type ProviderPurpose = (typeof PURPOSES)[number];

/** How long a user may stay at an identity provider before they have to start again, in ms. */
const LONGEST_VISIT = 30 * 60_000;

/** The stored item that remembers a visit to a provider's site, during which the phone may end the application. */
const itemOf = (purpose: ProviderPurpose) => `identityProviderFor.${purpose}`;

/**
 * Remembers that the user is sent to an identity provider.
 * @param note the provider's name, or the key of the wizard execution: needed to handle the provider's result
 */
export function beginProviderVisit(purpose: ProviderPurpose, note: string): void {
  Configuration.setItem(itemOf(purpose), `${Date.now()} ${note}`);
}

/**
 * The note that `beginProviderVisit` stored; null if no result of an identity provider is expected. In that case a
 * result must be ignored, since anybody can send a link that claims to hold one.
 */
export function getProviderVisit(purpose: ProviderPurpose): string | null {
  const [, begin, note = ''] = /^(\d+) (.*)$/s.exec(Configuration.getItem(itemOf(purpose)) ?? '') ?? [];
  const age = Date.now() - Number(begin);
  return age >= 0 && age < LONGEST_VISIT ? note : null;
}

/** Like `getProviderVisit`, but also ends the visit, so that only one result is accepted for it. */
export function takeProviderVisit(purpose: ProviderPurpose): string | null {
  const note = getProviderVisit(purpose);
  Configuration.setItem(itemOf(purpose), null);
  return note;
}

export function endProviderVisits(): void {
  for (const purpose of PURPOSES) Configuration.setItem(itemOf(purpose), null);
}
