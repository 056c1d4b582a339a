import { randomUUID } from 'node:crypto';
import { IdentityProvidersApi } from '@/rest/api/access/IdentityProvidersApi';
import type { IdentityProviderResult } from '@/rest/model/access/IdentityProviderResult';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { htmlPage, inline, plainText } from '../../http/Reply';
import { found } from '../../http/refusals';
import { pinCreationTokenOf } from '../devices/devicePins';
import { drawProviderPage, PROVIDER_MARK } from './providerPage';

const PROVIDER = { name: 'TownPass', internalName: 'townPass' };

/** Somebody who has an account with the identity provider. */
export interface Person {
  readonly name: string;
  readonly email?: string;
}

interface Visit {
  readonly command: string;
  readonly conclude: (person: Person, requestId: string) => IdentityProviderResult;
  person?: Person;
}

/** The identity provider that the demonstration pretends, for logins, registrations and wizards. */
export class IdentityProviders {
  readonly people: Person[];
  readonly visits = new Map<string, Visit>();
  private readonly linked = new Map<Person, Member>();

  constructor(private readonly bank: Bank) {
    const { name, email } = bank.members.get('demo');
    this.people = [
      { name, email },
      { name: 'Robin Newcomer', email: 'robin@townpass.example' },
      { name: 'Sam Secret' },
    ];
  }

  /** The value of "identityProviders" in responses. */
  get views(): IdentityProvider[] {
    const image = { url: `${this.bank.address}/town-pass/mark.svg` };
    return [{ ...PROVIDER, backgroundColor: '#FFFFFF', textColor: '#1F2937', borderColor: '#CBD2DA', image }];
  }

  /**
   * Returns the address of the page where the user chooses an account.
   * @param command the command in the link that leads back into the application
   * @param conclude creates the result in that link; when the user cancels, the result is "denied" instead
   */
  prepare(provider: string, command: string, conclude: Visit['conclude']): { url: string } {
    found(provider === PROVIDER.internalName || null, 'IdentityProvider');
    const requestId = randomUUID();
    this.visits.set(requestId, { command, conclude });
    return { url: `${this.bank.address}/town-pass/sign-in/${requestId}` };
  }

  /** Links the account that was chosen for this request to the member, so that it logs them in from now on. */
  link(requestId: string | null | undefined, member: Member): void {
    const person = this.visits.get(requestId ?? '')?.person;
    if (person) this.linked.set(person, member);
  }

  logIn(person: Person, requestId: string): IdentityProviderResult {
    const linked = this.linked.get(person);
    const member = linked ?? this.bank.members.all.find(({ email }) => email === person.email);
    if (!member) return { status: person.email ? 'loginNoMatch' : 'loginNoEmail', requestId, ...person };
    if (member.status !== 'active') return { status: 'error', errorMessage: 'This account is not active.' };
    const session = this.bank.sessions.start(member);
    return {
      status: linked ? 'loginLink' : 'loginEmail',
      sessionToken: session.token,
      pinCreationToken: pinCreationTokenOf(session),
    };
  }
}

export const identityProviders: Feature = (bank, routes) => {
  const state = bank.use(IdentityProviders);
  bank.views.dataForLogin.add(() => (bank.isOlderThan('4.13') ? {} : { identityProviders: state.views }));

  routes.on(
    IdentityProvidersApi.prepareIdentityProviderLogin,
    ({ identityProvider }) =>
      state.prepare(identityProvider, 'identityProviderLogin', (person, requestId) =>
        state.logIn(person, requestId),
      ),
    { access: 'guests', since: '4.13' },
  );

  routes.site('GET /town-pass/mark.svg', () =>
    inline({ contentType: 'image/svg+xml', content: PROVIDER_MARK }),
  );
  routes.site('GET /town-pass/sign-in/{id}', ({ id }) => {
    found(state.visits.get(id), 'Request');
    return htmlPage(drawProviderPage(PROVIDER.name, state.people));
  });
  // Responds with the link that leads back into the application.
  routes.site('POST /town-pass/sign-in/{id}', ({ id }, { request }) => {
    const visit = found(state.visits.get(id), 'Request');
    const person = state.people[Number(request.query.get('choice'))];
    if (person) visit.person = person;
    const result = {
      identityProvider: PROVIDER,
      ...(person ? visit.conclude(person, id) : { status: 'denied' }),
    };
    return plainText(`tesmar://${visit.command}?result=${encodeURIComponent(JSON.stringify(result))}`);
  });
};
