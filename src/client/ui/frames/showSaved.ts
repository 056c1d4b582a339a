import { CircleStatus } from '@/client/model/CircleStatus';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import type { Html } from '@/utils/Html';
import { getLayout } from '../MainLayout';
import type { Page } from '../Page';
import { createOutcome } from './showOutcome';

/** Replaces the page's content by a success message after a write, unless the page already shows such a message. */
export function showSaved(page: Page, title: string | Html): void {
  const layout = getLayout();
  const { navigation } = shell();
  if (page.widget?.querySelector('.writeOutcome')) return;
  const leave = () => (navigation.getPreviousAnchor() ? navigation.back() : navigation.reloadGeneralData());
  page.widget = createOutcome({ status: CircleStatus.ACCEPTED, title, leave });
  page.setKeptInHistory(false);
  navigation.setBackAction(null);
  layout.mainPanel.placePage();
  ScriptBridge.refreshScroll(true);
}
