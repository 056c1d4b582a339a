import { isStatus } from '@/client/utils/errorQueries';
import { AgreementsApi } from '@/rest/api/users/AgreementsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { Agreement, UserAgreements } from '@/rest/model/access/Agreement';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';

/** The texts of agreements, in the order in which the server lists them; undefined for one that failed to load. */
export type AgreementContents = ReadonlyMap<Agreement, string | null | undefined>;

/** The agreements that the user must accept before they can go on. */
export async function loadPendingAgreements(): Promise<AgreementContents> {
  if (isOlderThan(14, 0)) {
    const pending = await AgreementsApi.listPendingAgreements({});
    // These servers list only what the user must accept, and don't say so.
    return getOwnContents(pending.map((agreement) => ({ required: true, ...agreement })));
  }
  const { agreements = [], accepted = {} } = await AgreementsApi.getUserAgreements({ user: 'self' });
  return fetchContents({ agreements: agreements.filter(({ id = '' }) => !accepted[id]) });
}

interface WantedContents {
  readonly agreements: readonly Agreement[];
  /** If given, the versions that the user accepted are loaded in place of the current ones. */
  readonly accepted?: UserAgreements['accepted'] | null;
}

export async function loadAgreementContents(wanted: WantedContents): Promise<AgreementContents> {
  return isOlderThan(13, 0) ? getOwnContents(wanted.agreements) : fetchContents(wanted);
}

interface WantedText extends Pick<WantedContents, 'accepted'> {
  readonly agreement: Agreement;
}

export async function loadAgreementText({ agreement, accepted }: WantedText): Promise<string | null> {
  const { id: key = '' } = agreement;
  const version = accepted?.[key]?.acceptedVersion;
  const { content = null } = await AgreementsApi.getAgreementContent({ key, version });
  return content;
}

function getOwnContents(agreements: readonly Agreement[]): AgreementContents {
  return new Map(agreements.map((agreement) => [agreement, agreement.content ?? null]));
}

/**
 * Loads the texts one after another. One that fails doesn't keep the user from accepting the agreements. The end of the
 * session is no such failure.
 */
async function fetchContents({ agreements, accepted }: WantedContents): Promise<AgreementContents> {
  const contents = new Map<Agreement, string | null | undefined>();
  for (const agreement of agreements) {
    const text = await loadAgreementText({ agreement, accepted }).catch((error: unknown) => {
      if (isStatus(error, ResponseHttpStatus.UNAUTHORIZED)) throw error;
      return undefined;
    });
    contents.set(agreement, text);
  }
  return contents;
}
