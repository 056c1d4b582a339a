import { CircleStatus } from '@/client/model/CircleStatus';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { moveMoney } from '@/client/ui/frames/moveMoney';
import { showOutcome, showUnknownOutcome } from '@/client/ui/frames/showOutcome';
import { HomePageAction } from '@/client/ui/HomePageAction';
import type { Page } from '@/client/ui/Page';
import type { VoucherMenuEntry } from '@/client/utils/compatibility/vouchers';
import type { OutcomeRules } from '@/client/utils/decideOutcome';
import { shell } from '@/client/utils/shell';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Optional } from '@/client/widgets/core/parts';
import type { Call } from '@/rest/ask';
import { clearPreviews } from './previews';

export interface Success {
  readonly text: string;
  readonly isPending?: boolean;
  /** Runs after the response and before the next page opens. */
  readonly before?: () => Promise<unknown>;
  readonly openNext: () => void;
}

export interface VoucherMove<Result> extends OutcomeRules<Result> {
  readonly credential: CredentialStep;
  /** The voucher's code or, if it has none yet, what is bought. */
  readonly voucher: string | null;
  readonly amount: string;
  readonly describe: (result: Result) => Success;
  /** The list in which the user can check whether the money was moved. */
  readonly checkIn: Optional<Pick<VoucherMenuEntry, 'action' | 'opens'>>;
}

const STARTS: readonly MobilePageAnchor[] = ['REDEEM_VOUCHER', 'TOPUP_VOUCHER', 'VOUCHERS'];

const FORMS: readonly MobilePageAnchor[] = [
  'BUY_VOUCHER',
  'SEND_VOUCHER',
  'CONFIRM_REDEEM_VOUCHER',
  'CONFIRM_TOPUP_VOUCHER',
];

/**
 * Buys, redeems or tops up a voucher. Unless the server refuses the request, the outcome replaces the page's content,
 * and the forms of earlier pages are emptied. So the user can't send the request twice, even if the response is lost or
 * the next page fails to load.
 */
export async function moveVoucherMoney<Request, Result>(
  page: Page,
  call: Call<Request, Result>,
  parameters: NoInfer<Request>,
  { credential, voucher, amount, describe, checkIn, hasResult }: VoucherMove<Result>,
): Promise<void> {
  const { navigation, notices } = shell();
  const leave = () => navigation.back({ anchors: STARTS });
  const dropForms = () => {
    clearPreviews();
    navigation.releaseKeptPages(page);
  };
  const onUnknown = () => {
    dropForms();
    navigation.forgetForms(page, FORMS);
    const name = [amount, voucher].filter(Boolean).join(', ');
    const next = checkIn && {
      text: HomePageAction.getLabel(checkIn.action),
      onTap: () => navigation.replace(checkIn.opens.anchor, checkIn.opens.parameters),
    };
    showUnknownOutcome(page, credential, { amount, name, next, leave });
  };
  const result = await moveMoney(page, call, parameters, { hasResult, onUnknown });
  dropForms();
  const { text, isPending, before, openNext } = describe(result);
  const status = isPending ? CircleStatus.WAITING : CircleStatus.ACCEPTED;
  const next = { key: 'UI.view', onTap: openNext } as const;
  showOutcome(page, credential, { status, title: text, amount, next, leave });
  if (before) await page.wait(before());
  notices.deferToNextPage().showInfo(text);
  openNext();
}
