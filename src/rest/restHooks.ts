import type { MobileData } from './model/common/MobileData';
import type { StoredFile } from './model/common/StoredFile';
import type { ContextAction } from './model/errors/ContextAction';

/** How a request shows that it runs: the top bar's loading bar alone, or a panel over the page. */
export const LoadMode = { FULL: 'FULL', SIMPLE: 'SIMPLE' } as const;
export type LoadMode = (typeof LoadMode)[keyof typeof LoadMode];

/** The texts that the client itself hands on. */
export type RestText = 'fileDownloaded' | 'downloadFailed' | 'downloadUnsupported';

/** What the REST client tells the application above it. `main.ts` installs the real ones. */
export interface RestHooks {
  /** The last stop of every failure that no caller takes. */
  handleError(error: unknown, context?: ContextAction | null): void;
  /** For what ran beside the pages: it's told, and the page that loads meanwhile still comes. */
  handleSideError(error: unknown): void;
  /** Without a mode only the top bar's loading bar runs. */
  showLoading(mode: LoadMode | null, request: object): void;
  /** The indication goes with the last request that showed it. */
  hideLoading(request: object): void;
  /** An answer or a failure of the transport arrived. */
  setOnline(): void;
  /** The server left out a part of its answer. */
  showPartialData(): void;
  /** A plugin failed: its message would stand behind an open popup. */
  hidePopup(): void;
  /** A download ended: the file is saved, or it isn't. */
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

/** What the REST client reads of the application's store. */
export interface RestSettings {
  getRootUrl(): string | null;
  getAppUrl(): string | null;
  setRootUrl(rootUrl: string): void;
  isPosMode(): boolean;
  getAccessClientToken(): string | null;
  /** The language that a guest chose or got. */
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
