import type { CircleStatus } from '@/client/model/CircleStatus';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Optional } from '@/client/widgets/core/parts';
import { CircleBox } from '@/client/widgets/display/CircleBox';
import { DetailsHead, type DetailsHeadOptions } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';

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
