import { CircleStatus } from '@/client/model/CircleStatus';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import type { Subject } from '@/client/utils/Subject';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Optional, Part } from '@/client/widgets/core/parts';
import { CircleBox } from '@/client/widgets/display/CircleBox';
import { DetailsHead, type Party } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import type { Html } from '@/utils/Html';
import { getLayout } from '../MainLayout';
import { getLateNotices } from '../notices/getLateNotices';
import type { Page } from '../Page';

/**
 * What a page shows in place of its content after sending a request: the outcome as far as it is known, and no button
 * that sends the request again.
 */
export interface Outcome {
  readonly status: CircleStatus;
  readonly title: string | Html;
  readonly amount?: string;
  readonly party?: Optional<Party>;
  readonly payer?: Part;
  /** Names the payment in a warning on another page. */
  readonly subject?: Subject;
  /** Opens the page on which the user can check the outcome. */
  readonly next?: Optional<ActionButton>;
  /** What the Close button and the back button do. */
  readonly leave: () => void;
}

export function createOutcome({ status, title, amount, party, payer, next, leave }: Outcome): HTMLElement {
  const mark = new CircleBox();
  mark.setStatus(status);
  const close = new ActionButton({ key: 'UI.close', isSecondary: Boolean(next), onTap: leave });
  const head = new DetailsHead({ mark, title, amount, party, payer });
  // The outcome appears without a page switch, so screen readers have to announce it.
  head.element.setAttribute('role', 'alert');
  const outcome = column(head, new ActionPanel(next, close));
  outcome.classList.add('writeOutcome');
  return outcome;
}

/** False for a page that the user has left, and for one that is still loading and so has nothing to replace. */
export function isOnScreen(page: Page): boolean {
  return page.widget !== null && getLayout().isTurnOf(page);
}

/** What pages showed before their outcome, by the pages' widgets. */
const covered = new WeakMap<HTMLElement, readonly Element[]>();

/** Also changes a page that the user has left: it is shown again if the next page fails to load. */
export function showOutcome(page: Page, credential: CredentialStep | null, outcome: Outcome): void {
  credential?.close();
  if (page.widget) {
    if (!covered.has(page.widget)) covered.set(page.widget, [...page.widget.children]);
    page.widget.replaceChildren(createOutcome(outcome));
  }
  if (!isOnScreen(page)) return;
  shell().navigation.setBackAction(outcome.leave);
  ScriptBridge.refreshScroll(true);
}

/** Shows again, with all that the user had entered, what an unknown outcome has replaced. */
export function hideOutcome(page: Page): void {
  const content = page.widget && covered.get(page.widget);
  if (!page.widget || !content) return;
  covered.delete(page.widget);
  page.widget.replaceChildren(...content);
  if (isOnScreen(page)) shell().navigation.setBackAction(page.getBackAction());
}

/** The outcome of a request that moves money, while it is unknown whether the server has carried it out. */
export function getUnknownOutcome(outcome: Omit<Outcome, 'status' | 'title'>): Outcome {
  const title = message('PAYMENTS.unknownOutcome');
  const leave = () => {
    // The user may return to a form that looks as if nothing had been sent: show a warning there.
    const { notices } = shell();
    notices.about(outcome.subject, () => notices.deferToNextPage().showWarning(title));
    outcome.leave();
  };
  return { ...outcome, status: CircleStatus.WAITING, title, leave };
}

export function showUnknownOutcome(
  page: Page,
  credential: CredentialStep | null,
  outcome: Omit<Outcome, 'status' | 'title'>,
): void {
  shell().navigation.markKeptPagesForUpdate();
  const unknown = getUnknownOutcome(outcome);
  showOutcome(page, credential, unknown);
  if (!isOnScreen(page)) getLateNotices(outcome.subject).showWarning(unknown.title);
}
