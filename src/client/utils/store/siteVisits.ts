import { host } from '@/host/HostLibrary';
import type { HttpRequestData } from '@/rest/api/customization/OperationsApi';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { Actor } from './Actor';
import { SITE_VISITS } from './hasSiteVisits';
import { getItem, setItem } from './localItems';

/** The commands of the links by which sites lead users back, and the parameter that names what the user was doing. */
export const SITE_COMMANDS = { externalRedirect: 'id', wizardExternalRedirect: 'key' } as const;

/** What another site has sent to the server by way of this phone, such as the proof of a payment. */
export interface SiteAnswer {
  readonly command: keyof typeof SITE_COMMANDS;
  /** The id of a custom operation's callback, or the key of a wizard's execution. */
  readonly id: string;
  /** Null for a wizard, whose key is as secret as a token. */
  readonly token: string | null;
  readonly data: HttpRequestData;
}

/**
 * Somebody went to another site, perhaps to pay there. The visit is stored, because the phone can end the application
 * meanwhile. It doesn't end with the first answer: a user who has cancelled can still pay on the open page.
 */
interface SiteVisit {
  readonly owner: string;
  /** When the visit began, in ms. */
  readonly since: number;
  /**
   * Names what its answers are for. Null for a custom operation until the server has taken an answer: before that, only
   * the site knows the id of the callback.
   */
  purpose: string | null;
  /** The server has taken an answer, which may have been a stranger's: the visit takes further ones. */
  readonly isAnswered?: boolean;
  /** The names of the answers that the server has taken or refused. Their links are copies from then on. */
  readonly settled: string[];
}

interface Stored {
  readonly visits: readonly SiteVisit[];
  /** What the sites have answered, and the server doesn't have yet. */
  readonly answers: readonly SiteAnswer[];
}

/** In ms. */
const LONGEST_VISIT = 24 * 60 * 60_000;

/** Links come from anybody, and long ones would fill the storage. */
const MOST_ANSWERS = 3;

/** A till isn't its owner, although it has the owner's id. */
function getOwner(): string {
  const { kind, userId } = Actor.current;
  return `${kind} ${userId}`;
}

/** A hash, because whoever can read a wizard's key can go on with the wizard. */
function hash(...parts: unknown[]): string {
  return host.hmacSha256(new Uint8Array(), new TextEncoder().encode(JSON.stringify(parts)));
}

const purposeOf = ({ command, id, token }: Omit<SiteAnswer, 'data'>) => hash(command, id, token);

/** Copies of an answer have the same name: a site can send the user back more than once. */
export const nameOf = (answer: SiteAnswer) => hash(purposeOf(answer), answer.data);

function read(): Stored {
  const { visits = [], answers = [] } = JSONUtils.parse<Partial<Stored>>(getItem(SITE_VISITS), {});
  const now = Date.now();
  const current = visits
    .filter(({ since }) => now - since < LONGEST_VISIT)
    // If the phone's clock was put back, the visit's true age isn't known: its day begins anew.
    .map((visit) => ({ ...visit, since: Math.min(visit.since, now) }));
  const stored = { visits: current, answers: answers.filter((answer) => findVisit(current, answer)) };
  if (visits.some(({ since }, index) => since !== current[index]?.since)) store(stored);
  return stored;
}

function store(stored: Stored): void {
  setItem(SITE_VISITS, stored.visits.length > 0 ? JSON.stringify(stored) : null);
}

/** Whom an answer belongs to, by what is known so far. Nobody awaits a copy. */
function findVisit(visits: readonly SiteVisit[], answer: SiteAnswer): SiteVisit | undefined {
  const name = nameOf(answer);
  if (visits.some(({ settled }) => settled.includes(name))) return undefined;
  const purpose = purposeOf(answer);
  const open = visits.filter((visit) => !visit.purpose && answer.command === 'externalRedirect');
  const unanswered = open.filter(({ isAnswered }) => !isAnswered);
  return visits.find((visit) => visit.purpose === purpose) ?? unanswered.pop() ?? open.pop();
}

/**
 * The user goes to the site now.
 * @param key the key of the wizard's execution, if it isn't for a custom operation. Its link is new after this, even if it
 * is the same as the last time.
 */
export function beginSiteVisit(key?: string): void {
  const { visits, answers } = read();
  const purpose =
    key === undefined ? null : purposeOf({ command: 'wizardExternalRedirect', id: key, token: null });
  const others = visits.filter((visit) => !purpose || visit.purpose !== purpose);
  store({ visits: [...others, { owner: getOwner(), since: Date.now(), purpose, settled: [] }], answers });
}

/**
 * Keeps the answer until the server has taken or refused it, or until a newer one takes its place: who has cancelled may
 * have paid after all.
 * @returns false if nobody on this phone awaits it, or if it is a copy
 */
export function keepSiteAnswer(answer: SiteAnswer): boolean {
  const { visits, answers } = read();
  if (!findVisit(visits, answer)) return false;
  const purpose = purposeOf(answer);
  const others = answers.filter((other) => purposeOf(other) !== purpose);
  store({ visits, answers: [...others, answer].slice(-MOST_ANSWERS) });
  return true;
}

/**
 * Whether the server has taken another answer for the same visit. False for a newer answer with the same token: who has
 * cancelled may have paid after all.
 */
export function isFurtherAnswer(answer: SiteAnswer): boolean {
  const visit = findVisit(read().visits, answer);
  return Boolean(visit?.isAnswered && !visit.purpose);
}

/** @param outcome `open` if the server has taken the answer, but the same one may come again and mean something new */
export function settleSiteAnswer(answer: SiteAnswer, outcome: 'taken' | 'open' | 'refused' = 'taken'): void {
  const { visits, answers } = read();
  const name = nameOf(answer);
  const visit = findVisit(visits, answer);
  if (outcome !== 'open') visit?.settled.push(name);
  const staysOpen = visit && !visit.purpose && outcome === 'taken';
  const rest = staysOpen ? [{ ...visit, isAnswered: true, settled: [] }] : [];
  if (visit && outcome === 'taken') visit.purpose = purposeOf(answer);
  store({ visits: [...visits, ...rest], answers: answers.filter((other) => nameOf(other) !== name) });
}

/** The answers of those sites to which the current user went, without those that the server has. */
export function getSiteAnswers(): readonly SiteAnswer[] {
  const { visits, answers } = read();
  return answers.filter((answer) => findVisit(visits, answer)?.owner === getOwner());
}
