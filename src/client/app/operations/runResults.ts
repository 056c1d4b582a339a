import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { type Notices, shell } from '@/client/utils/shell';
import { beginSiteVisit } from '@/client/utils/store/siteVisits';
import { cleanHtml } from '@/client/utils/text/cleaner';
import { NotificationLevelEnum, OperationResultTypeEnum } from '@/rest/model/enums';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import type { Html } from '@/utils/Html';
import { isBlank, isBlankHtml } from '@/utils/MobileUtils';

/**
 * Goes back in the history if the result asks for it. Before that, calls `done`: with true if a page will be opened or
 * reloaded, or with false if the user stays on the page as it is.
 */
export function navigateAfterRun(result: RunOperationResult, done: (navigates: boolean) => void): void {
  const { navigation } = shell();
  const anchor = 'RUN_CUSTOM_OPERATION';
  const reRun = result.reRun === true;
  if (result.backTo) navigation.backToEntry(anchor, result.backTo.id ?? null, done, reRun);
  else if (result.backToRoot) navigation.backToRoot(anchor, done, reRun);
  else done(false);
}

/**
 * The notice for a user who has left the page while the custom operation ran: the text that the operation returned, or
 * undefined for the standard notice. Null, for no notice, if the operation returned a web address or a table.
 */
export function getLateNotice({
  resultType,
  content = '',
}: RunOperationResult): string | Html | null | undefined {
  const { URL, EXTERNAL_REDIRECT, RESULT_PAGE, PLAIN_TEXT, RICH_TEXT } = OperationResultTypeEnum;
  if (resultType === URL || resultType === EXTERNAL_REDIRECT || resultType === RESULT_PAGE) return null;
  if (resultType === PLAIN_TEXT) return content.trim() || undefined;
  return resultType === RICH_TEXT && !isBlankHtml(content) ? cleanHtml(content) : undefined;
}

/**
 * Shows the notification or opens the web address that a custom operation returned. Ignores all other results.
 * @param defer whether to show the notification only on the next page
 * @param notices those of a page that the user has left say what the notification is about
 */
export function showRunResult(
  result: RunOperationResult,
  defer = false,
  notices: Notices = shell().notices,
): void {
  const { resultType, url } = result;
  if (resultType === OperationResultTypeEnum.NOTIFICATION) {
    showNotification(result, defer, notices);
  } else if (
    resultType === OperationResultTypeEnum.URL ||
    resultType === OperationResultTypeEnum.EXTERNAL_REDIRECT
  ) {
    if (resultType === OperationResultTypeEnum.EXTERNAL_REDIRECT) beginSiteVisit('externalRedirect');
    ScriptBridge.openUrl(url ?? '');
  }
}

function showNotification(
  { notification = '', notificationLevel }: RunOperationResult,
  defer: boolean,
  notices: Notices,
): void {
  if (isBlank(notification)) return;
  if (defer || shell().navigation.switching) notices.deferToNextPage();
  // The notification may include markup that a member wrote, so it has to be cleaned.
  const text = cleanHtml(notification);
  if (notificationLevel === NotificationLevelEnum.ERROR) notices.showError(text);
  else notices.showInfo(text);
}
