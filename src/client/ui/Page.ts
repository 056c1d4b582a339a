import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import { askPatiently } from '@/client/utils/askPatiently';
import { type ActivityHandlerRegistration, Application } from '@/client/utils/device/Application';
import { getBody, isPermissionDeniedError } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { type Navigator, type Notices, shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { type RequestOptions, Turn } from '@/client/utils/Turn';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { UNSEEN } from '@/client/widgets/core/whileShown';
import { PageInputs } from '@/client/widgets/forms/PageInputs';
import { host } from '@/host/HostLibrary';
import type { Call } from '@/rest/ask';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { LoadMode } from '@/rest/restHooks';
import { Html } from '@/utils/Html';
import type { CustomLayout } from './CustomLayout';
import { describeUnclearOutcome } from './errors/describeUnclearOutcome';
import type { HistoryEntry } from './HistoryEntry';
import { getLayout, type MainLayout } from './MainLayout';
import type { PageConfiguration, PageContent } from './PageConfiguration';
import { PageWriter, type WriteOptions } from './PageWriter';

/** Only for themes: a notice that stayed in sight while the page scrolls would cover half a form. */
const FLOATING_NOTICE = 'pageNotificationContainer-float';

/** They show by themselves what became of a payment. */
const STATUS_PAGES: readonly MobilePageAnchor[] = ['PAYMENT_DETAILS', 'TRANSACTION_DETAILS'];

/**
 * What is half written there outlasts a look at what is new, and a tapped push message. All other forms, such as those for
 * money, begin anew.
 */
const WRITING_PAGES: readonly MobilePageAnchor[] = ['EDIT_MESSAGE', 'AD_DETAILS', 'REFERENCE_DETAILS'];
const NEWS_PAGES: readonly MobilePageAnchor[] = ['MESSAGES', 'NOTIFICATIONS'];

/**
 * Base of every screen. A page is made for one opening: it has its anchor and parameters from the start, builds its
 * widget, is shown, and is left; it may stay in the history and be shown again.
 */
export abstract class Page {
  /** The text of the title, or what returns a title that depends on the page's data. */
  protected abstract readonly title: PlainKey | (() => string);
  /** Whether notices get the style `FLOATING_NOTICE`. If it's a part of the page, only while that is visible. */
  protected readonly floatsNotices: boolean | (() => AbstractWidget | boolean | null) = false;
  /** Whether the page can be pulled beyond its ends. */
  protected readonly bounces: boolean = false;
  /** What the back button does; null goes back in the history. */
  protected readonly onBack: (() => void) | null = null;
  widget: HTMLElement | null = null;
  readonly inputs = new PageInputs();
  readonly turn = this.createTurn();
  readonly writer = new PageWriter(this);
  /**
   * After one of these pages, this one is shown again with its lists and fields as the user left them; after all others, it
   * is rebuilt, unless the parameter `keepsFormer` has opened them.
   */
  protected readonly keptFor: readonly MobilePageAnchor[] | null = null;
  private keptInHistory = false;
  private resumeRegistration: ActivityHandlerRegistration | null = null;

  /** @param parameters those of the entry, unless the user comes back to the page with further ones */
  constructor(
    readonly entry: HistoryEntry,
    readonly parameters: Parameters = entry.parameters,
  ) {}

  get anchor(): MobilePageAnchor {
    return this.entry.anchor;
  }

  protected get navigation(): Navigator {
    return shell().navigation;
  }

  get notificationHandler(): Notices {
    return shell().notices;
  }

  protected get layout(): MainLayout {
    return getLayout();
  }

  getTitle(): string {
    return typeof this.title === 'string' ? message(this.title) : this.title();
  }

  /**
   * Returns what the page shows, or where it leads when there is nothing to show. A page that loads data returns a
   * promise of it. If the promise rejects, the former page stays.
   */
  protected abstract createWidget(): PageContent | Promise<PageContent>;

  /** Runs in place of `createWidget` once the page has moved money: by default, the user gets to the page before it. */
  protected createSentWidget(): PageContent {
    return this.leadBack();
  }

  /** Runs once, before the widget is built. */
  init(): void {}

  /** Runs when the page is on screen. */
  onShown(): void {}

  /**
   * Runs in place of `createWidget` when the user comes back to a kept page. It, too, may say where the page leads, or return a
   * promise to load something first.
   */
  // biome-ignore lint/suspicious/noConfusingVoidType: nearly all pages return nothing
  onRedisplay(): PageConfiguration | Promise<unknown> | void {}

  /** Runs when the user stays here after all: the next page was dropped, or an error is about to be shown. */
  onStay(): void {}

  /** Runs when another page replaces this one, and before this page is rebuilt. */
  protected onLeave(_next: Page): void {}

  /** Runs when the keyboard has closed, or the page has switched to another of its views. */
  onResize(): void {}

  getBackAction(): (() => void) | null {
    return this.onBack;
  }

  getCustomLayout(): CustomLayout | null {
    return null;
  }

  getLoadMode(): LoadMode {
    return LoadMode.SIMPLE;
  }

  /** A style for the notice above this page. */
  getNotificationStyle(): string | null {
    const { floatsNotices } = this;
    const part = typeof floatsNotices === 'function' ? floatsNotices() : floatsNotices;
    return Page.getFloatingNotificationStyle(part);
  }

  /** What pulling the page down does. */
  getRefreshCommand(): (() => void) | null {
    return null;
  }

  /** Whether the history keeps this page with its lists and fields as they are, in place of rebuilding it. */
  isKeptInHistory(): boolean {
    return this.keptInHistory || (this.entry.doubt !== null && this.inputs.hasFields());
  }

  isScrollEnabled(): boolean {
    return true;
  }

  isBounceEnabled(): boolean {
    return this.bounces;
  }

  showsReloadLabel(): boolean {
    return true;
  }

  /** The action for a link to this page while it is on screen; null opens the page anew. */
  handleUrl(_command: string, _parameters: Parameters): (() => void) | null {
    return null;
  }

  /** For a title that changes while the page is shown. */
  protected setTopBarTitle(title: string): void {
    this.layout.topPanel.setTitle(title);
  }

  /** Calls the installation's own script, once the page is shown. */
  callPageHandler(): void {
    if (this.widget) void Page.invokePageHandler(this.widget);
  }

  /** An error of that script is logged, and stops nothing of the application's own. */
  static async invokePageHandler(content: HTMLElement): Promise<void> {
    try {
      await host.pageHandler?.(content);
    } catch (error) {
      host.log(`pageHandler: ${(error instanceof Error && error.stack) || error}`);
    }
  }

  private static getFloatingNotificationStyle(part: AbstractWidget | boolean | null): string | null {
    return (part instanceof AbstractWidget ? part.isVisible() : part) ? FLOATING_NOTICE : null;
  }

  /** @returns where the page leads, or null if it is to be shown */
  buildWidget(): PageConfiguration | null | Promise<PageConfiguration | null> {
    const built = this.entry.wasSent ? this.createSentWidget() : this.createWidget();
    if (!(built instanceof Promise)) return this.setWidget(built);
    const loaded = built.catch((error: unknown) => this.leadPastRemoved(error));
    return this.wait(loaded).then((content) => this.setWidget(content));
  }

  /** Like `buildWidget`, for a kept page. */
  showAgain(): PageConfiguration | null | Promise<PageConfiguration | null> {
    const shown = this.onRedisplay() ?? null;
    if (!(shown instanceof Promise)) return shown;
    const loaded = shown.then(() => null).catch((error: unknown) => this.leadPastRemoved(error));
    return this.wait(loaded);
  }

  leave(next: Page): void {
    this.entry.isRevisited = true;
    this.entry.title = this.getTitle();
    // A page that is built anew in place of itself begins at its top.
    this.entry.scrollPosition = next.entry === this.entry ? 0 : (host.scrollEl?.startY ?? 0);
    this.removeResumeHandler();
    const isInterrupted = NEWS_PAGES.includes(next.anchor) || next.parameters.isFromLink;
    const isHalfWritten = this.inputs.isUnsent() && WRITING_PAGES.includes(this.anchor) && isInterrupted;
    const isKept = this.keptFor?.includes(next.anchor) || next.parameters.getBoolean('keepsFormer');
    this.keptInHistory = next !== this && (isKept || isHalfWritten);
    this.onLeave(next);
    if (next === this) return;
    // A next page that only leads back here never replaces this one in the document.
    this.widget?.setAttribute(UNSEEN, '');
    if (!STATUS_PAGES.includes(next.anchor)) this.passOnOutcome();
  }

  setKeptInHistory(kept: boolean): void {
    this.keptInHistory = kept;
  }

  /** The handler runs each time the application comes back to the foreground, until the page is left. */
  protected setResumeHandler(handler: () => void): void {
    this.removeResumeHandler();
    this.resumeRegistration = Application.addActivityHandler('resume', handler);
  }

  /**
   * Builds the page anew after each sleep. The phone may wake before its line, and an error would stay above the old
   * content: so the page first repeats this request until it succeeds.
   */
  protected reloadAfterSleep(request: () => Promise<unknown>): void {
    this.setResumeHandler(async () => {
      await askPatiently(this, request);
      if (!this.navigation.switching) this.layout.reload();
    });
  }

  removeResumeHandler(): void {
    this.resumeRegistration?.removeHandler();
    this.resumeRegistration = null;
  }

  /**
   * Pages read from the server only by this method. The promise settles only while the page is loading or on screen. An
   * error is thrown, and shown to the user unless the page catches it.
   */
  load<Request, Result>(
    call: Call<Request, Result>,
    parameters: NoInfer<Request>,
    options: RequestOptions = {},
  ): Promise<Result> {
    return this.turn.load(call, parameters, { progress: true, ...options });
  }

  /** Like `load`, for what a write must know about the present. It is the first step of the write. */
  loadForWrite<Request, Result>(call: Call<Request, Result>, parameters: NoInfer<Request>): Promise<Result> {
    return this.write(call, parameters, { onlyReads: true });
  }

  /**
   * Pages write to the server only by this method. The application waits with the user until the outcome is on screen: see
   * `Sending`. So before it shows the outcome, the page waits for nothing but `load`, `wait` and further writes. While a
   * write is in flight, the next one isn't sent, and its promise never settles.
   */
  write<Request, Result>(
    call: Call<Request, Result>,
    parameters: NoInfer<Request>,
    options: WriteOptions<NoInfer<Result>> = {},
  ): Promise<Result> {
    return this.writer.write(call, parameters, options);
  }

  /** Like `load`, but for a promise of the phone, a timer or a module. */
  wait<T>(answer: Promise<T>): Promise<T> {
    return this.turn.wait(answer);
  }

  /** For requests of which only the newest one counts, such as those of a search box. */
  createTurn(): Turn {
    return new Turn(() => getLayout().pageSwitch.getVisit(this));
  }

  /** `createWidget` returns this when there is nothing to show: the user gets to the page before this one. */
  protected leadBack(): PageConfiguration {
    return { becomesCurrent: true, leadOn: () => this.leavePage(), widget: element('div') };
  }

  /** Goes to the page before this one or, if there is none, to the home page. */
  leavePage(): void {
    if (this.navigation.getPreviousAnchor()) this.navigation.back();
    else this.navigation.reloadGeneralData();
  }

  /** Goes back, and shows the notice on the page before. */
  protected backWithInfo(notice: string | Html): void {
    this.notificationHandler.deferToNextPage().showInfo(notice);
    this.navigation.back();
  }

  /** Call it when the page has switched to another of its views, which has its own back action, scrolling and size. */
  protected applyView(): void {
    this.navigation.setBackAction(this.getBackAction());
    ScriptBridge.setScrollEnabled(this.isScrollEnabled());
    ScriptBridge.refreshScroll(true);
    this.onResize();
  }

  /**
   * The page that follows an unknown outcome looks as if nothing had been sent, so it warns, too. After the end of the
   * session, the login page tells each payment's outcome, but not who was paid: anybody can read it.
   */
  private passOnOutcome(): void {
    const { outcome } = this.entry;
    const hasSession = Actor.current.kind !== 'guest';
    if (!outcome || (!outcome.isOpen && (hasSession || !outcome.amount))) return;
    const about = hasSession ? (outcome.name ?? this.getTitle()) : outcome.amount;
    const notice = Html.join([about ? `${about}: ` : '', outcome.title]);
    this.notificationHandler.deferToNextPage()[outcome.isOpen ? 'showWarning' : 'showInfo'](notice);
  }

  /** What was removed or hidden since the user has seen it mustn't bar the way back. */
  private leadPastRemoved(error: unknown): PageConfiguration {
    const { doubt, isRevisited, title } = this.entry;
    const isGone = getBody(error, ResponseHttpStatus.NOT_FOUND) || isPermissionDeniedError(error);
    if (!isRevisited || !isGone) throw error;
    const { navigation, notificationHandler } = this;
    // Lists may still show it.
    navigation.markKeptPagesForUpdate();
    if (doubt) notificationHandler.deferToNextPage().showWarning(describeUnclearOutcome(title));
    // A notice that waits already tells what the user has just done, such as removing this.
    else if (!this.layout.mainPanel.notificationPanel.deferred)
      notificationHandler.deferToNextPage().showInfo(message('GENERAL.removedMeanwhile', title));
    return this.leadBack();
  }

  private setWidget(built: PageContent): PageConfiguration | null {
    if (!built) throw new Error('Page widget cannot be null');
    if (!this.entry.wasSent) this.entry.outcome = null;
    const configuration = 'leadOn' in built ? built : null;
    const content = 'leadOn' in built ? built.widget : built;
    if (content) {
      this.widget = elementOf(content);
      this.widget.classList.add(AbstractWidget.buildStyleName(this.constructor));
      this.inputs.watch(this.widget);
      this.inputs.restoreChanges();
    }
    return configuration;
  }
}
