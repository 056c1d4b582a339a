import { postponeAnswers } from '@/client/utils/deliverSiteAnswer';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { pause } from '@/utils/pause';
import type { Page } from '../Page';
import { showOutcome } from './showOutcome';

/** How long the page waits before it tries again by itself, in ms. */
const RETRY_DELAY = 15_000;

const nextTry = new Turn();

/**
 * Tells the user that another site's answer, such as the proof of a payment, hasn't reached the server yet. The page
 * shows this in place of its content, which would offer to pay again.
 */
export function showUndelivered(page: Page, deliver: () => unknown): void {
  postponeAnswers();
  const next = new ActionButton({ key: 'UI.retry', onTap: deliver });
  const title = message('GENERAL.siteAnswerKept');
  const leave = () => shell().navigation.back();
  showOutcome(page, null, { status: 'waiting', title, isOpen: true, next, leave });
  if (page.widget) void nextTry.renew().wait(pause(RETRY_DELAY)).then(deliver);
}
