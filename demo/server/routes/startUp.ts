/*
 * Gives a device what it needs to start, before and after login, and opens and closes sessions.
 * Larger pieces such as texts, theme and translations carry a content hash, and cached drops those
 * the device already holds. A login comes either from the request's session or from a trusted
 * device's signature; both ways end in one answer made of authOf and a new session token. The
 * remaining routes report countries, counts of news and the push stream. Handlers that need a
 * member call loggedIn, which refuses guests.
 */
import { createHash, createHmac } from 'node:crypto';
import type { Bank, Member } from '../Bank';
import { type DemoRequest, type DemoResponse, json, noContent, Refusal } from '../http';
import type { PushChannel } from '../PushChannel';
import type { Router } from '../Router';
import type { Sessions } from '../sessions';
import { FOOTER, HEADER, MOBILE_HELP, WELCOME_PAGE } from '../texts';

/**
 * One object is passed to startUpRoutes and read again at each request, so a value changed in it
 * shows in the next answer.
 */
export interface DemoSettings {
  tesmarVersion: string;
  locale: string;
  /** Whether guests are shown a welcome page before the login. */
  welcomePage: boolean;
  /** The server's theme; null for the application's own look. */
  theme: {
    /**
     * Must change whenever the theme's contents do. It is taken as given, not computed here, and a
     * device that sends the same hash is not sent the theme again.
     */
    contentHash: string;
    definitions?: string;
    advancedDefinitions?: string;
    customStyle?: string;
  } | null;
  /** Texts that the administration changed, by full key. */
  translations: Record<string, string>;
  compatibility: 'NONE' | 'PARTIAL' | 'FULL';
  /** Whether guests may become members by themselves. */
  registration: boolean;
}

/**
 * A function, not a constant, so that each caller gets an object of its own and may change it.
 */
export const defaultSettings = (): DemoSettings => ({
  tesmarVersion: '4.17.2',
  locale: 'en',
  welcomePage: true,
  theme: null,
  translations: {},
  compatibility: 'FULL',
  registration: false,
});

const USERNAME = { id: '1', internalName: 'username', name: 'Username', kind: 'username' };
const TRUSTED_DEVICE = { id: '2', internalName: 'device', name: 'Trusted device', kind: 'trustedDevice' };

/** What a trusted device signs to log its owner in. */
const LOGIN_CONFIRMATION = { id: '1', qrContent: 'confirm?id=1&type=login' };

/** Leaves out each item whose stamp the device already holds. */
function cached(query: URLSearchParams, items: Record<string, { contentHash: string } | null>): object {
  // For the item "theme" the device sends its stamp as "themeIf". Equal stamps leave the item out,
  // a missing or different one sends it, and an item that is null is left out in either case.
  return Object.fromEntries(
    Object.entries(items).filter(([name, item]) => item && query.get(`${name}If`) !== item.contentHash),
  );
}

function hashOf(value: unknown): string {
  // The first 16 hex digits, 64 bits, are enough to tell versions of a text apart. JSON keeps the
  // order of keys, so the same entries in another order give another hash.
  return createHash('sha256').update(JSON.stringify(value)).digest('hex').slice(0, 16);
}

function content(html: string): { contentHash: string; content: string } {
  return { contentHash: hashOf(html), content: html };
}

function common(settings: DemoSettings, request: DemoRequest) {
  // The device's wish goes before the server's setting.
  const locale = request.header('Preferred-Locale') ?? settings.locale;
  // The locale is hashed too: a device that changes its language gets a new stamp even when the
  // changed texts are the same.
  const translations = {
    locale,
    contentHash: hashOf([locale, settings.translations]),
    translations: settings.translations,
  };
  return {
    tesmarVersion: settings.tesmarVersion,
    locale,
    dateFormat: 'dmySlash',
    timeFormat: 'h24',
    numberFormat: 'periodAsDecimal',
    currentClientTime: new Date().toISOString(),
    maxTransactionAmountIntegers: 8,
    maxImageWidth: 1200,
    maxImageHeight: 1200,
    ...cached(request.query, { translations, theme: settings.theme }),
  };
}

export function authOf(member: Member, bank: Bank): object {
  // Administrators, brokers and operators get an empty account list and can't write to users, but
  // they see the system's messages, which members don't.
  const isMember = member.role === 'member';
  return {
    user: { id: member.id, display: member.name },
    role: member.role,
    principal: member.username,
    principalType: { id: '1', internalName: 'username', name: 'Username' },
    global: false,
    expiredPassword: member.expiredPassword,
    pendingAgreements: bank.agreements.some(({ id, version }) => member.accepted.get(id) !== version),
    permissions: {
      banking: {
        accounts: isMember
          ? bank.accountsOf(member).map((account) => ({
              account: {
                id: account.id,
                type: account.type,
                currency: account.currency,
                number: account.number,
              },
              visible: true,
            }))
          : [],
      },
      notifications: { enable: true },
      messages: { my: { view: true, sendToUser: isMember }, system: { view: !isMember } },
      users: { search: true, viewProfile: true },
    },
  };
}

function findOwner(bank: Bank, device: string | null): Member | undefined {
  // A request without a device id finds nobody.
  return bank.members.find(({ trustedDevices }) => device !== null && trustedDevices.has(device));
}

