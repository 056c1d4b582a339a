import { ContextApiCallback } from '@/rest/ApiCallback';
import { AgreementsApi } from '@/rest/api/AgreementsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { Agreement, UserAgreements } from '@/rest/model/access/Agreement';

/** The texts of agreements, in the order in which the server lists them. */
export type AgreementContents = ReadonlyMap<Agreement, string | null>;

type Receive = (contents: AgreementContents) => void;

/** What the user has to accept before he may go on. */
export function loadPendingAgreements(receive: Receive): void {
  if (isOlderThan(14, 0)) {
    const callback = new ContextApiCallback<readonly Agreement[] | null>(null, (agreements) =>
      receive(getOwnContents(agreements ?? [])),
    );
    AgreementsApi.listPendingAgreements(callback);
    return;
  }
  const callback = new ContextApiCallback<UserAgreements | null>(null, (data) => {
    const { agreements = [], accepted = {} } = data ?? {};
    fetchContents(
      agreements.filter(({ id = '' }) => !accepted[id]),
      null,
      receive,
    );
  });
  AgreementsApi.getUserAgreements({ user: 'self' }, callback);
}

/** @param accepted shows the versions that the user accepted in place of the current ones */
export function loadAgreementContents(
  agreements: readonly Agreement[],
  accepted: UserAgreements['accepted'] | null,
  receive: Receive,
): void {
  if (isOlderThan(13, 0)) receive(getOwnContents(agreements));
  else fetchContents(agreements, accepted, receive);
}

function getOwnContents(agreements: readonly Agreement[]): AgreementContents {
  return new Map(agreements.map((agreement) => [agreement, agreement.content ?? null]));
}

/** One after another; a failure ends it. */
function fetchContents(
  agreements: readonly Agreement[],
  accepted: UserAgreements['accepted'] | null,
  receive: Receive,
): void {
  const contents = new Map<Agreement, string | null>();
  const fetchNext = () => {
    const agreement = agreements[contents.size];
    if (!agreement) {
      receive(contents);
      return;
    }
    const { id: key = '' } = agreement;
    const callback = new ContextApiCallback<{ readonly content?: string } | null>(null, (answer) => {
      contents.set(agreement, answer?.content ?? null);
      fetchNext();
    });
    AgreementsApi.getAgreementContent({ key, version: accepted?.[key]?.acceptedVersion }, callback);
  };
  fetchNext();
}
