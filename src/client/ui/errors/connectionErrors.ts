import { Icon } from '@/client/model/Icon';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { shell } from '@/client/utils/shell';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { host } from '@/host/HostLibrary';
import { getLayout } from '../MainLayout';
import { showError } from './rules';

/** Shows that the server can't be reached. During the start, only the buttons that work offline stay in the top bar. */
export function handleConnectionError(): true {
  showError('GENERAL.error.connection');
  if (isStarting()) {
    const { topPanel } = getLayout();
    topPanel.online = false;
    topPanel.refreshButtons();
  }
  return true;
}

/** Hides the notice of `handleConnectionError` once the server has answered. Other notices stay. */
export function hideConnectionError(): void {
  const { notificationPanel } = getLayout().mainPanel;
  const shown = notificationPanel.getShown()?.text.toString();
  if (shown === messageHtml('GENERAL.error.connection').toString()) notificationPanel.setVisible(false);
}

/** Offers to load the application anew, also what the browser has stored in place of its scripts. */
export function offerNewStart(): true {
  const reload = () => void host.reloadIfReplaced(host.reloadApp);
  const ask = () => shell().notices.confirm(message('GENERAL.error.stuckScript'), reload);
  getLayout().sending.afterwards(ask);
  return true;
}

/** Offers a retry while no page is shown yet: a message alone would be a dead end. */
export function offerRetry(): void {
  const { mainPanel, topPanel } = getLayout();
  // The handling of the error may have opened a page that is still loading.
  if (!isStarting() || getLayout().pageSwitch.getPendingPage()) return;
  const again = new ActionButton({ icon: Icon.RETRY, key: 'UI.retry', onTap: retry });
  const settings = new ActionButton({
    icon: Icon.WRENCH,
    key: 'UI.settings',
    isSecondary: true,
    onTap: DeviceHelper.openWifiSettings,
  });
  settings.setVisible(!topPanel.online && host.isMobile && !host.isIos());
  for (const button of [again, settings]) button.setNoIconStyle();
  mainPanel.setPageActions(new ActionPanel(again, settings));
}

function isStarting(): boolean {
  const anchor = shell().navigation.getCurrentAnchor();
  return anchor === null || anchor === 'LOAD_GENERAL_DATA';
}

/** Without any page, the start itself has failed, and some of its steps may be missing: all of them are repeated. */
function retry(): void {
  if (shell().navigation.getCurrentAnchor()) getLayout().reload();
  else host.reloadApp();
}
