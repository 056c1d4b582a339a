import { type HostLibrary, host } from '@/host/HostLibrary';
import { type RestHooks, type RestSettings, type RestText, restHooks, restSettings } from '@/rest/restHooks';
import { PAGES } from './app/pages';
import { createShell } from './ui/createShell';
import { MobileErrorHandler } from './ui/errors/MobileErrorHandler';
import { getLayout } from './ui/MainLayout';
import { registerPages } from './ui/pageFactory';
import { TesmarMobile } from './ui/TesmarMobile';
import { DeviceHelper } from './utils/device/DeviceHelper';
import { noteFailure } from './utils/failureNotes';
import { dropFormatter, formatter } from './utils/format/MobileFormatter';
import { FirebaseHandlerImpl } from './utils/push/FirebaseHandlerImpl';
import { installShell, shell } from './utils/shell';
import { Configuration } from './utils/store/Configuration';
import { type StoreHooks, storeHooks } from './utils/store/storeHooks';
import { applyLanguage, getFileDownloadedKey, message, messageHtml } from './utils/text/TranslationHelper';

// The lower layers call the upper ones through these hooks. They are set before `TesmarMobile.start` creates the
// layout.

installShell(createShell);

const texts: Readonly<Record<RestText, () => string>> = {
  fileDownloaded: () => message(getFileDownloadedKey()),
  downloadFailed: () => message('GENERAL.error.downloadFile'),
  downloadUnsupported: () => message('GENERAL.error.unsupportedRunOperation.download'),
};

Object.assign(restHooks, {
  handleError: MobileErrorHandler.handle,
  handleSideError: (error) => MobileErrorHandler.handle(noteFailure(error, { isLate: true })),
  showLoading: (mode, request) => getLayout().showLoading(mode, request),
  hideLoading: (request) => getLayout().hideLoading(request),
  setOnline: () => {
    getLayout().topPanel.online = true;
  },
  showPartialData: () => shell().notices.showSnackbar(messageHtml('GENERAL.partialData'), true),
  hidePopup: () => shell().popups.hide(),
  showDownload: (saved) => shell().notices.showInfo(texts[saved ? 'fileDownloaded' : 'downloadFailed']()),
  openGallery: async (images, chosen, description) => {
    const { ImageGalleryPopup } = await import('./widgets/gallery/ImageGalleryPopup');
    const gallery = new ImageGalleryPopup([...images], description);
    gallery.setInitialImage(chosen);
    gallery.setVisible(true);
  },
  getText: (text) => texts[text](),
} satisfies Partial<RestHooks>);

Object.assign(restSettings, Configuration satisfies RestSettings);

Object.assign(storeHooks, {
  formatsChanged: dropFormatter,
  formatDateTime: (value) => formatter().formatDateTime(value),
  applyLanguage,
  removePushTokens: FirebaseHandlerImpl.removeToken,
  async removePasswords(userIds) {
    const { FingerprintHelper } = await import('./utils/biometrics/FingerprintHelper');
    FingerprintHelper.removeUsers(userIds);
  },
} satisfies StoreHooks);

Object.assign(host, {
  generateQrCode: DeviceHelper.generateQrCode,
  getThemes: Configuration.getThemes,
  async scaleImage(file, maxWidth, maxHeight, jpegQuality, success, keep) {
    const scaled = await import('./widgets/upload/scaling/scaleImage')
      .then(({ scaleImage }) => scaleImage(file, maxWidth, maxHeight, jpegQuality))
      .catch(() => file);
    if (scaled === file) keep();
    else success(scaled);
  },
} satisfies Partial<HostLibrary>);

// Uncaught errors are shown to the user, too. Events without an `error` are ignored: they are only browser warnings.
window.addEventListener('error', (event) => {
  if (!event.error) return;
  event.preventDefault();
  MobileErrorHandler.handleUncaught(event.error);
});
window.addEventListener('unhandledrejection', (event) => {
  event.preventDefault();
  MobileErrorHandler.handleUncaught(event.reason);
});

registerPages(PAGES);
// Web views before Chromium 102 and iOS 15.5 don't know `inert`: there, the tab key would leave an open popup, and the page
// would react while it sends.
if ('inert' in HTMLElement.prototype) TesmarMobile.start();
else import('wicg-inert').finally(TesmarMobile.start);

// Exported for the journeys, which test the same package that ships, and open its pages through these exports.
export { Parameters } from './model/Parameters';
export { Configuration, shell };
