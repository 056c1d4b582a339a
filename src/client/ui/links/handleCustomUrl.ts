import { appModeOf, type MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { PAGES_FROM_INSIDE } from '@/client/model/pagesFromInside';
import { noteFollowedLink } from '@/client/utils/followedLink';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import { hasSiteVisits } from '@/client/utils/store/hasSiteVisits';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { host, type WaitingLink } from '@/host/HostLibrary';
import { hasArrived } from '../hasArrived';
import { LoggedUser } from '../LoggedUser';
import { getLayout } from '../MainLayout';
import { isConfirmationLink, type PageRedirectDescriptor, parseCustomUrl } from './parseCustomUrl';

/** The pages on which nobody is interrupted. */
const RESTING_PAGES: readonly (MobilePageAnchor | null)[] = ['HOME', 'WELCOME', 'LOGIN'];

/** Pages for guests: a logged user is asked to log out first. */
const GUEST_PAGES: readonly MobilePageAnchor[] = [
  'GUEST_CONFIGURATION',
  'WELCOME',
  'LOGIN',
  'PUBLIC_INITIAL_GROUP_SELECT',
  'PUBLIC_REGISTRATION',
  'FORGOT_PASSWORD_REQUEST',
  'CHANGE_FORGOTTEN_PASSWORD',
  'QUICK_PAYMENT',
];

/** Pages for guests and logged users alike. */
const PAGES_FOR_ALL: readonly MobilePageAnchor[] = [
  'CONFIRM_OPERATION',
  'RUN_CUSTOM_WIZARD',
  'CHANGE_LANGUAGE',
];

/** Links to these pages are followed soon or not at all: otherwise, whoever logs in next would find the payment. */
const PAYING_PAGES: readonly MobilePageAnchor[] = ['MAKE_PAYMENT', 'QUICK_PAYMENT'];

/** How long such a link waits, in ms. */
const LONGEST_WAIT = 3_600_000;

/** Pages that guests can use before the server's data are loaded. */
const PAGES_WITHOUT_DATA: readonly MobilePageAnchor[] = ['GUEST_CONFIGURATION', 'CONFIRM_OPERATION'];

/**
 * Follows the stored link, if there is one. A link that needs a login stays stored until the user logs in, even across
 * restarts, unless it pays and is too old. Without a link, delivers what another site has answered to the server.
 * @returns whether the link was followed
 */
export function handleCustomUrl(): boolean {
  const waiting = host.getWaitingLink();
  if (!waiting || host.getAnswerLinks().length > 0) {
    void deliverAnswers();
    return false;
  }
  const parsed = parseCustomUrl(waiting.url);
  const link = parsed && isOutdated(parsed, waiting) ? null : parsed;
  const refusal = link && findRefusal(link, waiting);
  if (!link || refusal) {
    if (refusal) refuse(message(refusal));
    dropLink();
    return false;
  }
  link.parameters.isFromOutside = !waiting.isInside;
  link.parameters.isFromLink = true;
  const hasSession = Actor.current.kind !== 'guest';
  const required = needsSession(link.anchor, hasSession);
  if (hasSession && !required) {
    // Closing the question means no, in whatever way it is closed. So only a yes stores the link again.
    clearCustomUrl();
    shell().notices.confirm(message('GENERAL.logoutToPerformGuestAction'), () => {
      host.setWaitingLink(waiting);
      LoggedUser.logout();
    });
  } else if (isTooEarly(link.anchor, required)) {
    if (Configuration.hasRootUrl()) shell().navigation.open('LOAD_GENERAL_DATA');
  } else if (hasSession === required && !isHeldUp(link.anchor)) {
    if (link.command.startsWith('identityProvider')) dropLink();
    else clearCustomUrl();
    noteFollowedLink(waiting);
    follow(link);
    return true;
  }
  return false;
}

/**
 * While the server's data are loading, following a link would replace the page that loads them: the link waits for the
 * next page. One that was opened inside the application covers no unread outcome, and is followed at once.
 */
export function handleArrivingUrl(): void {
  const { navigation } = shell();
  const coming = getLayout().pageSwitch.getPendingPage()?.anchor ?? navigation.getCurrentAnchor();
  if (navigation.switching && coming === 'LOAD_GENERAL_DATA') return;
  const { sending } = getLayout();
  if (host.getWaitingLink()?.isInside && !sending.isUnderWay) handleCustomUrl();
  else sending.afterwards(handleCustomUrl, true);
}

/** Called when the connection may be back. Only on a resting page: on others, the user may be typing. */
export function resumeAnswers(): void {
  const { navigation, popups } = shell();
  const isResting = RESTING_PAGES.includes(navigation.getCurrentAnchor());
  if (isResting && !navigation.switching && !popups.isShowing()) void deliverAnswers(true);
}

export function isConfirmationWaiting(): boolean {
  return isConfirmationLink(host.getWaitingLink()?.url ?? '');
}

/** Shows why a link isn't followed. Before the first page is open, the notice waits for that page. */
function refuse(reason: string): void {
  const { navigation, notices } = shell();
  if (!navigation.getCurrentAnchor()) notices.deferToNextPage();
  notices.showWarning(reason);
}

/**
 * Opens the page that sends the server what another site has answered, unless that has to wait. Otherwise follows the link
 * that waits beside the answers.
 * @param isUrgent doesn't wait after a failure
 */
async function deliverAnswers(isUrgent = false): Promise<void> {
  const answers = hasSiteVisits() ? await import('./answerLinks') : null;
  const arrived = host.getAnswerLinks();
  for (const url of arrived) answers?.keepAnswer(parseCustomUrl(url));
  // Only now, because the phone can end the application at any time.
  host.setAnswerLinks([]);
  const link = answers?.getNextLink(isUrgent);
  const hasSession = Actor.current.kind !== 'guest';
  const isDue = link && needsSession(link.anchor, hasSession) === hasSession;
  if (isDue && !isTooEarly(link.anchor, hasSession) && !isHeldUp(link.anchor)) follow(link);
  else if (arrived.length > 0 && host.getWaitingLink()) handleCustomUrl();
}

function clearCustomUrl(): void {
  host.setWaitingLink(null);
}

/** Removes a link that leads to no page of its own. The link that it has replaced waits again. */
function dropLink(): void {
  clearCustomUrl();
  host.restoreCustomURLBackup();
}

function findRefusal({ anchor }: PageRedirectDescriptor, { userId, isInside }: WaitingLink): PlainKey | null {
  if (userId && !LoggedUser.isCurrentUser(userId)) return 'GENERAL.error.navigation.invalidUser';
  if (!isInside && PAGES_FROM_INSIDE.includes(anchor)) return 'GENERAL.error.navigation.invalidPage';
  if (anchor === 'GUEST_CONFIGURATION' && Configuration.getProperty(Property.HOST_URL)) {
    return 'GENERAL.error.navigation.invalidPage';
  }
  const otherMode = Configuration.isPosMode() ? 'USER' : 'POS';
  return appModeOf(anchor) === otherMode ? 'GENERAL.error.navigation.invalidAppMode' : null;
}

/** The phone's clock may have been corrected meanwhile, also backwards. */
function isOutdated({ anchor }: PageRedirectDescriptor, { time = 0 }: WaitingLink): boolean {
  return PAYING_PAGES.includes(anchor) && Math.abs(Date.now() - time) > LONGEST_WAIT;
}

/** True if the page needs a session, false if it can only be opened without one. `hasSession` if both are possible. */
function needsSession(anchor: MobilePageAnchor, hasSession: boolean): boolean {
  if (GUEST_PAGES.includes(anchor)) return false;
  return PAGES_FOR_ALL.includes(anchor) ? hasSession : true;
}

/** Whether a guest's link has to wait for the start, which has failed or still needs the server's address. */
function isTooEarly(anchor: MobilePageAnchor, needsLogin: boolean): boolean {
  return (
    Actor.current.kind === 'guest' &&
    !needsLogin &&
    !PAGES_WITHOUT_DATA.includes(anchor) &&
    !Configuration.isReadyForGuests
  );
}

/**
 * Whether the link has to wait for the home page, because the user must first deal with the pages that the server
 * demands after a login. Only a confirmation can be opened from these pages.
 */
function isHeldUp(anchor: MobilePageAnchor): boolean {
  if (Actor.current.kind === 'guest' || hasArrived()) return false;
  const isDemanded = shell().navigation.findInHistory(['LOAD_GENERAL_DATA']) !== null;
  return !isDemanded || anchor !== 'CONFIRM_OPERATION';
}

function follow({ command, parameters, anchor }: PageRedirectDescriptor): void {
  const { navigation } = shell();
  const page = getLayout().mainPanel.currentPage;
  const action = navigation.getCurrentAnchor() === anchor && page?.handleUrl(command, parameters);
  if (action) {
    // The notice is about what the user did before, such as a payment that was cancelled and has been made now.
    shell().notices.hideNotice();
    action();
    return;
  }
  page?.removeResumeHandler();
  navigation.open(anchor, parameters);
}
