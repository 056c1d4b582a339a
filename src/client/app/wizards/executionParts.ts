/*
 * Turns an execution into the parts that surround or replace a wizard's step, and into a notice.
 * The functions keep no state and read nothing but the execution they are given. Those that create
 * content return null where there is nothing to show, so the caller can pass their results on
 * without checks of its own.
 */
import type { Notices } from '@/client/utils/shell';
import { cleanHtml } from '@/client/utils/text/cleaner';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import {
  NotificationLevelEnum,
  WizardActionEnum,
  WizardResultTypeEnum,
  WizardStepKind,
} from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { WizardExecutionData } from '@/rest/model/operations/WizardExecutionData';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';

const INFORMATION_STYLES =
  'infoBox infoBoxLabelSpace infoBoxLabelNormalLeft infoBoxLabelBordered infoBoxLabelColored textClip';

/** The information that is shown above a step. */
export function createInformationBox({ action, step }: WizardExecutionData): Content | null {
  // An executed step gets a fixed message in place of its own text, even if that text is blank.
  const isExecuted = action === WizardActionEnum.ALREADY_EXECUTED;
  const text = step?.informationText ?? '';
  if (!isExecuted && isBlank(text)) return null;
  const box = new ContentHTML(isExecuted ? messageHtml('WIZARDS.alreadyExecuted') : Html.trust(text));
  box.addStyleName(...INFORMATION_STYLES.split(' '));
  return box;
}

export function createProgress({ stepNumber, stepCount, step }: WizardExecutionData): Content | null {
  // The types are checked because 0 is a number too and mustn't count as missing.
  if (typeof stepNumber !== 'number' || typeof stepCount !== 'number') return null;
  const label = element('div', 'stepCount', message('WIZARDS.progress', stepNumber, stepCount));
  label.classList.toggle('stepCount-smallSpace', step?.kind !== WizardStepKind.GROUP);
  // Step 2 of 5 gives 100 * 2 / 5, which is a progress of 40%.
  label.style.setProperty('--progress', `${(100 * stepNumber) / stepCount}%`);
  return label;
}

/** A wizard's script may return a number in place of a text. */
const getResult = (execution: WizardExecutionData) => JsonHelper.getString(execution, 'result') ?? '';

/** Null for a registration, because the next page shows its result. */
export function createResult(execution: WizardExecutionData): Content | null {
  const { resultType } = execution;
  if (resultType === WizardResultTypeEnum.REGISTRATION) return null;
  const result = getResult(execution);
  const isRich = resultType === WizardResultTypeEnum.RICH_TEXT;
  // Rich text keeps its markup, while plain text is split into lines. The pattern takes a carriage
  // return with its line feed as one break, so "a\r\nb" gives two lines and not three.
  const panel = new FormPanel(
    new ContentHTML(isRich ? Html.trust(result) : Html.join(result.split(/\r\n?|\n/), '<br>')),
  );
  panel.addStyleName('wizardResult');
  return panel;
}

export function showNotification(
  { notification = '', notificationLevel }: WizardExecutionData,
  notices: Notices,
): void {
  // A blank notification shows nothing, and neither does one whose level is none of the three
  // below.
  if (isBlank(notification)) return;
  // The notification may include markup that a member wrote, so it has to be cleaned.
  const text = cleanHtml(notification);
  if (notificationLevel === NotificationLevelEnum.INFORMATION) notices.showInfo(text);
  else if (notificationLevel === NotificationLevelEnum.WARNING) notices.showWarning(text);
  else if (notificationLevel === NotificationLevelEnum.ERROR) notices.showError(text);
}
