import type { CircleStatus } from '@/client/model/CircleStatus';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Optional } from '@/client/widgets/core/parts';
import { CircleBox } from '@/client/widgets/display/CircleBox';
import { DetailsHead, type DetailsHeadOptions } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import { getLayout } from '../MainLayout';
import type { Page } from '../Page';

/** "Please check this payment": what is said when the answer is lost, and nobody knows whether the money has moved. */
export const CHECK_PAYMENT = 'PAYMENTS.shareSubject';

/**
 * Takes the place of a page's content once its request is out. The user sees it when the next page fails to load or the
 * answer is lost: it says what is known, and has no button that sends.
 */
export function createOutcome(
  status: CircleStatus,
  head: DetailsHeadOptions,
  ...buttons: readonly Optional<ActionButton>[]
): HTMLElement {
  const mark = new CircleBox();
  mark.setStatus(status);
  const outcome = column(new DetailsHead({ mark, ...head }), new ActionPanel(...buttons));
  outcome.classList.add('writeOutcome');
  return outcome;
}

/** Also on a page that was left, which may come back from the history. */
export function replaceWithOutcome(page: Page, credential: CredentialStep, outcome: HTMLElement): void {
  credential.close();
  page.widget?.replaceChildren(outcome);
  if (getLayout().isTurnOf(page)) ScriptBridge.refreshScroll(true);
}
