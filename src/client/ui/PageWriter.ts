import { isUndone } from '@/client/utils/decideOutcome';
import { getFailureNote, noteFailure, type Place } from '@/client/utils/failureNotes';
import { Subject } from '@/client/utils/Subject';
import { type Navigator, type Notices, shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { RequestOptions } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { host } from '@/host/HostLibrary';
import type { Call } from '@/rest/ask';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';
import { isFailureOfOnce } from '@/rest/sendRequest';
import type { Html } from '@/utils/Html';
import { neverSettles } from '@/utils/neverSettles';
import { getLayout } from './MainLayout';
import { getLateNotices } from './notices/getLateNotices';
import type { Page } from './Page';
import { runningWrites } from './runningWrites';

/**
 * Null shows no notice, as for minor changes and intermediate steps; undefined shows the page's title with "Processed".
 */
type LateNotice = string | Html | null | undefined;

type Keep<Result> = (result: Result, asker: Actor) => unknown;

export interface WriteOptions<Result> extends RequestOptions {
  /**
   * The success notice for a user who left the page before the response came. If the page itself then shows a notice,
   * that one replaces it. If the next page fails to load after the write, this text is shown in place of the form.
   */
  readonly lateNotice?: LateNotice | ((result: Result) => LateNotice);
  /**
   * What the request is about; by default the member whose data the page changes. All notices about its outcome begin
   * with it if the user has left the page.
   */
  readonly subject?: Subject;
  /**
   * Stores on the phone what the request has changed. It also runs if the user has logged out meanwhile, so it must store
   * this for the asker, not for the current user.
   */
  readonly keep?: Keep<Result>;
  /** Like `keep`, for a secret that the response contains. If the phone can't store secrets, the request isn't sent. */
  readonly keepSecret?: Keep<Result>;
  /**
   * By default, a user who has logged out isn't shown the outcome, and the promise never settles. True shows it, unless
   * somebody else has logged in.
   */
  readonly outlivesSession?: boolean;
  /** True for a first step that only reads. It doesn't answer what became of an earlier write: see `Doubt`. */
  readonly onlyReads?: boolean;
  /** Where the user can check whether the request was carried out, if its response is lost: see `Doubt`. */
  readonly checkAt?: Place | null;
}

/** The methods that take the user to another page. */
const MOVES: readonly (keyof Navigator)[] = [
  'open',
  'openWithParameters',
  'replace',
  'back',
  'backOrOpen',
  'backToEntry',
  'backToRoot',
  'reloadGeneralData',
];

const loadShowSaved = () => import('./frames/showSaved');

/** Sends the writes of a page, one at a time, and shows their outcome wherever the user is by then. */
export class PageWriter {
  private isRunning = false;
  /** The last write that ended after the user had left the page. */
  private late: Pick<WriteOptions<never>, 'subject'> | null = null;
  /**
   * True just after a write has ended for a user who had left the page: if the page sends several writes in a row, it
   * can start the next one now.
   */
  private isConcluding = false;
  /** The notice of the last successful write, kept while the next page loads. */
  private success: string | Html | null = null;

  constructor(private readonly page: Page) {}

  /** If a write ends after the user has left the page, its outcome must not take them to another page. */
  get navigation(): Navigator {
    const { navigation } = shell();
    if (!this.late || this.hasTurn()) return navigation;
    return Object.assign(Object.create(navigation), ...MOVES.map((move) => ({ [move]() {} })));
  }

  get notices(): Notices {
    return this.late && !this.hasTurn() ? getLateNotices(this.late.subject) : shell().notices;
  }

  canWrite(): boolean {
    return !this.isRunning && (this.hasTurn() || this.isConcluding);
  }

  async write<Parameters, Result>(
    call: Call<Parameters, Result>,
    parameters: Parameters,
    options: WriteOptions<Result>,
  ): Promise<Result> {
    if (!this.canWrite()) return neverSettles();
    this.isRunning = true;
    runningWrites.count++;
    const { progress = true, context, keepSecret, keep = keepSecret, lateNotice } = options;
    const { subject = new Subject(this.page.getMemberName()) } = options;
    const wasOffline = !host.hasConnection();
    const asker = Actor.current;
    const isOver = () => (options.outlivesSession ? asker.isReplaced() : !asker.isHere());
    // The loading bar ends when the user leaves the page; the write doesn't.
    const bar = this.page.createTurn();
    bar.wait(neverSettles(), progress);
    try {
      if (keepSecret) await this.requireSecretStore();
      const result = await call(parameters);
      await keep?.(result, asker);
      if (isOver()) return neverSettles();
      const chosen = typeof lateNotice === 'function' ? lateNotice(result) : lateNotice;
      const notice = chosen === undefined ? this.getDoneText() : chosen;
      this.noteSuccess(notice);
      if (!options.onlyReads) this.endDoubt();
      if (!this.hasTurn()) this.concludeLate({ subject }, notice);
      return result;
    } catch (error) {
      if (isOver()) return neverSettles();
      // Hide the snackbar: it may still show the success of an earlier write.
      shell().notices.hideSnackbar();
      if (!this.hasTurn()) this.concludeLate({ subject }, null);
      const { isUnclear: mayBeDone = isFailureOfOnce(error) && !isUndone(error) } = getFailureNote(error);
      // Without a connection from the start to the end, the request has never left the phone.
      const isUnclear = mayBeDone && !(wasOffline && !host.hasConnection());
      const warn = () => this.beginDoubt(keepSecret ? null : options.checkAt);
      const title = this.page.getTitle();
      throw noteFailure(error, { context, isLate: !this.hasTurn(), subject, isUnclear, title, warn });
    } finally {
      this.isRunning = false;
      runningWrites.count--;
      bar.renew();
      this.page.inputs.clearValidationMarks();
    }
  }

  /**
   * If the page that follows a successful write can't be shown, shows the success in place of the form: the form would
   * look unsaved, and the user might send it again.
   */
  onNextPageDropped(): void {
    const deferred = getLayout().mainPanel.notificationPanel.getDeferred();
    // It may also be about a write of another page.
    const isOther = deferred?.subject && deferred.subject !== this.late?.subject;
    const notice = isOther ? null : deferred;
    const { success } = this;
    this.forgetSuccess();
    if (success === null || (notice && notice.kind !== 'info')) return;
    const text = notice?.text ?? success;
    void loadShowSaved().then(
      ({ showSaved }) => showSaved(this.page, text),
      () => shell().notices.showInfo(text),
    );
  }

  hasSuccess(): boolean {
    return this.success !== null;
  }

  forgetSuccess(): void {
    this.success = null;
  }

  private async requireSecretStore(): Promise<void> {
    if (await this.page.wait(Configuration.canKeepSecrets())) return;
    throw new UnsupportedMobileOperationException(message('CONFIGURATION.error.screenLockRequired'));
  }

  private noteSuccess(notice: string | Html | null): void {
    if (getLayout().mainPanel.currentPage !== this.page) return;
    this.success = notice;
    setTimeout(() => {
      if (!shell().navigation.switching) this.forgetSuccess();
      // Load `showSaved` now, so that it can replace the form at once if the next page fails to load.
      else if (notice !== null) loadShowSaved().catch(() => {});
    });
  }

  /** @returns false if the page isn't on screen: it warns when the user comes back */
  private beginDoubt(checkAt: Place | null | undefined): boolean {
    const { entry, inputs } = this.page;
    entry.doubt = { checkAt };
    if (!this.isOnScreen()) return false;
    getLayout().mainPanel.showDoubt();
    // Without fields, nothing is lost when the page shows what the server has now.
    if (checkAt === undefined && !inputs.hasFields()) getLayout().reload();
    return true;
  }

  private endDoubt(): void {
    if (!this.page.entry.doubt) return;
    this.page.entry.doubt = null;
    if (this.isOnScreen()) getLayout().mainPanel.setPageActions(null);
  }

  private isOnScreen(): boolean {
    return this.hasTurn() && getLayout().mainPanel.currentPage === this.page;
  }

  private hasTurn(): boolean {
    return getLayout().isTurnOf(this.page);
  }

  private concludeLate(write: Pick<WriteOptions<never>, 'subject'>, notice: string | Html | null): void {
    this.late = write;
    this.isConcluding = true;
    if (notice !== null) this.notices.showInfo(notice);
    setTimeout(() => {
      this.isConcluding = false;
      // If the page deferred its notice to the next page, show it now: after the user has left, no next page opens.
      if (!shell().navigation.switching) shell().notices.showDeferred();
    });
  }

  private getDoneText(): string {
    return [this.page.getTitle(), message('PAYMENTS.paymentRequestStatus.PROCESSED')]
      .filter(Boolean)
      .join(': ');
  }
}
