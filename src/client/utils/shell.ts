import type { CircleStatus } from '@/client/model/CircleStatus';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import type { InputError } from '@/rest/model/errors/InputError';
import type { Html } from '@/utils/Html';

/** An event of the server, told by a card that slides in. */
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
  showInfo(message: string | Html): Notices;
  showWarning(message: string | Html): Notices;
  /** The notice that follows waits for the next page. */
  deferToNextPage(): Notices;
  /** A new page stands: what was deferred shows now. */
  showDeferred(): void;
  /** For what can't be told twice: comes with the next page, and stays beside all other notices until it's closed. */
  deferLastingInfo(message: Html): void;
  hideLastingInfo(): void;
  setNoticesHeld(held: boolean): void;
  showSnackbar(text: string | Html, closable: boolean): Notices;
  showCircleNotification(notice: CircleNotice): Notices;
  hideSnackbar(): void;
  hideToast(): void;
  /** A question or a message in a popup: plain text. */
  showAccept(message: string): Notices;
  confirm(
    message: string,
    onConfirm?: (() => void) | null,
    onCancel?: (() => void) | null,
    confirmLabel?: string | null,
    cancelLabel?: string | null,
  ): Notices;
  hideNotice(): void;
  /** Moves an information to the snackbar, where a failure that has nothing to do with it doesn't replace it. */
  setInfoAside(): void;
  isNoticeVisible(): boolean;
  /** What a popup leaves free for the notice, in px; 0 without one. */
  getNoticeHeight(): number;
  /** A popup that shows notices has opened: the page's notice moves above it. */
  reshowOverPopup(): void;
}

/** What others than the navigator ask of the page on screen. */
export interface CurrentPage {
  /** Whether a write would be sent now. */
  canWrite(): boolean;
  showValidationErrors(error: InputError): void;
}

export interface BackTarget {
  /** Fails when the history holds none of the anchors, in place of going home. */
  readonly strict?: boolean;
  readonly parameters?: Parameters | null;
  readonly anchors?: readonly MobilePageAnchor[];
}

export interface Navigator {
  /** A page is on its way, or an answer that will lead to one: going back waits. */
  switching: boolean;
  /** What the back buttons run. */
  readonly backAction: () => void;
  /** Null goes back in the history. */
  setBackAction(action: (() => void) | null): void;
  runBackAction(): void;

  open(anchor: MobilePageAnchor, parameters?: Parameters | null): void;
  openWithParameters(anchor: MobilePageAnchor, parameters: Parameters | null): void;
  /** Opens the page in place of the current one. */
  replace(anchor: MobilePageAnchor, parameters?: Parameters | null): void;
  /** One step, or to the nearest page of the anchors. */
  back(target?: BackTarget): void;
  backOrOpen(anchor: MobilePageAnchor, parameters?: Parameters | null): void;
  /** To the page of the anchor that has this id; `done` gets whether that leads anywhere. */
  backToEntry(
    anchor: MobilePageAnchor,
    id: string | null,
    done: (navigates: boolean) => void,
    reRun: boolean,
  ): void;
  /** To the page from which the nearest run of pages of the anchor began. */
  backToRoot(anchor: MobilePageAnchor, done: (navigates: boolean) => void, reRun: boolean): void;
  /** Loads the server's data anew and goes home. */
  reloadGeneralData(): void;

  getCurrentPage(): CurrentPage | null;
  getCurrentAnchor(): MobilePageAnchor | null;
  getPreviousAnchor(): MobilePageAnchor | null;
  /** The nearest of the anchors that the history holds. */
  findInHistory(anchors: readonly MobilePageAnchor[]): MobilePageAnchor | null;
  /** The lists of kept pages load anew when the user returns to them. */
  markKeptPagesForUpdate(): void;
  /** Kept pages are built anew when the user returns to them. */
  releaseKeptPages(): void;
}

/** The one popup that may be open; a popup hands itself over. */
export interface PopupHost {
  /** Takes the place of the popup that is open. */
  show(popup: ShownPopup): void;
  hide(): void;
  isShowing(): boolean;
  setHideListener(listener: ((hidden: ShownPopup | null) => void) | null): void;
}

export interface ShownPopup {
  readonly element: HTMLElement;
  readonly closesOnOutsideClick: boolean;
  readonly closesOnBack: boolean;
  readonly hasNoBackground: boolean;
  keepsNotificationOnTop(): boolean;
  /** Fits the popup to the screen: when it shows, and once the window has a new size. */
  onShow(): void;
}

export interface Shell {
  readonly notices: Notices;
  readonly navigation: Navigator;
  readonly popups: PopupHost;
  /** The last stop of every failure that no caller takes. */
  handleError(error: unknown): void;
  logout(): void;
  /** Begins again where the application began. */
  openFirstPage(): void;
  /** The reload label of a pull-down refresh goes shortly after a list's data came. */
  hideReloadLabel(): void;
  getContentHeight(): number;
}

let build: (() => Shell) | undefined;
let built: Shell | undefined;

/**
 * Layout, navigator and handlers need each other and the widgets need them all: they meet here. They are built when the
 * first of them is needed.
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
