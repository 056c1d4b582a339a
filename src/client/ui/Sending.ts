import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Visitor } from '@/client/utils/Visit';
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
import { FIELDS } from '@/utils/fieldSelector';
import { neverSettles } from '@/utils/neverSettles';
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
  /** What the page was waiting for before, such as a card. It goes on. */
  readonly earlier: ReadonlySet<Visitor>;
  readonly focused: Element | null;
  /** The popup that was open before. One that opens meanwhile belongs to the request, and can be used. */
  readonly popup: Element | null;
  readonly pulse: number;
  since: number;
  /** What is in flight. */
  request: 'lookUp' | 'change' | null;
  /** Null as long as nothing but look-ups has succeeded. */
  outcome: 'done' | 'failed' | null;
  /** Ends the request that is in flight. */
  stop: (reason: unknown) => void;
}

/**
 * Waits with the user while a page sends a change. From the tap until the outcome is on screen, nothing reacts and nothing
 * else opens: not during the look-ups before it, nor while the page that shows the outcome is loading.
 */
export class Sending {
  private wait: Wait | null = null;
  /** The timer that runs until the user has read the outcome. */
  private reading = 0;
  /** What happens then. */
  private postponed: { readonly action: () => void; readonly isLink: boolean }[] = [];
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
    return Boolean(this.wait?.request);
  }

  /** Whether this page's change was carried out, and its outcome isn't on screen yet. */
  hasDone(page: Page): boolean {
    return this.wait?.page === page && this.wait.outcome === 'done';
  }

  /**
   * While another request is in flight, or a change was carried out and the page still loads what shows it, the request
   * isn't sent, and the promise never settles.
   * @param sends false for a look-up before the change
   */
  async hold<T>(ask: () => Promise<T>, sends: boolean): Promise<T> {
    const wait = this.wait ?? this.begin();
    if (wait.request || (wait.outcome === 'done' && getSteps(wait).length > 0)) return neverSettles();
    wait.request = sends ? 'change' : 'lookUp';
    this.showInert();
    try {
      const stopped = new Promise<never>((_, reject) => {
        wait.stop = reject;
      });
      const result = await Promise.race([ask(), stopped]);
      if (sends) wait.outcome = 'done';
      return result;
    } catch (error) {
      // What was done stays done if only the page that is to show it has failed.
      if (wait.outcome !== 'done' || !wait.page || this.layout.pageSwitch.isTurnOf(wait.page))
        wait.outcome = 'failed';
      throw error;
    } finally {
      wait.request = null;
      // Now, because the error handling focuses the field to correct. If the page goes on, `check` holds it again.
      this.showInert();
      setTimeout(() => this.check());
    }
  }

  /**
   * Runs the action now or, as long as a change or its outcome needs the user's attention, once they have read the outcome.
   * @param isLink drops the action after a refusal and on a form: the link waits for the home page
   */
  afterwards(action: () => void, isLink = false): void {
    const session = getSessionToken();
    const { wait } = this;
    const isFree = wait ? !isLink && !wait.request && wait.outcome === 'failed' : this.reading === 0;
    if (isFree) {
      action();
      return;
    }
    const postponed = { action: () => session === getSessionToken() && action(), isLink };
    // A logout comes before the links, which then stay stored for the next login.
    this.postponed = isLink ? [...this.postponed, postponed] : [postponed, ...this.postponed];
  }

  /** A page that opens with a notice leaves the user time to read it. Any other one shows that the outcome was read. */
  onPageShown(): void {
    if (this.wait) this.check();
    else if (shell().notices.isNoticeVisible()) this.awaitReading();
    else setTimeout(() => this.follow());
  }

  /** Keeps all but a popup of the request from taking taps and keys. */
  showInert(): void {
    this.container.inert = this.isBusy() && !this.hasOwnPopup();
  }

  private begin(): Wait {
    const { layout } = this;
    clearTimeout(this.reading);
    this.reading = 0;
    const page = layout.pageSwitch.getPendingPage() ?? layout.mainPanel.currentPage;
    const wait: Wait = {
      page,
      earlier: new Set(page?.turn.waiting),
      focused: document.activeElement,
      popup: layout.popupPanel.getOpen(),
      pulse: window.setInterval(() => this.check(), PULSE),
      since: performance.now(),
      request: null,
      outcome: null,
      stop: () => {},
    };
    this.wait = wait;
    return wait;
  }

  private isBusy(): boolean {
    const { wait } = this;
    return Boolean(wait && (wait.request || this.layout.pageSwitch.isRunning() || getSteps(wait).length > 0));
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
    else this.explain(wait);
    if ((time >= LONGEST_WAIT || !host.hasConnection()) && card.childElementCount === 1) {
      card.append(new ActionButton({ key: 'UI.close', onTap: () => this.giveUp(wait) }).element);
    }
  }

  private explain({ page, request }: Wait): void {
    const text = message(request ? 'DEVICES.operationPending' : 'UI.loadingPage');
    if (this.card.firstChild?.textContent === text) return;
    this.card.replaceChildren(element('span', '', text));
    // A page that sends without having been shown shows now what it sends.
    if (request && page?.widget) this.layout.pageSwitch.showAfterAll(page);
  }

  private end({ pulse, focused, outcome }: Wait): void {
    clearInterval(pulse);
    this.wait = null;
    this.card.replaceChildren();
    this.showInert();
    if (document.activeElement === document.body) (focused as HTMLElement).focus({ preventScroll: true });
    if (outcome === 'failed' || this.showsForm())
      this.postponed = this.postponed.filter(({ isLink }) => !isLink);
    if (outcome !== 'failed' || this.postponed.length > 0) this.awaitReading();
  }

  /** The field for a password stays in the page, hidden. */
  private showsForm(): boolean {
    const { inputs, widget } = this.layout.mainPanel.currentPage ?? {};
    const fields = inputs?.hasFields() ? [...(widget?.querySelectorAll(FIELDS) ?? [])] : [];
    return fields.some((field) => field.getClientRects().length > 0);
  }

  private awaitReading(): void {
    clearTimeout(this.reading);
    this.reading = window.setTimeout(() => this.follow(), READING_TIME);
  }

  private follow(): void {
    if (this.wait) return;
    clearTimeout(this.reading);
    this.reading = 0;
    for (const { action } of this.postponed.splice(0)) action();
  }

  /** Goes on as if no answer had come in time. */
  private giveUp(wait: Wait): void {
    if (wait.request === 'lookUp') wait.stop(new NothingSentException());
    endRequests();
    // By now, whatever waited for a request has ended. The phone or a missing script may still keep the page waiting.
    setTimeout(() => {
      const steps = getSteps(wait);
      for (const step of steps) step.drop();
      wait.stop(
        noteFailure(new UnknownOutcomeException('The user has stopped waiting'), { isUnclear: true }),
      );
      if (steps.length === 0 && !this.layout.pageSwitch.isPageComing()) return;
      shell().handleError(new ServerMobileRestException(ResponseHttpStatus.TIMED_OUT, null));
    });
  }
}

/** What the page waits for as a part of the change, such as the data that show its outcome. */
function getSteps({ page, earlier }: Wait): Visitor[] {
  return [...(page?.turn.waiting ?? [])].filter((step) => !earlier.has(step));
}
