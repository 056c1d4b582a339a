import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { element } from '@/client/widgets/core/element';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import type { MobilePage } from '@/rest/model/common/MobileData';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { ContentPopup } from './ContentPopup';
import { createFrame, mayBeFramed, readSite } from './createFrame';

/** A page that the administration added to the menu. It shows markup from the server, or another web site. */
export class ContentPage extends Page {
  private readonly page = findPage(this.parameters.getRequiredString('id'));
  private popup: ContentPopup | null = null;

  protected override readonly title = () => this.page.name ?? '';

  override isScrollEnabled(): boolean {
    return false;
  }

  override onShown(): void {
    const { popup } = this;
    if (!popup) return;
    // Only one popup can be shown at a time, so this one is shown again when another popup closes.
    shell().popups.setHideListener(() => popup.setVisible(true));
    popup.setVisible(true);
    void Page.invokePageHandler(popup.content);
  }

  /** Does nothing, because `onShown` already passes the content of the popup to the customization script. */
  override callPageHandler(): void {}

  override onResize(): void {
    this.popup?.onShow();
  }

  protected override onLeave(): void {
    shell().popups.setHideListener(null);
  }

  protected override async createWidget(): Promise<PageContent> {
    const { externalUrl = '' } = this.page;
    const site = isBlank(externalUrl) ? null : readSite(externalUrl);
    if (site && !mayBeFramed(site)) {
      ScriptBridge.openUrl(site.href);
      return this.leadBack();
    }
    const content = site ? createFrame(site, this.getTitle()) : await this.loadContent();
    this.popup = new ContentPopup(this.page, content);
    return element('div');
  }

  private async loadContent(): Promise<HTMLElement> {
    const { id = '' } = this.page;
    const markup = await this.load(CompatibilityHelper.loadPageContent, { id }, { progress: false });
    return new ContentHTML(Html.trust(markup ?? '')).element;
  }
}

function findPage(id: string): MobilePage {
  const page = Configuration.getDataForUser()?.pages?.find((candidate) => String(candidate.id) === id);
  if (page) return page;
  throw new UnsupportedMobileOperationException(
    `The mobile page with id ${id} was not found in the available pages`,
  );
}
