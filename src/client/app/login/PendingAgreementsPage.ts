/*
 * Loads the pending agreements with their texts, collects the ids of those the user ticks, and
 * sends them to the server before the app goes on loading its data. The boxes and accept share the
 * set of accepted ids. In POS mode nothing is loaded, and the user sees an error and a retry
 * instead.
 */
import { Icon } from '@/client/model/Icon';
import { createRetry } from '@/client/ui/frames/createRetry';
import { Page } from '@/client/ui/Page';
import { loadAgreementText, loadPendingAgreements } from '@/client/utils/compatibility/agreements';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { AgreementsApi } from '@/rest/api/users/AgreementsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { Agreement } from '@/rest/model/access/Agreement';
import { Html } from '@/utils/Html';

/** The agreements that users have to accept before they can continue. */
export class PendingAgreementsPage extends Page {
  protected override readonly title = 'AGREEMENTS.heading';
  /** With older servers, all agreements can only be accepted together. */
  private readonly isPerAgreement = !isOlderThan(13, 0);
  private readonly accepted = new Set<string>();

  /**
   * Going back does nothing, so it offers no way around the agreements.
   */
  protected override readonly onBack = () => {};

  override onShown(): void {
    if (Configuration.isPosMode())
      this.notificationHandler.showError(message('AGREEMENTS.pendingAgreements'));
  }

  protected override async createWidget(): Promise<Content> {
    if (Configuration.isPosMode()) return createRetry();
    const contents = await this.load(loadPendingAgreements, {});
    const actions = new ActionPanel({ key: 'AGREEMENTS.accept', onTap: () => this.accept() });
    // Three agreements give three boxes on a newer server, each in its own panel, but a single box
    // above the accept button on an older one.
    if (!this.isPerAgreement) actions.insertFirst(this.createBox([...contents.keys()]));
    return column(
      ...[...contents].map(([agreement, text]) => this.createAgreement(agreement, text)),
      actions,
    );
  }

  /**
   * The text has three states: a string is shown, null gives empty content, and undefined hides
   * the content and offers a button to load it again.
   */
  private createAgreement(agreement: Agreement, text: string | null | undefined): FormPanel {
    const content = new ContentHTML(Html.trust(text ?? ''));
    content.addStyleName('content');
    const reload = new ActionButton({
      icon: Icon.RETRY,
      key: 'UI.tapToReload',
      isSecondary: true,
      onTap: async () => {
        // If loading fails, the next two lines don't run, so the button stays and can be tapped
        // again.
        content.setHtml(Html.trust((await this.load(loadAgreementText, { agreement })) ?? ''));
        content.setVisible(true);
        reload.element.remove();
      },
    });
    reload.addStyleName('reload');
    content.setVisible(text !== undefined);
    const panel = new FormPanel(
      text === undefined && reload,
      content,
      this.isPerAgreement && this.createBox([agreement]),
    );
    panel.showTitle(agreement.name ?? '');
    return panel;
  }

  private createBox(agreements: readonly Agreement[]): BooleanField {
    const box = new BooleanField({ label: message('AGREEMENTS.acceptAgreement') });
    // One required agreement is enough to make a shared box required, even if the others are
    // optional.
    box.setRequired(agreements.some(({ required }) => required));
    box.addChangeHandler(() => {
      for (const { id = '' } of agreements) {
        if (box.getValue()) this.accepted.add(id);
        else this.accepted.delete(id);
      }
    });
    return box;
  }

  private async accept(): Promise<void> {
    if (!this.isPerAgreement && this.accepted.size === 0) {
      this.notificationHandler.showError(message('AGREEMENTS.confirmationNeeded'));
      return;
    }
    // The pending agreements are cleared only after the server has taken the ids. If the request
    // fails, they remain pending and the page stays open.
    await this.write(AgreementsApi.acceptPendingAgreements, { agreements: [...this.accepted] });
    Configuration.clearPendingAgreements();
    this.navigation.open('LOAD_GENERAL_DATA');
  }
}
