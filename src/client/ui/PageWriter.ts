import { noteFailure } from '@/client/utils/failureNotes';
import { type Navigator, shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { RequestOptions } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { ask, type Call } from '@/rest/ask';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';
import type { Html } from '@/utils/Html';
import { neverSettles } from '@/utils/neverSettles';
import { getLayout } from './MainLayout';
import type { Page } from './Page';

/** Null for what is too small to tell, or only a step on the way; undefined for the page's title with "Processed". */
type LateNotice = string | Html | null | undefined;

export interface WriteOptions<Result> extends RequestOptions {
  /**
   * Tells of the success when the page was left meanwhile, and so can't show it; a notice that the page then gives takes
   * its place. It's also what stays on screen when the next page fails to load.
   */
  readonly lateNotice?: LateNotice | ((result: Result) => LateNotice);
  /** Stores the secret that the answer brings. A phone that couldn't keep it doesn't send the request. */
  readonly keepSecret?: (result: Result) => Promise<unknown>;
}

/** What takes the user to another page. */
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

/** An outcome never arrives once somebody else has logged in: he would read it, and it would be stored as his. */
function keepFromNextUser<T>(answer: Promise<T>): Promise<T> {
  const writer = Configuration.getSessionUserId();
  return answer.finally(() => {
    const reader = Configuration.getSessionUserId();
    return writer && reader && writer !== reader ? neverSettles() : null;
  });
}

/** Sends what a page writes: one request at a time, and with an outcome that the user learns wherever he is by then. */
export class PageWriter {
  private isRunning = false;
  private hadLateOutcome = false;
  /** A late outcome is just being handled: the next write of the same deed may still follow. */
  private isConcluding = false;
  /** Tells of the write that succeeded, for as long as the user is on his way to the next page. */
  private success: string | Html | null = null;

  constructor(private readonly page: Page) {}

  /** The page that wrote no longer leads the user anywhere once he has gone on. */
  get navigation(): Navigator {
    const { navigation } = shell();
    if (!this.hadLateOutcome || this.hasTurn()) return navigation;
    return Object.assign(Object.create(navigation), ...MOVES.map((move) => ({ [move]() {} })));
  }

  canWrite(): boolean {
    return !this.isRunning && (this.hasTurn() || this.isConcluding);
  }

  async write<Parameters, Result>(
    call: Call<Parameters, Result>,
    parameters: Parameters,
    { progress = true, context, onResponse, keepSecret, lateNotice }: WriteOptions<Result>,
  ): Promise<Result> {
    if (!this.canWrite()) return neverSettles();
    this.isRunning = true;
    const send = () => ask(call, parameters, onResponse);
    const answer = keepFromNextUser(keepSecret ? this.requireSecretStore().then(send) : send());
    // The loading bar belongs to the page's visit, the outcome doesn't.
    const bar = this.page.createTurn();
    bar.wait(neverSettles(), progress);
    try {
      const result = await answer;
      await keepSecret?.(result);
      const chosen = typeof lateNotice === 'function' ? lateNotice(result) : lateNotice;
      const notice = chosen === undefined ? this.getDoneText() : chosen;
      this.noteSuccess(notice);
      if (!this.hasTurn()) this.concludeLate(notice);
      return result;
    } catch (error) {
      // It may still tell of an earlier success.
      shell().notices.hideSnackbar();
      if (!this.hasTurn()) this.concludeLate(null);
      throw noteFailure(error, { context, isLate: !this.hasTurn() });
    } finally {
      this.isRunning = false;
      bar.renew();
      this.page.clearValidationMarks();
    }
  }

  /** A page that has saved doesn't come back as it was: its form would look unsaved, and be sent again. */
  onNextPageDropped(): void {
    const notice = getLayout().mainPanel.notificationPanel.getDeferred();
    const { success } = this;
    this.forgetSuccess();
    if (success === null || (notice && notice.kind !== 'info')) return;
    void loadShowSaved().then(({ showSaved }) => showSaved(this.page, notice?.text ?? success));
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
      // Ahead of time: while it loads, the form would be back and could be sent again.
      else if (notice !== null) loadShowSaved().catch(() => {});
    });
  }

  private hasTurn(): boolean {
    return getLayout().isTurnOf(this.page);
  }

  private concludeLate(notice: string | Html | null): void {
    const { notices } = shell();
    this.hadLateOutcome = true;
    this.isConcluding = true;
    if (notice !== null) notices.showInfo(notice);
    setTimeout(() => {
      this.isConcluding = false;
      // The page may have kept its notice for a next page that it no longer opens.
      if (!shell().navigation.switching) notices.showDeferred();
    });
  }

  private getDoneText(): string {
    return [this.page.getTitle(), message('PAYMENTS.paymentRequestStatus.PROCESSED')]
      .filter(Boolean)
      .join(': ');
  }
}