/** A device that the owner trusts logs him in by its signature. */
function authenticateDevice(bank: Bank, { query }: DemoRequest): Member {
  const device = query.get('deviceId');
  const owner = findOwner(bank, device);
  const key = owner?.trustedDevices.get(device ?? '') ?? '';
  // The device proves that it holds its key by signing the confirmation's fixed text with
  // HMAC-SHA256; the signature is expected as lower-case hex. An unknown device, another
  // confirmation id and a wrong signature all get the same refusal.
  const expected = createHmac('sha256', key).update(LOGIN_CONFIRMATION.qrContent).digest('hex');
  if (
    !owner ||
    query.get('deviceConfirmationId') !== LOGIN_CONFIRMATION.id ||
    query.get('hmac') !== expected
  ) {
    throw new Refusal(403, { code: 'invalidDeviceConfirmation' });
  }
  return owner;
}

export function startUpRoutes(
  router: Router,
  settings: DemoSettings,
  sessions: Sessions,
  push: PushChannel,
): void {
  // Each login opens a session of its own, so one member can be logged in on several devices. The
  // token is added to the same data that GET /auth gives.
  const login = (member: Member, bank: Bank): DemoResponse => {
    const session = sessions.start(member);
    return json({ ...authOf(member, bank), sessionToken: session.token });
  };

  router
    .on('GET', '/mobile/data-for-guest', ({ bank, request }) => {
      // Decides two things below that belong together: a known device is offered the trusted
      // device as a way to log in, and gets the confirmation that it has to sign for it.
      const isTrusted = findOwner(bank, request.query.get('deviceId')) !== undefined;
      return json({
        ...common(settings, request),
        ...cached(request.query, {
          header: content(HEADER),
          footer: content(FOOTER),
          welcomePage: settings.welcomePage ? content(WELCOME_PAGE) : null,
        }),
        welcomePageEnabled: settings.welcomePage,
        allowQuickPayment: false,
        allowedOperations: [],
        dataForDeviceConfirmationApproval: { allowGuest: true },
        groupsForRegistration: settings.registration
          ? [{ id: '1', internalName: 'members', name: 'Members' }]
          : [],
        dataForLogin: {
          principalTypes: [USERNAME, ...(isTrusted ? [TRUSTED_DEVICE] : [])],
          passwordType: { id: '1', internalName: 'login', name: 'Password' },
          deviceConfirmation: isTrusted ? LOGIN_CONFIRMATION : undefined,
        },
      });
    })
    .on('GET', '/mobile/data-for-user', ({ bank, request, session }) => {
      // Throws for guests before any data is put together.
      const { member } = loggedIn(session);
      return json({
        ...common(settings, request),
        ...cached(request.query, { mobileHelp: content(MOBILE_HELP), posHelp: content(MOBILE_HELP) }),
        auth: authOf(member, bank),
        nameOfUser: member.name,
        homePageEnabled: false,
        hideQuickActions: false,
        deviceActivationMode: 'disabled',
        pinPrompt: 0,
        trustedDevicePrompt: 0,
        messagesStatus: { newMessages: member.newMessages },
        notificationsStatus: { newNotifications: member.newNotifications },
        shoppingCartWebShopCount: 0,
      });
    })
    .on('GET', '/auth', ({ bank, session }) =>
      json(session ? authOf(session.member, bank) : { permissions: {} }),
    )
    .on('GET', '/auth/data-for-login', () => json({ principalTypes: [USERNAME] }))
    .on('POST', '/auth/session', ({ bank, request, session }) =>
      login(
        request.query.has('deviceConfirmationId')
          ? authenticateDevice(bank, request)
          : loggedIn(session).member,
        bank,
      ),
    )
    .on('GET', '/push/subscribe', ({ request, session }) => ({
      status: 200,
      headers: { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' },
      body: push.subscribe(session?.member ?? null, (request.query.get('kinds') ?? '').split(',')),
    }))
    .on('POST', '/firebase/fcm-tokens', ({ session }) => {
      // Only checks that somebody is logged in; the token itself is not kept.
      loggedIn(session);
      return noContent;
    })
    .on('PUT', '/firebase/fcm-tokens', () => noContent)
    .on('DELETE', '/firebase/fcm-tokens', () => noContent)
    .on('DELETE', '/auth/session', ({ session }) => {
      // Ends just the session of this request; others of the same member stay open.
      sessions.end(loggedIn(session));
      return noContent;
    })
    .on('GET', '/addresses/countries', () =>
      json([
        { code: 'DE', name: 'Germany' },
        { code: 'NL', name: 'Netherlands' },
        { code: 'UY', name: 'Uruguay' },
      ]),
    )
    .on('GET', '/notifications/status', ({ session }) =>
      json({ newNotifications: loggedIn(session).member.newNotifications }),
    )
    .on('GET', '/messages/status', ({ session }) =>
      json({ newMessages: loggedIn(session).member.newMessages }),
    );
}

export function loggedIn<T>(session: T | null): T {
  // Returns the session itself with null removed from its type, so handlers can use it in the same
  // expression. Being generic, it keeps whatever type of session it was given.
  if (!session) throw new Refusal(401, { code: 'missingAuthorization' });
  return session;
}
