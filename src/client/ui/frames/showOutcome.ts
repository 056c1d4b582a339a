import type { CircleStatus } from '@/client/model/CircleStatus';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { OfferedButton } from '@/client/widgets/buttons/createButtons';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Optional, Part } from '@/client/widgets/core/parts';
import { CircleBox } from '@/client/widgets/display/CircleBox';
import { DetailsHead, type Party } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import type { Html } from '@/utils/Html';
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
  /** Names the payment on another page: see `nameMoney`. */
  readonly name?: string;
  /** Whether the user must be warned on the next page, too, because it looks as if nothing had been sent. */
  readonly isOpen?: boolean;
  /** Opens the page on which the user can check the outcome. */
  readonly next?: OfferedButton;
  /** What the Close button and the back button do. */
  readonly leave: () => void;
}

export function createOutcome({ status, title, amount, party, payer, next, leave }: Outcome): HTMLElement {
  const mark = new CircleBox();
  mark.setStatus(status);
  const close = { key: 'UI.close', isSecondary: Boolean(next), onTap: leave } as const;
  const head = new DetailsHead({ mark, title, amount, party, payer });
  const outcome = column(head, new ActionPanel(next, close));
  outcome.classList.add('writeOutcome');
  return outcome;
}

/** What pages showed before their outcome, by the pages' widgets. */
const covered = new WeakMap<HTMLElement, readonly Element[]>();

export function showOutcome(page: Page, credential: CredentialStep | null, outcome: Outcome): void {
  credential?.close();
  if (!page.widget) {
    // The page is still loading, and has nothing to replace.
    if (outcome.isOpen) shell().notices.deferToNextPage().showWarning(outcome.title);
    return;
  }
  if (!covered.has(page.widget)) covered.set(page.widget, [...page.widget.children]);
  page.widget.replaceChildren(createOutcome(outcome));
  page.entry.outcome = outcome;
  shell().navigation.setBackAction(outcome.leave);
  ScriptBridge.refreshScroll(true);
}

/** Shows again, with all that the user had entered, what an unknown outcome has replaced. */
export function hideOutcome(page: Page): void {
  const content = page.widget && covered.get(page.widget);
  if (!page.widget || !content) return;
  covered.delete(page.widget);
  page.widget.replaceChildren(...content);
  page.entry.outcome = null;
  shell().navigation.setBackAction(page.getBackAction());
}

/** The outcome of a request that moves money, while it is unknown whether the server has carried it out. */
export function getUnknownOutcome(outcome: Omit<Outcome, 'status' | 'title'>): Outcome {
  return {
    ...outcome,
    status: 'waiting',
    title: message('PAYMENTS.unknownOutcome'),
    isOpen: true,
  };
}

export function showUnknownOutcome(
  page: Page,
  credential: CredentialStep | null,
  outcome: Omit<Outcome, 'status' | 'title'>,
): void {
  showOutcome(page, credential, getUnknownOutcome(outcome));
}
