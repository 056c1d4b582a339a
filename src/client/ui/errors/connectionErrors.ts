import { Icon } from '@/client/model/Icon';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { DeviceHelper } from '@/client/utils/DeviceHelper';
import { shell } from '@/client/utils/shell';
import { ActionButton } from '@/client/widgets/ActionButton';
import { ActionPanel } from '@/client/widgets/ActionPanel';
import { host } from '@/host/HostLibrary';
import { getLayout } from '../MainLayout';
import { showError } from './rules';

/** The server can't be reached. */
export function handleConnectionError(): true {
  showError('GENERAL.error.connection');
  showConnectionActions();
  return true;
}

/** As long as there is no page to work with, the user can only try again. */
export function showConnectionActions(): void {
  const anchor = shell().navigation.getCurrentAnchor();
  if (anchor && anchor !== MobilePageAnchor.LOAD_GENERAL_DATA) return;
  const { mainPanel, topPanel } = getLayout();
  const settings = new ActionButton({
    icon: Icon.WRENCH,
    key: 'UI.settings',
    isSecondary: true,
    onTap: DeviceHelper.openWifiSettings,
  });
  settings.setVisible(host.isMobile && !host.isIos());
  mainPanel.setPageActions(
    new ActionPanel(new ActionButton({ icon: Icon.RETRY, key: 'UI.retry', onTap: retry }), settings),
  );
  topPanel.online = false;
  topPanel.refreshButtons();
}

function retry(): void {
  if (shell().navigation.getCurrentAnchor()) getLayout().reload();
  else shell().openFirstPage();
}
