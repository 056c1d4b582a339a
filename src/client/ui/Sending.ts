import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { element } from '@/client/widgets/core/element';
import { host } from '@/host/HostLibrary';
import { getSessionToken } from '@/rest/authentication';
import {
  NothingSentException,
  ServerMobileRestException,
  UnknownOutcomeException,
} from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { endRequests } from '@/rest/sendHttp';
import type { MainLayout } from './MainLayout';
import type { Page } from './Page';

/** How often to look whether the outcome is on screen, in ms. */
const PULSE = 100;
/** After this time, in ms, the user is told why nothing reacts. */
const QUIET_TIME = 500;
/** After this time, in ms, the user can stop waiting. A single request takes less. */
const LONGEST_WAIT = 25_000;
/** How long an outcome stands on screen before anything else may take its place, in ms. */
const READING_TIME = 3000;

/** What is known from the tap until the outcome is on screen. */
interface Wait {
  readonly page: Page | null;
  readonly focused: Element | null;
  /** The popup that was open before. One that opens meanwhile belongs to the request, and can be used. */
  readonly popup: Element | null;
  readonly pulse: number;
  since: number;
  /** Ends all that the page waits for. */
  stop(reason: unknown): void;
  readonly stopped: Promise<never>;
}

/**
 * Waits with the user while a page sends a change. From the tap until the outcome is on screen, nothing reacts and nothing
 * else opens: not during the look-ups before it, nor while the page that shows the outcome is loading.
 */
export class Sending {
  private wait: Wait | null = null;
  /** What is in flight, or how the last step has ended. */
  private state: 'looking' | 'sending' | 'looked' | 'done' | 'failed' = 'done';
  /** The timer that runs until the user has read the outcome. */
  private reading = 0;
  /** What happens then. */
  private readonly postponed: { readonly action: () => void; readonly isUnasked: boolean }[] = [];
  private readonly card = element('div', 'sendingCard');

  constructor(
    private readonly layout: MainLayout,
    private readonly container: HTMLElement,
  ) {
    this.card.setAttribute('role', 'status');
    document.body.append(this.card);
  }

  /** False as soon as the outcome is on screen. */
  get isUnderWay(): boolean {
    return this.wait !== null;
  }

  /** Whether the page waits for an answer: what else comes meanwhile has nothing to do with it. */
  get isRunning(): boolean {
    return this.state === 'looking' || this.state === 'sending';
  }

  /** Whether the page takes no taps and keys, nor does a popup that was open before. */
  get isInert(): boolean {
    return this.container.inert;
  }

  /** Whether this page's change was carried out, and its outcome isn't on screen yet. */
  hasDone(page: Page): boolean {
    return this.wait?.page === page && this.state === 'done';
  }

  /** @param sends false for a look-up before the change */
  async hold<T>(ask: () => Promise<T>, sends: boolean): Promise<T> {
    this.wait ??= this.begin();
    this.state = sends ? 'sending' : 'looking';
    this.showInert();
    try {
      const result = await Promise.race([ask(), this.wait.stopped]);
      this.state = sends ? 'done' : 'looked';
      return result;
    } catch (error) {
      this.state = 'failed';
      throw error;
    } finally {
      // Now, because the error handling focuses the field to correct. If the page goes on, `check` holds it again.
      this.showInert();
      setTimeout(() => this.check());
    }
  }

  /**
   * Runs the action now or, if something is sent, once the user has read its outcome or left it.
   * @param isUnasked also leaves the user time for an outcome that is on screen already
   */
  afterwards(action: () => void, isUnasked = false): void {
    const session = getSessionToken();
    const isUnread = this.reading !== 0 && (this.state === 'done' || this.postponed.length > 0);
    if (!this.wait && !(isUnasked && isUnread)) action();
    else this.postponed.push({ action: () => session === getSessionToken() && action(), isUnasked });
  }

  /** Once a page is on screen, what was postponed follows, unless it warns of the outcome or is a form to correct. */
  onPageShown(): void {
    if (this.wait) this.check();
    else if (this.postponed.length > 0 && shell().notices.isNoticeVisible()) this.awaitReading();
    else if (this.state !== 'failed' || !this.hasForm()) setTimeout(() => this.follow());
  }

