import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Application } from '@/client/utils/device/Application';
import { askDevice } from '@/client/utils/device/askDevice';
import type { TokenData } from '@/client/utils/device/cardSteps';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { FirebaseHandlerImpl } from '@/client/utils/push/FirebaseHandlerImpl';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { MessagesApi } from '@/rest/api/messaging/MessagesApi';
import { NotificationsApi } from '@/rest/api/messaging/NotificationsApi';
import type { ResponseCallback } from '@/rest/ResponseCallback';
import { isTrue } from '@/utils/MobileUtils';
import { pause } from '@/utils/pause';
import { askBeforeLeaving } from './askBeforeLeaving';
import { endSessionOnReturn } from './endSessionOnReturn';
import {
  handleArrivingUrl,
  handleCustomUrl,
  isConfirmationWaiting,
  resumeAnswers,
} from './links/handleCustomUrl';
import { getLayout } from './MainLayout';
import { NotificationHelper } from './notices/NotificationHelper';

/** How long the start waits for the device to say whether it has a feature, in ms. */
const LONGEST_PROBE = 3000;

type Question = (callback: ResponseCallback) => void;

/** Null if the device reports an error. */
function ask(question: Question): Promise<string | null> {
  return askDevice(question).catch(() => null);
}

/** Stores the device's answer, also if it comes so late that the start has gone on without it. */
function probe(question: Question, store: (answer: string | null) => void): Promise<void> {
  return Promise.race([ask(question).then(store), pause(LONGEST_PROBE)]);
}

/** Starts the application and opens its first page. */
export const TesmarMobile = {
  /** Reads the card that started the application at a point of sale. `done` gets null if the card can't be read. */
  readStartCard: (done: (token: TokenData | null) => void): void => {
    // The splash screen would cover the popup that asks to hold the card still.
    host.hideSplashScreen();
    import('@/client/widgets/cards/NfcHelper')
      .then(({ NfcHelper }) => NfcHelper.getInstance().startExternalAuthentication({ popup: true }))
      .then(done, () => done(null));
  },

  /** Each step waits for the one before. A step that fails doesn't stop the start. */
  async start(): Promise<void> {
    await probe(DeviceHelper.isSupportNfc, (answer) => Configuration.setBooleanItem('nfcSupport', answer));
    await probe(DeviceHelper.isSupportCamera, (answer) =>
      Configuration.setBooleanItem('cameraSupport', answer),
    );
    await probe(DeviceHelper.isBiometricAvailable, Configuration.setBiometricAvailability);
    await probe(DeviceHelper.isSupportBluetooth, (answer) =>
      Configuration.setBooleanItem('bluetoothSupport', answer),
    );
    await Configuration.loadDataFiles();
    const mayCapture = isTrue(Configuration.getProperty(Property.ALLOW_SCREEN_CAPTURING) ?? true);
    if (!mayCapture) await ask(DeviceHelper.disableScreenCapture);

    getLayout();
    if (!host.isMobile) {
      askBeforeLeaving();
      endSessionOnReturn();
    }
    host.handleCustomURL = handleArrivingUrl;
    host.handleBack = () => shell().navigation.back();
    DeviceHelper.addBackButtonListener(() => shell().navigation.runBackAction());
    if (!Configuration.getBiometricType()) Configuration.clearBiometricSettings();
    host.log(`Firebase is ${Configuration.isPushMessagingEnabled() ? 'enabled' : 'disabled'}.`);
    FirebaseHandlerImpl.clearNotifications();
    Application.addActivityHandler('resume', FirebaseHandlerImpl.clearNotifications);
    for (const event of ['resume', 'online'] as const) {
      Application.addActivityHandler(event, resumeAnswers);
      Application.addActivityHandler(event, FirebaseHandlerImpl.silence);
    }
    TesmarMobile.openFirstPage();
  },

  openFirstPage(): void {
    if (!host.cardStart || !Configuration.isPosMode()) {
      host.removeTagDiscovered();
      if (!followConfirmation()) openFirstAnchor();
      return;
    }
    shell().notices.setNoticesHeld(true);
    TesmarMobile.readStartCard((token) => {
      Configuration.cardStartData = token;
      openFirstAnchor();
    });
  },

  /** Requests only the counts that the page on screen shows. */
  refreshCounters(): void {
    const asker = Actor.current;
    const { topPanel } = getLayout();
    const anchor = shell().navigation.getCurrentAnchor();
    const ignore = () => {};
    if (topPanel.isButtonVisible(anchor, 'NOTIFICATIONS')) {
      NotificationsApi.notificationsStatus({}).then((status) => {
        if (asker.isHere()) NotificationHelper.setNotificationCount(status.newNotifications ?? 0);
      }, ignore);
    }
    if (topPanel.isButtonVisible(anchor, 'MESSAGES')) {
      MessagesApi.messagesStatus({}).then((status) => {
        if (asker.isHere()) NotificationHelper.setMessageCount(status.newMessages ?? 0);
      }, ignore);
    }
  },
};

/** Opens the confirmation page first, if a link to it is waiting and the server lets guests confirm operations. */
function followConfirmation(): boolean {
  const mayConfirm =
    isConfirmationWaiting() &&
    Configuration.getGuestData()?.dataForDeviceConfirmationApproval?.allowGuest === true &&
    getFirstAnchor() === 'LOAD_GENERAL_DATA' &&
    !Configuration.isPosMode();
  if (!mayConfirm || !handleCustomUrl()) return false;
  host.hideSplashScreen();
  return true;
}

function openFirstAnchor(): void {
  const anchor = getFirstAnchor();
  // The splash screen stays until the server's data are loaded.
  if (anchor !== 'LOAD_GENERAL_DATA') host.hideSplashScreen();
  shell().navigation.open(anchor);
}

function getFirstAnchor(): MobilePageAnchor {
  const isServerKnown =
    Configuration.getProperty(Property.HOST_URL) !== null || Configuration.getAppUrl() !== null;
  return isServerKnown ? 'LOAD_GENERAL_DATA' : 'GUEST_CONFIGURATION';
}
