import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import type { Html } from '@/utils/Html';

export interface Notices {
  showError(message: string | Html, tapAction?: (() => void) | null): Notices;
  showInfo(message: string | Html): Notices;
  showWarning(message: string | Html): Notices;
  /** The notice that follows waits for the next page. */
  deferToNextPage(): Notices;
  setNoticesHeld(held: boolean): void;
  showSnackbar(text: string | Html, closable: boolean): Notices;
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
  isNoticeVisible(): boolean;
}

export interface Navigator {
  open(anchor: MobilePageAnchor, parameters?: Parameters | null): void;
  replace(anchor: MobilePageAnchor, parameters?: Parameters | null): void;
  back(target?: {
    strict?: boolean;
    parameters?: Parameters | null;
    anchors?: readonly MobilePageAnchor[];
  }): void;
  backOrOpen(anchor: MobilePageAnchor, parameters?: Parameters | null): void;
  reloadGeneralData(): void;
  getCurrentAnchor(): MobilePageAnchor | null;
  getPreviousAnchor(): MobilePageAnchor | null;
  setBackAction(action: (() => void) | null): void;
  markKeptPagesForUpdate(): void;
  releaseKeptPages(): void;
}

/** The one popup that may be open; a popup hands itself over. */
export interface PopupHost {
  setPopup(popup: ShownPopup): void;
  show(): void;
  hide(): void;
  isShowing(): boolean;
}

export interface ShownPopup {
  readonly element: HTMLElement;
  readonly closesOnOutsideClick: boolean;
  readonly closesOnBack: boolean;
  readonly hasNoBackground: boolean;
  keepsNotificationOnTop(): boolean;
}

export interface Shell {
  readonly notices: Notices;
  readonly navigation: Navigator;
  readonly popups: PopupHost;
  /** The last stop of every failure that no caller takes. */
  handleError(error: unknown): void;
  /** The reload label of a pull-down refresh goes shortly after a list's data came. */
  hideReloadLabel(): void;
  getContentHeight(): number;
}

let installed: Shell | undefined;

/** Layout, navigator and handlers need each other and the widgets need them all: they meet here, once built. */
export function installShell(shell: Shell): void {
  installed = shell;
}

export function shell(): Shell {
  if (!installed) throw new Error("The application's layout isn't built yet");
  return installed;
}
