import { host } from '@/host/HostLibrary';
import type { HttpRequestData } from '@/rest/api/customization/OperationsApi';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { Actor } from './Actor';
import { noBackup } from './documents';
import { SITE_VISITS } from './hasSiteVisits';
import { getItem, setItem } from './localItems';

/** What another site has sent to the server by way of this phone, such as the proof of a payment. */
export interface SiteAnswer {
  /** The id of a custom operation's callback, or the key of a wizard's execution. */
  readonly id: string;
  readonly token: string | null;
  readonly data: HttpRequestData;
}

/** The commands of the links by which sites lead users back, and the parameter that names what the user was doing. */
export const SITE_COMMANDS = { externalRedirect: 'id', wizardExternalRedirect: 'key' } as const;
type SiteCommand = keyof typeof SITE_COMMANDS;

export interface KeptAnswer extends SiteAnswer {
  readonly command: SiteCommand;
  /** When the visit began, in ms. */
  readonly since: number;
}

/**
 * Somebody went to another site, perhaps to pay there. The visit is stored, because the phone can end the application
 * meanwhile. It doesn't end with the first answer: a user who has cancelled can still pay on the open page.
 */
interface SiteVisit extends Pick<KeptAnswer, 'command' | 'since'> {
  /** The key of the wizard's execution. Null for a custom operation: only the site knows the id of the callback. */
  readonly id: string | null;
  readonly owner: string;
  /** What the site has answered, and the server doesn't have yet. */
  answers: SiteAnswer[];
  /** The names of the answers that the server has taken or refused. Their links are copies from then on. */
  settled: string[];
}

/** In ms. */
const LONGEST_VISIT = 24 * 60 * 60_000;

/** A till isn't its owner, although it has the owner's id. */
function getOwner(): string {
  const { kind, userId } = Actor.current;
  return `${kind} ${userId}`;
}

/** Copies of an answer have the same name: a site can send the user back more than once. */
export function nameOf({ id, data }: SiteAnswer): string {
  const encoder = new TextEncoder();
  return host.hmacSha256(encoder.encode(id), encoder.encode(JSON.stringify(data)));
}

const listOf = <T>(stored: unknown) => (Array.isArray(stored) ? (stored as T[]) : []);

function read(): SiteVisit[] {
  const stored = [...readFormer(), ...listOf<SiteVisit>(JSONUtils.parse(getItem(SITE_VISITS), null))];
  const now = Date.now();
  const visits = stored
    .filter(({ since }) => now - since < LONGEST_VISIT)
    // If the phone's clock was put back, the visit's true age isn't known: its day begins anew.
    .map((visit) => ({ ...visit, since: Math.min(visit.since, now) }));
  if (stored.some(({ since }, index) => since !== visits[index]?.since)) store(visits);
  return visits;
}

/** Version 2.15.2 kept answers without their visits, in another place. */
function readFormer(): SiteVisit[] {
  return listOf<KeptAnswer & { owner: string | null }>(noBackup.data.siteAnswers).map(
    ({ command, since, owner, ...answer }) => {
      const visitor = owner === null || owner === 'guest' ? 'guest null' : `member ${owner}`;
      return { command, since, id: answer.id, owner: visitor, answers: [answer], settled: [] };
    },
  );
}

function store(visits: readonly SiteVisit[]): void {
  setItem(SITE_VISITS, visits.length > 0 ? JSON.stringify(visits) : null);
  if (!noBackup.data.siteAnswers) return;
  noBackup.change((data) => delete data.siteAnswers);
  void noBackup.save();
}

/**
 * The user goes to the site now. For a wizard, a link that leads back is new after this, even if it is the same as the
 * last time.
 */
export function beginSiteVisit(command: SiteCommand, id: string | null = null): void {
  const owner = getOwner();
  const visits = read();
  const former = visits.find(
    (visit) => visit.command === command && visit.id === id && visit.owner === owner,
  );
  const { answers = [], settled = [] } = former ?? {};
  // Each callback of a custom operation has an id of its own, so its link doesn't get a new meaning.
  const visit = { command, id, owner, since: Date.now(), answers, settled: id === null ? settled : [] };
  store([...visits.filter((other) => other !== former), visit]);
}

/**
 * Keeps the answer until the server has taken or refused it.
 * @returns false if nobody on this phone awaits it, or if it is a copy
 */
export function keepSiteAnswer(command: string, answer: SiteAnswer): boolean {
  const visits = read();
  const isFor = (visit: SiteVisit) => visit.command === command && (visit.id ?? answer.id) === answer.id;
  const visit = visits.filter(isFor).pop();
  const name = nameOf(answer);
  if (!visit || visit.settled.includes(name)) return false;
  if (!visit.answers.some((other) => nameOf(other) === name)) visit.answers.push(answer);
  store(visits);
  return true;
}

/** Whether the server still lacks the answer, also if its owner has logged out meanwhile. */
export function isSiteAnswerKept(answer: SiteAnswer): boolean {
  const name = nameOf(answer);
  return read().some(({ answers }) => answers.some((other) => nameOf(other) === name));
}

/** @param isOver false if the same answer may come again and mean something new */
export function settleSiteAnswer(answer: KeptAnswer, isOver = true): void {
  const visits = read();
  const name = nameOf(answer);
  for (const visit of visits) {
    const others = visit.answers.filter((other) => nameOf(other) !== name);
    if (others.length === visit.answers.length) continue;
    visit.answers = others;
    // After a newer visit, the same answer is awaited once more.
    if (isOver && visit.since === answer.since) visit.settled.push(name);
  }
  store(visits);
}

/** The answers of those sites to which the current user went, without those that the server has. */
export function getSiteAnswers(): readonly KeptAnswer[] {
  return read()
    .filter(({ owner }) => owner === getOwner())
    .flatMap(({ command, since, answers }) => answers.map((answer) => ({ ...answer, command, since })));
}
