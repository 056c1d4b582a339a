import type { MobileData } from './model/common/MobileData';
import type { StoredFile } from './model/common/StoredFile';
import type { ContextAction } from './model/errors/ContextAction';

/** What the loading panel covers: the page below the top bar (SIMPLE), or the whole window (FULL). */
export const LoadMode = { FULL: 'FULL', SIMPLE: 'SIMPLE' } as const;
export type LoadMode = (typeof LoadMode)[keyof typeof LoadMode];

/** The texts that the REST client itself needs. */
export type RestText = 'fileDownloaded' | 'downloadFailed' | 'downloadUnsupported';

/** The functions that the REST client calls in the application above it. `main.ts` installs them. */
export interface RestHooks {
  /** Handles every error that no caller has handled. */
  handleError(error: unknown, context?: ContextAction | null): void;
  /**
   * Handles an error of something in the background, such as a download. The error is shown, but a page that is just
   * being loaded still opens.
   */
  handleSideError(error: unknown): void;
  /** Shows the loading panel or, without a mode, only the loading bar in the top bar. */
  showLoading(mode: LoadMode | null, request: object): void;
  /** Hides the loading indication once no request needs it any more. */
  hideLoading(request: object): void;
  /**
   * Called after every request, even a failed one. If the server couldn't be reached, the error handling that follows
   * can set the state to offline.
   */
  setOnline(): void;
  /** Tells the user that the server left out a part of its response. */
  showPartialData(): void;
  /** Closes an open popup, because it would cover the message about a plugin's error. */
  hidePopup(): void;
  /** Tells the user whether a download was saved. */
  showDownload(saved: boolean): void;
  getText(text: RestText): string;
  /** Shows stored pictures, the chosen one first. */
  openGallery(images: readonly StoredFile[], chosen: StoredFile, description: string | null): void;
}

const nothing = () => {};

export const restHooks: RestHooks = {
  handleError: (error) => {
    throw error;
  },
  handleSideError: (error) => restHooks.handleError(error),
  showLoading: nothing,
  hideLoading: nothing,
  setOnline: nothing,
  showPartialData: nothing,
  hidePopup: nothing,
  showDownload: nothing,
  getText: (text) => text,
  openGallery: nothing,
};

/** The stored settings that the REST client reads and writes. */
export interface RestSettings {
  getRootUrl(): string | null;
  getAppUrl(): string | null;
  /** @param isSecure false if http led to the server */
  setRootUrl(rootUrl: string, isSecure: boolean): void;
  isPosMode(): boolean;
  getAccessClientToken(): string | null;
  /** The language that is used for a guest. */
  getGuestLocale(): string | null;
  getServerVersion(): string | null;
  /** The data of the logged user or point of sale, else the guest's. */
  getData(): MobileData | null;
}

export const restSettings: RestSettings = {
  getRootUrl: () => null,
  getAppUrl: () => null,
  setRootUrl: nothing,
  isPosMode: () => false,
  getAccessClientToken: () => null,
  getGuestLocale: () => null,
  getServerVersion: () => null,
  getData: () => null,
};
