import { Session } from '@/client/model/Session';
import type { CustomLayout } from '@/client/ui/CustomLayout';
import { AbstractNfcPage } from '@/client/ui/frames/AbstractNfcPage';
import { HomePageAction } from '@/client/ui/HomePageAction';
import { handleCustomUrl } from '@/client/ui/links/handleCustomUrl';
import { TopPanel } from '@/client/ui/panels/TopPanel';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { takeCardStart } from '@/client/utils/device/takeCardStart';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { createBlock } from '@/client/widgets/core/parts';
import { Separator } from '@/client/widgets/display/Separator';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { LogoutPopup } from '@/client/widgets/popups/LogoutPopup';
import { host } from '@/host/HostLibrary';
import type { UserData } from '@/rest/model/common/MobileData';
import type { IdentityProviderNotLinkReasonEnum } from '@/rest/model/enums';
import { pause } from '@/utils/pause';
import { loadMemberData } from '../startUp/serverData';
import { CustomHomePanel } from './CustomHomePanel';
import { createHeader, getGreeting } from './createHeader';
import { createMenuEntries } from './createMenuEntries';
import { isOffered, QuickActions } from './QuickActions';

/** In ms. */
const LONGEST_REFRESH = 3000;

const mayStartByCard = () => host.isMobile && MobilePermissions.hasPermission('receivePayment');

const NOT_LINKED: Readonly<Record<IdentityProviderNotLinkReasonEnum, PlainKey>> = {
  globalUserNetworkIdpIgnored: 'LOGIN.error.notLinkGlobalUserNetworkIdp',
  unsupportedPrincipalType: 'LOGIN.error.notLinkUnsupportedPrincipalType',
  userDisabled: 'LOGIN.error.notLinkUserDisabled',
};

/**
 * The first page after the start: the menu of all that the user may do. If the administration wrote a home page, that
 * page is shown, and the menu slides in over it.
 */
export class HomePage extends AbstractNfcPage {
  protected override readonly floatsNotices = true;
  private customHome: CustomHomePanel | null = null;
  /** Functions that each remove a listener. */
  private registrations: (() => void)[] = [];
  private readonly cards = this.createTurn();

  protected override readonly title = () => '';

  override getCustomLayout(): CustomLayout {
    return {
      containerStyles: this.customHome ? ['homePage', 'customHome'] : ['homePage'],
      topBarStyles: ['transparent'],
    };
  }

  override showsReloadLabel(): boolean {
    return false;
  }

  protected override readonly onBack = () => new LogoutPopup().setVisible(true);

  override getRefreshCommand(): (() => void) | null {
    const { customHome } = this;
    return customHome?.canRefresh() ? () => customHome.loadContent(true) : null;
  }

  override onShown(): void {
    this.layout.topPanel.hideAll(getGreeting());
    if (this.startByCard()) return;
    this.followLink();
  }

  /** If the payment page that a customer's card opened fails to load, drops the card and waits for another one. */
  override onStay(): void {
    // It has come behind the answer of another site, which a page that isn't shown has sent to the server.
    if (host.getWaitingLink()) this.followLink();
    if (this.cards.isRunning || !mayStartByCard()) return;
    takeCardStart();
    void this.waitForCard(true);
  }

  protected override onLeave(): void {
    for (const end of this.registrations.splice(0)) end();
  }

  protected override createWidget(): HTMLElement | Promise<HTMLElement> {
    const isOutdated = Configuration.isMenuOutdated && Actor.current.kind === 'member';
    return isOutdated ? this.refreshData().then(() => this.createHome()) : this.createHome();
  }

  /** If the data can't be loaded soon, the page shows the former ones, and tries again the next time. */
  private async refreshData(): Promise<void> {
    const refresh = loadMemberData(this.createTurn()).catch(() => {});
    await Promise.race([refresh, pause(LONGEST_REFRESH)]);
  }

  private createHome(): HTMLElement {
    const data = Configuration.getDataForUser() ?? {};
    const quickActions = new QuickActions();
    const navigation = createBlock('homeNavigation');
    this.customHome = data.homePage ? this.createCustomHome(navigation, data) : null;

    const buttons = createBlock('quickActions', ...quickActions.createButtons(!this.customHome));
    (this.customHome?.topPanel ?? navigation).append(buttons);
    navigation.append(createHeader(this.customHome !== null), this.createMenu(data, quickActions).element);
    this.registrations.push(quickActions.followCounters());
    return createBlock('', navigation, this.customHome);
  }

  private createCustomHome(navigation: HTMLElement, data: UserData): CustomHomePanel {
    const panel = new CustomHomePanel(navigation, data, this.createTurn(), () => this.callPageHandler());
    if (data.hideQuickActions) {
      for (const { classList } of [navigation, panel.topPanel]) classList.add('hideQuickActions');
    }
    this.registrations.push(...panel.listen());
    panel.loadContent(true, this.entry.scrollPosition);
    return panel;
  }

  private createMenu(data: UserData, quickActions: QuickActions): FormPanel {
    const isCustom = this.customHome !== null;
    const quickEntries = quickActions.createEntries();
    const menu = new FormPanel(
      ...quickEntries,
      quickEntries.length > 0 && new Separator(),
      ...createMenuEntries(data),
      isCustom && new Separator(),
      HomePageAction.createMenuLink('HELP', 'HELP'),
      isCustom &&
        isOffered('CONFIGURATION') &&
        HomePageAction.createMenuAction('SETTINGS', TopPanel.openConfiguration),
    );
    menu.addFormStyle(isCustom ? 'smallTopSpace' : 'noSpace', 'flex');
    return menu;
  }

  /** Lets a customer's card start a payment. Returns whether a card has already been read. */
  private startByCard(): boolean {
    if (!mayStartByCard()) return false;
    const hasCard = host.cardStart && Configuration.isPosMode();
    if (hasCard) this.navigation.open('RECEIVE_PAYMENT');
    else void this.waitForCard();
    return hasCard;
  }

  /** @param isAgain pauses first, because the last card may still be at the phone */
  private async waitForCard(isAgain = false): Promise<void> {
    if (!Configuration.getDataForUser()?.canReceiveFromNfcTag) return;
    const { NfcHelper } = await this.cards.wait(import('@/client/widgets/cards/NfcHelper'));
    if (isAgain) await this.cards.wait(pause(NfcHelper.RETRY_DELAY));
    const options = { waitForTag: true, retry: true, quiet: true, popup: true };
    const token = await this.cards.wait(NfcHelper.getInstance().startExternalAuthentication(options));
    if (!token) return;
    Configuration.cardStartData = token;
    host.cardStart = true;
    this.navigation.open('RECEIVE_PAYMENT');
  }

  private followLink(): void {
    this.layout.sending.afterwards(() => {
      if (!handleCustomUrl() && !this.notificationHandler.isNoticeVisible()) this.warnOfMissingLink();
    }, true);
  }

  /** Warns once that the login by an identity provider didn't link the user's account to that provider. */
  private warnOfMissingLink(): void {
    const reason = Session.identityProviderNotLinkReason;
    Session.identityProviderNotLinkReason = null;
    if (reason) this.notificationHandler.showWarning(message(NOT_LINKED[reason]));
  }
}
