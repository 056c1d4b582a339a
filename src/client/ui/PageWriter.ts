import { isUndone } from '@/client/utils/decideOutcome';
import { getFailureNote, noteFailure, type Place } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { RequestOptions } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { host } from '@/host/HostLibrary';
import type { Call } from '@/rest/ask';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';
import { isFailureOfOnce } from '@/rest/sendRequest';
import { neverSettles } from '@/utils/neverSettles';
import { pause } from '@/utils/pause';
import { getLayout } from './MainLayout';
import type { Page } from './Page';

export interface WriteOptions<Result> extends RequestOptions {
  /** Stores a secret that the response contains. If the phone can't store secrets, the request isn't sent. */
  readonly keepSecret?: (result: Result) => unknown;
  /** True for a first step that only reads. It doesn't answer what became of an earlier write: see `Doubt`. */
  readonly onlyReads?: boolean;
  /** False for a change that no list shows, such as one of the shopping cart: lists in the history then aren't reloaded. */
  readonly showsInLists?: boolean;
  /** Where the user can check whether the request was carried out, if its response is lost: see `Doubt`. */
  readonly checkAt?: Place | null;
}

/** How long the user waits for the script that shows the outcome in place of the form, in ms. */
const LONGEST_LOAD = 2000;

const loadShowOutcome = () => import('./frames/showOutcome');

/** Sends the writes of a page, one at a time. */
export class PageWriter {
  constructor(private readonly page: Page) {}

  async write<Parameters, Result>(
    call: Call<Parameters, Result>,
    parameters: Parameters,
    options: WriteOptions<Result>,
  ): Promise<Result> {
    const layout = getLayout();
    const { sending } = layout;
    if (!layout.pageSwitch.isTurnOf(this.page)) return neverSettles();
    const { progress = true, context, keepSecret, onlyReads = false, showsInLists = !onlyReads } = options;
    const wasOffline = !host.hasConnection();
    const bar = this.page.createTurn();
    const send = async () => {
      bar.wait(neverSettles(), progress);
      // Before the request: it may be carried out though its response is lost, or fail because of somebody else's change.
      if (showsInLists) shell().navigation.markKeptPagesForUpdate();
      const result = await call(parameters);
      await keepSecret?.(result);
      return result;
    };
    try {
      if (keepSecret) await sending.hold(requireSecretStore, false);
      const result = await sending.hold(send, !onlyReads);
      if (!onlyReads) {
        this.endDoubt();
        this.page.inputs.markSent();
      }
      // Load this now, so that it can replace the form at once if the next page fails to load.
      loadShowOutcome().catch(() => {});
      return result;
    } catch (error) {
      // Hide the snackbar: it may still show the success of an earlier write.
      shell().notices.hideSnackbar();
      const { isUnclear: mayBeDone = isFailureOfOnce(error) && !isUndone(error) } = getFailureNote(error);
      // Without a connection from the start to the end, the request has never left the phone.
      const isUnclear = mayBeDone && !(wasOffline && !host.hasConnection());
      const warn = () => this.beginDoubt(keepSecret ? null : options.checkAt);
      throw noteFailure(error, { context, isUnclear, title: this.page.getTitle(), warn });
    } finally {
      bar.renew();
      this.page.inputs.clearValidationMarks();
    }
  }

  /**
   * Shows the notice that was meant for the next page in place of the form, because that page can't be shown: the form would
   * look unsaved, and the user might send it again. Without such a notice, the page stays as it is.
   */
  tellDone(): void {
    const { page } = this;
    const { notificationPanel } = getLayout().mainPanel;
    const notice = notificationPanel.getDeferred();
    if (notice?.kind !== 'info') return;
    notificationPanel.deferred = false;
    if (page.entry.outcome) return;
    const title = notice.text || page.getTitle();
    const outcome = { status: 'accepted', title, leave: () => page.leavePage() } as const;
    const noScript = pause(LONGEST_LOAD).then(() => Promise.reject(new Error('The script is missing')));
    // In a turn of its own: who stops waiting for the next page ends all that this page waits for.
    const script = page.createTurn().wait(Promise.race([loadShowOutcome(), noScript]));
    void script.then(
      ({ showOutcome }) => showOutcome(page, null, outcome),
      () => shell().notices.showInfo(title),
    );
  }

  /** @returns false if no page of this entry is on screen, because it was only to lead on */
  private beginDoubt(checkAt: Place | null | undefined): boolean {
    const { entry, inputs } = this.page;
    entry.doubt = { checkAt };
    const { mainPanel } = getLayout();
    if (mainPanel.currentPage?.entry !== entry) return false;
    mainPanel.showDoubt();
    // Without fields, nothing is lost when the page shows what the server has now.
    if (checkAt === undefined && !inputs.hasFields()) getLayout().reload();
    return true;
  }

  private endDoubt(): void {
    if (!this.page.entry.doubt) return;
    this.page.entry.doubt = null;
    getLayout().mainPanel.setPageActions(null);
  }
}

async function requireSecretStore(): Promise<void> {
  if (await Configuration.canKeepSecrets()) return;
  throw new UnsupportedMobileOperationException(message('CONFIGURATION.error.screenLockRequired'));
}
