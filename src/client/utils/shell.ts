import type { CircleStatus } from '@/client/model/CircleStatus';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { GivenParameters, Parameters } from '@/client/model/Parameters';
import type { InputError } from '@/rest/model/errors/InputError';
import type { Html } from '@/utils/Html';
import type { Place } from './failureNotes';

/** An event that the server has sent, shown as a card that slides in. */
export interface CircleNotice {
  readonly status: CircleStatus;
  readonly title: string | Html;
  readonly description: string | Html;
  /** In ms. */
  readonly displayTime: number;
  readonly tapAction?: (() => void) | null;
  readonly isLarge?: boolean;
}

export interface Notices {
  showError(message: string | Html, tapAction?: (() => void) | null): Notices;
  showInfo(message: string | Html, tapAction?: (() => void) | null): Notices;
  showWarning(message: string | Html): Notices;
  /** The notice that is shown after this call waits until the next page is open. */
  deferToNextPage(): Notices;
  /** Shows the deferred notices: called when a new page is on screen. */
  showDeferred(): void;
  /**
   * For information that can't be shown again: it stays above all pages, beside other notices, until the user closes it.
   * @param endsWithSession true if it names customers, whom the next user mustn't see
   * @param kind of what only the last is valid, such as a password: replaces the former one
   */
  showLasting(message: string | Html, endsWithSession?: boolean, kind?: string | null): void;
  /** @param isExpired leaves users whose session has ended by itself what is only their own */
  hideLasting(isExpired?: boolean): void;
  setNoticesHeld(held: boolean): void;
  showSnackbar(text: string | Html, closable: boolean): Notices;
  showCircleNotification(notice: CircleNotice): Notices;
  hideSnackbar(): void;
  hideToast(): void;
  /** Shows a message in a popup. Plain text, as in `confirm`. */
  showAccept(message: string): Notices;
  confirm(
    message: string,
    onConfirm?: (() => void) | null,
    onCancel?: (() => void) | null,
    confirmLabel?: string | null,
    cancelLabel?: string | null,
  ): Notices;
  hideNotice(): void;
  /** Moves an information notice to the snackbar, so that an error which follows doesn't replace it. */
  setInfoAside(): void;
  /** Hides that notice, unless the page that opens is the one whose list has failed. */
  hideInfoAside(next: object): void;
  isNoticeVisible(): boolean;
  /** Moves the page's notice above a popup that has just opened. */
  reshowOverPopup(): void;
}

/** What other modules than the navigator need from the page on screen. */
export interface CurrentPage {
  readonly inputs: { showValidationErrors(error: InputError): void };
}

export interface BackTarget {
  /** Whether going back fails when the history holds none of the anchors. By default the home or login page opens. */
  readonly strict?: boolean;
  readonly parameters?: GivenParameters | null;
  readonly anchors?: readonly MobilePageAnchor[];
}

export interface Navigator {
  /** True from the opening of a page until it is shown. Going back has to wait. */
  readonly switching: boolean;
  /** What the back buttons do on the page. An open popup doesn't change it. */
  readonly backAction: () => void;
  /** Null restores the default, which goes back in the history. */
  setBackAction(action: (() => void) | null): void;
  /** Closes the open popup or, if there is none that the back buttons close, runs the back action of the page. */
  runBackAction(): void;

  open(anchor: MobilePageAnchor, parameters?: GivenParameters | null): void;
  openWithParameters(anchor: MobilePageAnchor, parameters: Parameters | null): void;
  /**
   * Opens the page in place of the current one.
   * @param forgetsFormer also removes the former page with this anchor, and the pages that led there, from the history
   */
  replace(anchor: MobilePageAnchor, parameters?: GivenParameters | null, forgetsFormer?: boolean): void;
  /** Goes back one step, or to the nearest page in the history that has one of the target's anchors. */
  back(target?: BackTarget): void;
  backOrOpen(anchor: MobilePageAnchor, parameters?: GivenParameters | null): void;
  /**
   * Goes back to the page that runs the custom operation with this id.
   * @param done gets whether a page is opened, or opened anew
   * @param reRun true runs the operation again
   */
  backToEntry(
    anchor: MobilePageAnchor,
    id: string | null,
    done: (navigates: boolean) => void,
    reRun: boolean,
  ): void;
  /** Goes back to the page that precedes the latest unbroken series of pages with this anchor in the history. */
  backToRoot(anchor: MobilePageAnchor, done: (navigates: boolean) => void, reRun: boolean): void;
  /** Reloads the server's data and opens the home page. */
  reloadGeneralData(): void;

  getCurrentPage(): CurrentPage | null;
  getCurrentAnchor(): MobilePageAnchor | null;
  getPreviousAnchor(): MobilePageAnchor | null;
  /** The page to which the user would go back, unless it has no title, like the home page, or has sent a payment. */
  getPreviousPlace(): Place | null;
  /** The anchor of the nearest page in the history that has one of these anchors. */
  findInHistory(anchors: readonly MobilePageAnchor[]): MobilePageAnchor | null;
  /** Makes the lists of kept pages reload when the user returns to them. */
  markKeptPagesForUpdate(): void;
  /** Makes the forms that led to the page be built anew when the user returns to them. Those of other flows stay. */
  releaseKeptPages(page: { readonly entry: object }): void;
  /** Removes the pages with these anchors that led to the page from the history, and releases the one before them. */
  forgetForms(page: { readonly entry: object }, forms: readonly MobilePageAnchor[]): void;
}

/** Holds the open popup: there is at most one. */
export interface PopupHost {
  /** Shows the popup, in place of an open one. */
  show(popup: ShownPopup): void;
  hide(): void;
  /** If the back buttons may close the open popup, closes it and returns true. */
  closeByBack(): boolean;
  isShowing(): boolean;
  setHideListener(listener: ((hidden: ShownPopup | null) => void) | null): void;
}

export interface ShownPopup {
  readonly element: HTMLElement;
  readonly closesOnOutsideClick: boolean;
  readonly closesOnBack: boolean;
  readonly hasNoBackground: boolean;
  keepsNotificationOnTop(): boolean;
  /** Fits the popup to the screen: called when the popup is shown and when the window is resized. */
  onShow(): void;
}

export interface Shell {
  readonly notices: Notices;
  readonly navigation: Navigator;
  readonly popups: PopupHost;
  /** Handles every error that no caller catches. */
  handleError(error: unknown): void;
  logout(): void;
  /** Hides the reload label of a pull-down refresh, shortly after the list's data arrived. */
  hideReloadLabel(): void;
}

let build: (() => Shell) | undefined;
let built: Shell | undefined;

/**
 * Layout, navigator and handlers need each other, and the widgets need them all: they find each other through
 * `shell()`, which builds them at its first call.
 */
export function installShell(shell: () => Shell): void {
  build = shell;
  built = undefined;
}

export function shell(): Shell {
  built ??= build?.();
  if (!built) throw new Error("The application's layout isn't there yet");
  return built;
}
