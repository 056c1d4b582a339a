import { AppCompatibility } from '@/client/model/AppCompatibility';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { CustomLayout } from '@/client/ui/CustomLayout';
import { MobileErrorHandler } from '@/client/ui/errors/MobileErrorHandler';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { preloadPage } from '@/client/ui/pageFactory';
import { getGuestPage, routeAfterLogin } from '@/client/ui/routeAfterLogin';
import { checkCompatibility } from '@/client/utils/compatibility/checkCompatibility';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { dropMapsLoader } from '@/client/utils/maps/mapsLoader';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { LogoutPopup } from '@/client/widgets/popups/LogoutPopup';
import { host } from '@/host/HostLibrary';
import type { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { LoadMode } from '@/rest/restHooks';
import { pause } from '@/utils/pause';
import { endFormerSessions, resumeTrustedDevice } from './resumeSession';
import { loadGuestData, loadMemberData, loadPointOfSaleData } from './serverData';

/** How long a phone that has just woken up may need to find its network, in ms. */
const CONNECTION_DELAY = 2000;
/** Shortest time for which the loading panel replaces a visible page: otherwise it would only flash. In ms. */
const SHORTEST_LOAD = 250;
const SPLASH_DELAY = 500;
/** How long the login waits for the phone to say whether it can store secrets, in ms. */
const SECRETS_DELAY = 1000;

/** Loads the server's data and then opens the first page. The page itself has no content. */
export class LoadGeneralDataPage extends Page {
  /** The error with which the data failed to load. It's handled once the page is shown. */
  private failure: { readonly error: unknown } | null = null;

  override init(): void {
    this.notificationHandler.setNoticesHeld(false);
  }

  protected override readonly title = () => '';

  /** This layout is only seen if the load fails. */
  override getCustomLayout(): CustomLayout {
    return { containerStyles: ['offline'], topBarStyles: ['transparent'] };
  }

  override getLoadMode(): LoadMode {
    return LoadMode.FULL;
  }

  override onShown(): void {
    if (this.failure) MobileErrorHandler.handle(this.failure.error);
  }

  override getBackAction(): () => void {
    return Actor.current.kind !== 'guest' ? () => new LogoutPopup().setVisible(true) : DeviceHelper.exitApp;
  }

  protected override async createWidget(): Promise<PageContent> {
    const turn = this.createTurn();
    // In a browser, another tab may have removed the point of sale from this device.
    const isPos =
      Configuration.hasAccessClient() && (this.parameters.getBoolean('pos') || Configuration.isPosMode());
    if (!isPos && Configuration.isPosMode()) Configuration.setPosMode(false);
    this.failure = null;
    try {
      await this.loadAll(turn, isPos);
    } catch (error) {
      if (isPos && this.hasWayBack()) throw error;
      // Show this empty page, so that the user can try again from here.
      this.failure = { error };
      return element('div');
    }
    const skipsOffers = !(await this.mayOffer(turn));
    // If the first page fails to load, the user stays on this empty page: the former page belongs to another session.
    return { becomesCurrent: true, leadOn: () => leadOn(skipsOffers), widget: element('div') };
  }

  private async loadAll(turn: Turn, isPos: boolean): Promise<void> {
    dropMapsLoader();
    const shortestLoad = pause(this.layout.mainPanel.currentPage ? SHORTEST_LOAD : 0);
    if (!host.hasConnection()) await turn.wait(pause(CONNECTION_DELAY));
    if (isPos || Actor.current.kind === 'member') preloadPage(MobilePageAnchor.HOME);
    else preloadPage(getGuestPage());
    if (isPos) await this.loadPointOfSale(turn);
    else await (Actor.current.kind === 'member' ? loadMemberData(turn) : loadGuest(turn));
    await turn.wait(shortestLoad);
  }

  /**
   * Whether to offer a PIN and a trusted device after the login: not if the phone can't store secrets. If a trusted
   * device is required, its page opens anyway, and says why the phone can't be one.
   */
  private async mayOffer(turn: Turn): Promise<boolean> {
    if (this.parameters.getBoolean('toHome')) return false;
    if (Actor.current.kind !== 'member' || Configuration.isTrustedDeviceActivationRequired()) return true;
    const noAnswer = pause(SECRETS_DELAY).then(() => true);
    return turn.wait(Promise.race([Configuration.canKeepSecrets(), noAnswer]));
  }

  /** Whether the user came from another page, to which they return if the point of sale fails to load. */
  private hasWayBack(): boolean {
    const { currentPage } = this.layout.mainPanel;
    return currentPage !== null && currentPage !== this;
  }

  /**
   * Loads the data of the point of sale. If the server refuses the point of sale, or isn't compatible with the
   * application, another page is opened, and this one stops loading.
   */
  private async loadPointOfSale(turn: Turn): Promise<void> {
    // A till goes on listening for the payment of its codes.
    if (!Configuration.isPosMode()) PushNotifications.close();
    Configuration.setPosMode(true);
    try {
      await loadPointOfSaleData(turn);
    } catch (error) {
      const isRefused = MobileErrorHandler.isPosAccessError(error);
      if (isRefused || this.parameters.getBoolean('pos')) {
        PushNotifications.close();
        Configuration.setPosMode(false);
      }
      if (!isRefused) throw error;
      MobileErrorHandler.showPosAccessError((error as ServerMobileRestException).errorJson, true);
      this.navigation.open(MobilePageAnchor.LOAD_GENERAL_DATA);
      return;
    }
    const compatibility = await turn.wait(checkCompatibility());
    if (compatibility === AppCompatibility.PARTIAL) {
      const text = message('GENERAL.error.partialTesmarCompatibility');
      this.notificationHandler.deferToNextPage().showInfo(text);
    } else if (compatibility === AppCompatibility.NONE) {
      const text = message('GENERAL.error.noTesmarCompatibility');
      this.notificationHandler.deferToNextPage().showError(text);
      host.hideSplashScreen();
      this.navigation.open(MobilePageAnchor.INFORMATION);
    }
  }
}

function leadOn(skipsOffers: boolean): void {
  routeAfterLogin(skipsOffers);
  setTimeout(() => host.hideSplashScreen(), SPLASH_DELAY);
}

async function loadGuest(turn: Turn): Promise<void> {
  await loadGuestData(turn);
  endFormerSessions();
  // Don't wait for this check here: only the login of a trusted device needs it.
  const compatibility = checkCompatibility();
  if (await turn.wait(resumeTrustedDevice(compatibility))) await loadMemberData(turn);
}
