import type { ContextAction } from './model/ContextAction';

/** How a request shows that it runs: the top bar's loading bar alone, or a panel over the page. */
export const LoadMode = { FULL: 'FULL', SIMPLE: 'SIMPLE' } as const;
export type LoadMode = (typeof LoadMode)[keyof typeof LoadMode];

/** What the REST client tells the application above it. `main.ts` installs the real ones. */
export interface RestHooks {
  /** The last stop of every failure that no caller takes. */
  handleError(error: unknown, context?: ContextAction | null): void;
  /** Without a mode only the top bar's loading bar runs. */
  showLoading(mode: LoadMode | null): void;
  hideLoading(): void;
  /** An answer or a failure of the transport arrived. */
  setOnline(): void;
  /** The server left out a part of its answer. */
  showPartialData(): void;
}

const nothing = () => {};

export const restHooks: RestHooks = {
  handleError: (error) => {
    throw error;
  },
  showLoading: nothing,
  hideLoading: nothing,
  setOnline: nothing,
  showPartialData: nothing,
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
}

export const restSettings: RestSettings = {
  getRootUrl: () => null,
  getAppUrl: () => null,
  setRootUrl: nothing,
  isPosMode: () => false,
  getAccessClientToken: () => null,
  getGuestLocale: () => null,
  getServerVersion: () => null,
};
