import { HomePageAction } from '@/client/app/home/HomePageAction';
import { CircleStatus } from '@/client/model/CircleStatus';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { createOutcome, replaceWithOutcome } from '@/client/ui/frames/createOutcome';
import { getLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';
import { withoutWayBack } from '@/client/ui/withoutWayBack';
import type { VoucherMenuEntry } from '@/client/utils/compatibility/vouchers';
import { isRefusal } from '@/client/utils/errorQueries';
import { shell } from '@/client/utils/shell';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { getVoucherActions } from './getVoucherActions';
import { clearPreviews, whileSending } from './previews';

export interface Success {
  readonly text: string;
  readonly isPending?: boolean;
  /** Comes between the answer and the next page. */
  readonly before?: () => Promise<unknown>;
  readonly openNext: () => void;
}

export interface MoneyMove<Result> {
  readonly credential: CredentialStep;
  /** Sends through the page's `write`, without a late notice. */
  readonly send: () => Promise<Result>;
  readonly describe: (result: Result) => Success;
  /** The entries of the vouchers menu in which the user can see whether it happened. */
  readonly checkIn: readonly VoucherMenuEntry['action'][];
}

const STARTS: readonly MobilePageAnchor[] = ['REDEEM_VOUCHER', 'TOPUP_VOUCHER', 'VOUCHERS'];

/**
 * Buys, redeems or tops up. Unless the server refuses, the page loses its button and the history its forms and
 * previews: nothing can send it again, also when the answer is lost or the next page fails to load.
 */
export async function moveMoneyOnce<Result>(page: Page, move: MoneyMove<Result>): Promise<void> {
  if (!page.canWrite()) return;
  const { notices } = shell();
  const result = await whileSending(page, withoutWayBack(move.send())).catch((error: unknown) => {
    if (!isRefusal(error)) {
      close(page, move.credential, CircleStatus.WAITING, page.getTitle(), createCheckButton(move.checkIn));
    }
    throw error;
  });
  const { text, isPending, before, openNext } = move.describe(result);
  const details = new ActionButton({ key: 'UI.view', onTap: openNext });
  close(page, move.credential, isPending ? CircleStatus.WAITING : CircleStatus.ACCEPTED, text, details);
  if (!getLayout().isTurnOf(page)) {
    notices.showInfo(text);
    return;
  }
  if (before) await page.wait(before());
  notices.deferToNextPage().showInfo(text);
  openNext();
}

function close(
  page: Page,
  credential: CredentialStep,
  status: CircleStatus,
  title: string,
  next: ActionButton | null,
): void {
  const { navigation } = shell();
  const leave = () => navigation.back({ anchors: STARTS });
  clearPreviews();
  navigation.releaseKeptPages();
  const leaveButton = new ActionButton({ key: 'UI.close', isSecondary: true, onTap: leave });
  replaceWithOutcome(page, credential, createOutcome(status, { title }, next, leaveButton));
  if (getLayout().isTurnOf(page)) navigation.setBackAction(leave);
}

function createCheckButton(actions: readonly VoucherMenuEntry['action'][]): ActionButton | null {
  const entry = getVoucherActions().find(({ action }) => actions.includes(action));
  if (!entry) return null;
  const { anchor, parameters } = entry.opens;
  return new ActionButton({
    text: HomePageAction.getLabel(entry.action),
    onTap: () => shell().navigation.replace(anchor, parameters),
  });
}
