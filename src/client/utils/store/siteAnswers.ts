import type { HttpRequestData } from '@/rest/api/customization/OperationsApi';
import { Actor } from './Actor';
import { noBackup } from './documents';
import { getItem, setItem } from './localItems';

/**
 * What another site has sent to the server by way of this phone, such as the proof of a payment. It is kept until the
 * server has taken or refused it.
 */
export interface SiteAnswer {
  /** The command of the link by which the site led the user back. */
  readonly command: string;
  /** The id of a custom operation's callback, or the key of a wizard's execution. */
  readonly id: string;
  readonly token: string | null;
  readonly data: HttpRequestData;
}

export interface KeptAnswer extends SiteAnswer {
  /** Who went to the site: the id of a user, or `GUEST`. Null if that isn't known. */
  readonly owner: string | null;
  /** In ms. */
  readonly since: number;
}

const VISITOR = 'siteVisitor';
const GUEST = 'guest';

const getAsker = () => Actor.current.userId ?? GUEST;

const read = (data = noBackup.data) =>
  Array.isArray(data.siteAnswers) ? (data.siteAnswers as readonly KeptAnswer[]) : [];

/** Copies of an answer have the same name: a site can send the user back more than once. */
export const nameOf = ({ id, data }: SiteAnswer) => JSON.stringify([id, data]);

const isSame = (one: SiteAnswer, other: SiteAnswer) => nameOf(one) === nameOf(other);

export function isKept(answer: SiteAnswer): boolean {
  return read().some((other) => isSame(other, answer));
}

/** Remembers who goes to the site: the phone may end the application meanwhile, and somebody else may log in. */
export function beginSiteVisit(): void {
  setItem(VISITOR, getAsker());
}

/** Resolves to whether the answer is stored, and not only in memory. */
export function keepSiteAnswer(answer: SiteAnswer): Promise<boolean> {
  const owner = getItem(VISITOR) ?? Actor.current.userId;
  noBackup.change((data) => {
    const kept = read(data);
    if (kept.some((other) => isSame(other, answer))) return;
    data.siteAnswers = [...kept, { ...answer, owner, since: Date.now() }];
  });
  return noBackup.save();
}

export function dropSiteAnswer(answer: SiteAnswer): void {
  noBackup.change((data) => {
    const others = read(data).filter((other) => !isSame(other, answer));
    if (others.length > 0) data.siteAnswers = others;
    else delete data.siteAnswers;
  });
  void noBackup.save();
}

/** The answers of those sites to which the current user went. */
export function getSiteAnswers(): readonly KeptAnswer[] {
  return read().filter(({ owner }) => owner === null || owner === getAsker());
}
