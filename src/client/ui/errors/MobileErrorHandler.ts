import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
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
import { offerRetry } from './connectionErrors';
import { handleMobileException } from './mobileErrors';
import { showError } from './rules';
import { handleServerError } from './serverErrors';

/** These hide the buttons of the top bar on purpose. */
const BARE_PAGES: readonly (MobilePageAnchor | null)[] = [MobilePageAnchor.HOME, MobilePageAnchor.WELCOME];

/** Of a message that wasn't written for the user. */
const MESSAGE_LENGTH = 75;

type Origin = 'general' | 'client' | 'server';

function getOrigin(error: unknown): Origin {
  if (error instanceof ServerMobileRestException) return 'server';
  return error instanceof MobileException ? 'client' : 'general';
}

function tell(error: unknown, context: ContextAction | null): void {
  const isTold =
    error instanceof ServerMobileRestException
      ? handleServerError(error, context)
      : error instanceof MobileException && handleMobileException(error);
  if (!isTold) showUnhandledError(error);
  offerRetry();
}

/** Developers see everything, users as much as helps them to report it. */
function showUnhandledError(error: unknown): void {
  const origin = capitalize(`unknown ${getOrigin(error)} error`);
  const isDetailed = !host.isMobile || Configuration.isPropertyOn(Property.DEBUG);
  const message = error instanceof Error ? error.message : String(error);
  if (isBlank(message) && !isDetailed) {
    showError('GENERAL.error.internal', origin);
    return;
  }
  const text = isBlank(message) ? (error as Error).name : message;
  const shown = isDetailed ? text : truncate(text, MESSAGE_LENGTH);
  showError('GENERAL.error.internal', `${shown} (${origin})`);
}

/** The message also stands on the page that is on its way. */
function tellBeside(error: unknown, context: ContextAction | null): void {
  MobileErrorHandler.dispatch(error, context);
  const { navigation, notices } = shell();
  if (navigation.switching && notices.isNoticeVisible()) notices.deferToNextPage();
}

/** Every failure ends here, and as exactly one thing that the user sees. */
export const MobileErrorHandler = {
  ...errorQueries,
  showPosAccessError,

  /** Drops the page that loads and closes what is open, so that the message can be seen. */
  handle(error: unknown, context: ContextAction | null = null): void {
    if (isOfFormerSession(error)) return;
    if (errorQueries.isLogout(error) && isLateLogout()) {
      // The start itself may have failed with it.
      offerRetry();
      return;
    }
    if (getFailureNote(error).isLate) {
      tellBeside(error, context);
      return;
    }
    const layout = getLayout();
    layout.endPageLoad(true, false);
    const { topPanel } = layout;
    if (!topPanel.hasVisibleButton() && !BARE_PAGES.includes(shell().navigation.getCurrentAnchor())) {
      topPanel.refreshNavigationButtons();
    }
    MobileErrorHandler.dispatch(error, context);
  },

  /**
   * What nobody caught may have nothing to do with the page that is on its way, such as a failure of a plugin: as long as
   * that page waits for its data, it comes all the same.
   */
  handleUncaught(error: unknown): void {
    if (hasFailureNote(error) || !getLayout().isPageComing()) MobileErrorHandler.handle(error);
    else tellBeside(error, null);
  },

  /** For pages that keep what they show while the message is read. */
  dispatch(error: unknown, context: ContextAction | null = null): void {
    if (error == null || isOfFormerSession(error)) return;
    host.log(String((error instanceof Error && error.stack) || error));
    try {
      tell(error, context ?? getFailureNote(error).context ?? null);
    } catch (failure) {
      // Mostly a code that only a newer server knows.
      tell(failure, null);
    }
  },
};
