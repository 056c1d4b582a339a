import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { getLayout } from '@/client/ui/MainLayout';
import * as errorQueries from '@/client/utils/errorQueries';
import { getFailureNote, hasFailureNote } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { isOfFormerSession } from '@/rest/authentication';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { MobileException, ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { capitalize, isBlank, truncate } from '@/utils/MobileUtils';
import { isLateLogout, showPosAccessError } from './accessErrors';
import { handleConnectionError, offerRetry } from './connectionErrors';
import { handleMobileException } from './mobileErrors';
import { showError } from './rules';
import { handleServerError } from './serverErrors';
import { warnOfUnclearOutcome } from './warnOfUnclearOutcome';

/** Pages that hide the buttons of the top bar on purpose. */
const BARE_PAGES: readonly (MobilePageAnchor | null)[] = ['HOME', 'WELCOME'];

/** On phones, the messages of internal errors are cut to this number of characters: they weren't written for users. */
const MESSAGE_LENGTH = 75;

type Origin = 'general' | 'client' | 'server';

function getOrigin(error: unknown): Origin {
  if (error instanceof ServerMobileRestException) return 'server';
  return error instanceof MobileException ? 'client' : 'general';
}

/**
 * Whether code that is loaded when it is first needed didn't arrive. Each browser has words of its own for this, Safari also
 * for servers that send a page in place of what is missing.
 */
function isScriptMissing(error: unknown): boolean {
  return error instanceof TypeError && /import.* module|MIME type/i.test(error.message);
}

/**
 * Whether the installation's own script has failed, such as a call that an ad blocker stops. That has nothing to do with
 * what the user does.
 */
function isOfInstallation(error: unknown): error is Error {
  const [, script] = /([^/\s]+\.js)(?:\?\S*?)?:\d/.exec((error instanceof Error && error.stack) || '') ?? [];
  return script === 'customizations.js';
}

function tell(error: unknown, context: ContextAction | null): void {
  if (isScriptMissing(error)) {
    const { mainPanel, sending } = getLayout();
    // A reload would lose what the user has typed.
    if (mainPanel.element.querySelector('input, textarea')) handleConnectionError();
    else void host.reloadIfReplaced(handleConnectionError, () => sending.isUnderWay);
    return;
  }
  const note = getFailureNote(error);
  if (note.isUnclear) warnOfUnclearOutcome(note);
  const isTold =
    note.isUnclear ||
    (error instanceof ServerMobileRestException
      ? handleServerError(error, context)
      : error instanceof MobileException && handleMobileException(error));
  if (!isTold) showUnhandledError(error);
  offerRetry();
}

/** Shows developers the whole message, and users as much as they need to report it. */
function showUnhandledError(error: unknown): void {
  const origin = capitalize(`unknown ${getOrigin(error)} error`);
  const isDetailed = !host.isMobile || Configuration.isPropertyOn(Property.DEBUG);
  const reason = error instanceof Error ? error.message : String(error);
  if (isBlank(reason) && !isDetailed) {
    showError('GENERAL.error.internal', origin);
    return;
  }
  const text = isBlank(reason) ? (error as Error).name : reason;
  const shown = isDetailed ? text : truncate(text, MESSAGE_LENGTH);
  showError('GENERAL.error.internal', `${shown} (${origin})`);
}

/** Shows the error without dropping the page that is loading: the notice is shown on that page, too. */
function tellBeside(error: unknown, context: ContextAction | null): void {
  const { navigation, notices } = shell();
  MobileErrorHandler.dispatch(error, context);
  if (navigation.switching && notices.isNoticeVisible()) notices.deferToNextPage();
}

/** Shows the user all errors that no page has handled. Errors of a former session are ignored. */
export const MobileErrorHandler = {
  ...errorQueries,
  showPosAccessError,

  /** Drops the page that is loading and closes the open popup, so that the message can be seen. */
  handle(error: unknown, context: ContextAction | null = null): void {
    if (isOfFormerSession(error)) return;
    if (errorQueries.isLogout(error) && isLateLogout()) {
      // If this error has also made the start-up page fail, the user needs a button to try again.
      offerRetry();
      return;
    }
    const layout = getLayout();
    // While the page still waits for the answer to a change, the error is about something else.
    if (getFailureNote(error).isLate || layout.sending.isRunning) {
      tellBeside(error, context);
      return;
    }
    layout.endPageLoad(true);
    const { topPanel } = layout;
    if (!topPanel.hasVisibleButton() && !BARE_PAGES.includes(shell().navigation.getCurrentAnchor())) {
      topPanel.refreshNavigationButtons();
    }
    MobileErrorHandler.dispatch(error, context);
    if (errorQueries.isStale(error)) void import('./offerReload').then(({ offerReload }) => offerReload());
  },

  /**
   * An uncaught error, such as that of a plugin, may have nothing to do with the page that is loading: while that page
   * waits for its data, it isn't dropped.
   */
  handleUncaught(error: unknown): void {
    if (isOfInstallation(error)) host.log(String(error.stack));
    else if (hasFailureNote(error) || !getLayout().pageSwitch.isPageComing())
      MobileErrorHandler.handle(error);
    else tellBeside(error, null);
  },

  /** Only shows the error. Unlike `handle`, it neither drops the page that is loading nor closes an open popup. */
  dispatch(error: unknown, context: ContextAction | null = null): void {
    if (error == null || isOfFormerSession(error)) return;
    host.log(String((error instanceof Error && error.stack) || error));
    try {
      tell(error, context ?? getFailureNote(error).context ?? null);
    } catch (failure) {
      // `tell` fails for an unknown error code, which a newer server may send. The user is then shown the code itself.
      tell(failure, null);
    }
  },
};