  /** Keeps all but a popup of the request from taking taps and keys. */
  showInert(): void {
    this.container.inert = this.isBusy() && !this.hasOwnPopup();
  }

  private begin(): Wait {
    const { layout } = this;
    let stop: Wait['stop'] = () => {};
    const stopped = new Promise<never>((_, reject) => {
      stop = reject;
    });
    stopped.catch(() => {});
    return {
      page: layout.getPendingPage() ?? layout.mainPanel.currentPage,
      focused: document.activeElement,
      popup: layout.popupPanel.getOpen(),
      pulse: window.setInterval(() => this.check(), PULSE),
      since: performance.now(),
      stop,
      stopped,
    };
  }

  private isBusy(): boolean {
    if (!this.wait) return false;
    return this.isRunning || this.layout.isSwitching() || this.wait.page?.turn.isRunning === true;
  }

  private hasOwnPopup(): boolean {
    const open = this.layout.popupPanel.getOpen();
    return open !== null && open !== this.wait?.popup;
  }

  private check(): void {
    const { wait, card } = this;
    this.showInert();
    if (!wait) return;
    if (!this.isBusy()) {
      this.end(wait);
      return;
    }
    if (this.hasOwnPopup()) wait.since = performance.now();
    const time = performance.now() - wait.since;
    if (time < QUIET_TIME) card.replaceChildren();
    else if (!card.hasChildNodes()) this.explain(wait);
    if ((time >= LONGEST_WAIT || !host.hasConnection()) && card.childElementCount === 1) {
      card.append(new ActionButton({ key: 'UI.close', onTap: () => this.giveUp(wait) }).element);
    }
  }

  private explain({ page }: Wait): void {
    this.card.append(element('span', '', message('DEVICES.operationPending')));
    // A page that sends without having been shown shows now what it sends.
    if (this.isRunning && page?.widget) this.layout.showAfterAll(page);
  }

  private end({ pulse, focused }: Wait): void {
    clearInterval(pulse);
    this.wait = null;
    this.card.replaceChildren();
    this.showInert();
    if (document.activeElement === document.body) (focused as HTMLElement).focus({ preventScroll: true });
    this.awaitReading();
  }

  private awaitReading(): void {
    clearTimeout(this.reading);
    this.reading = window.setTimeout(() => this.follow(this.hasForm()), READING_TIME);
  }

  /** Whether the user would lose a form. After a refusal, the fields may be hidden behind the question for a PIN. */
  private hasForm(): boolean {
    const { currentPage } = this.layout.mainPanel;
    if (!currentPage?.inputs.hasFields()) return false;
    const fields = currentPage.widget?.querySelectorAll('input, textarea') ?? [];
    return [...fields].some((field) => this.state === 'failed' || field.getClientRects().length > 0);
  }

  /** @param keepsForm lets follow only what nobody has asked for, such as the end of the session */
  private follow(keepsForm = false): void {
    if (this.wait) return;
    clearTimeout(this.reading);
    this.reading = 0;
    for (const postponed of this.postponed.splice(0)) {
      if (keepsForm && !postponed.isUnasked) this.postponed.push(postponed);
      else postponed.action();
    }
  }

  /** Goes on as if no answer had come in time. */
  private giveUp({ page, stop }: Wait): void {
    const wasLoading = this.layout.isPageComing();
    if (this.state === 'looking') stop(new NothingSentException());
    endRequests();
    // By now, whatever waited for a request has ended. The phone or a missing script may still keep the page waiting.
    setTimeout(() => {
      stop(noteFailure(new UnknownOutcomeException('The user has stopped waiting'), { isUnclear: true }));
      if (this.layout.isPageComing()) {
        shell().handleError(new ServerMobileRestException(ResponseHttpStatus.TIMED_OUT, null));
      } else if (!wasLoading) {
        // Otherwise the next page was dropped, and this one tells the outcome already.
        page?.turn.renew();
        if (page && this.hasDone(page)) page.writer.tellDone();
      }
    });
  }
}
