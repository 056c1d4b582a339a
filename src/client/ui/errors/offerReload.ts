import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { getLayout } from '../MainLayout';

/** Lets the user load the page anew, with what they have changed on it. */
export function offerReload(): void {
  const layout = getLayout();
  const { mainPanel } = layout;
  const onTap = () => {
    mainPanel.currentPage?.inputs.keepChanges();
    layout.reload();
  };
  mainPanel.setPageActions(new ActionPanel({ key: 'UI.tapToReload', onTap }));
}
