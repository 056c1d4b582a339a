import { openSite } from '@/client/ui/openSite';
import { shell } from '@/client/utils/shell';
import { beginSiteVisit } from '@/client/utils/store/siteVisits';
import { cleanHtml } from '@/client/utils/text/cleaner';
import { NotificationLevelEnum, OperationResultTypeEnum } from '@/rest/model/enums';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import { isBlank } from '@/utils/MobileUtils';

/**
 * Goes back in the history if the result asks for it. Before that, calls `done`: with true if a page will be opened, or
 * opened anew, and with false if the user stays on the page as it is.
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
 * Shows the notification or opens the web address that a custom operation returned. Ignores all other results.
 * @param defer whether to show the notification only on the next page
 */
export function showRunResult(result: RunOperationResult, defer = false): void {
  const { resultType, url } = result;
  if (resultType === OperationResultTypeEnum.NOTIFICATION) {
    showNotification(result, defer);
  } else if (
    resultType === OperationResultTypeEnum.URL ||
    resultType === OperationResultTypeEnum.EXTERNAL_REDIRECT
  ) {
    if (resultType === OperationResultTypeEnum.EXTERNAL_REDIRECT) beginSiteVisit();
    openSite(url ?? '');
  }
}

function showNotification(
  { notification = '', notificationLevel }: RunOperationResult,
  defer: boolean,
): void {
  if (isBlank(notification)) return;
  const { navigation, notices } = shell();
  if (defer || navigation.switching) notices.deferToNextPage();
  // The notification may include markup that a member wrote, so it has to be cleaned.
  const text = cleanHtml(notification);
  if (notificationLevel === NotificationLevelEnum.ERROR) notices.showError(text);
  else notices.showInfo(text);
}
