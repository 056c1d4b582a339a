import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { type ActivityHandlerRegistration, Application } from '@/client/utils/device/Application';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { type Navigator, type Notices, shell } from '@/client/utils/shell';
import { type RequestOptions, Turn } from '@/client/utils/Turn';
import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import type { Field } from '@/client/widgets/fields/Field';
import { host } from '@/host/HostLibrary';
import type { Call } from '@/rest/ask';
import { InputErrorCode } from '@/rest/model/enums';
import type { InputError } from '@/rest/model/errors/InputError';
import { LoadMode } from '@/rest/restHooks';
import type { Html } from '@/utils/Html';
import type { CustomLayout } from './CustomLayout';
import { getLayout, type MainLayout } from './MainLayout';
import type { PageConfiguration } from './PageConfiguration';
import { PageWriter, type WriteOptions } from './PageWriter';

/** The style of a notice that stays in sight while the page scrolls. */
export const FLOATING_NOTICE = 'pageNotificationContainer-float';

/** A form that marks its own fields. */
export interface ValidatedForm {
  markValidationErrors(error: InputError): void;
  clearValidationErrors(): void;
}

/** A paged list, as a page that stays in the history needs it. */
export interface RestorableList {
  registerPullUpAction(): void;
  reload(): void;
}

/**
 * Base of every screen. A page is made for one opening: it has its anchor and parameters from the start, builds its
 * widget, is shown, and is left; it may stay in the history and be shown again.
 */
export abstract class Page {
  widget: HTMLElement | null = null;
  /** Set by `leadBack`. */
  leadsBack = false;
  private readonly fields: Field<unknown>[] = [];
  private readonly forms: ValidatedForm[] = [];
  private readonly turn = this.createTurn();
  private readonly writer = new PageWriter(this);
  /** While the widget is being made: whether the page may show as soon as it's there. */
  private build: { isReady: boolean } | null = null;
  private keptInHistory = false;
  private savedScrollPosition = 0;
  private resumeRegistration: ActivityHandlerRegistration | null = null;

  constructor(
    readonly anchor: MobilePageAnchor,
    readonly parameters: Parameters = new Parameters(),
  ) {}

  protected get navigation(): Navigator {
    return this.writer.navigation;
  }

  protected get notificationHandler(): Notices {
    return shell().notices;
  }

  protected get layout(): MainLayout {
    return getLayout();
  }

  abstract getTitle(): string;

  /** A page that loads what it shows answers later, and is shown then; when that fails, the former page stays. */
  protected abstract createWidget(): Content | Promise<Content>;

  /** Runs once, before the widget is built. */
  init(): void {}

  /** The page stands on screen. */
  onShown(): void {}

  /** A kept page comes back, in place of being built. */
  onRedisplay(): void {}

  /** The user stays here after all: the next page was dropped, or a failure is about to be told. */
  onStay(): void {}

  /** Another page takes the place. */
  protected onLeave(_next: Page): void {}

  /** The keyboard has gone. */
  onResize(): void {}

  /** Null goes back in the history. */
  getBackAction(): (() => void) | null {
    return null;
  }

  getCustomLayout(): CustomLayout | null {
    return null;
  }

  getLoadMode(): LoadMode {
    return LoadMode.SIMPLE;
  }

  /** A style for the notice above this page. */
  getNotificationStyle(): string | null {
    return null;
  }

  /** What a pull down does. */
  getRefreshCommand(): (() => void) | null {
    return null;
  }

  /** The page waits for more than its widget, and shows itself by `finishLoading`. */
  isLoadedAsync(): boolean {
    return false;
  }

  /** The page itself waits in the history, with its lists and fields as they are. */
  isKeptInHistory(): boolean {
    return this.keptInHistory;
  }

  isScrollEnabled(): boolean {
    return true;
  }

  isBounceEnabled(): boolean {
    return false;
  }

  showsReloadLabel(): boolean {
    return true;
  }

  getPageConfiguration(): PageConfiguration | null {
    return null;
  }

  /** Takes a link to the page that is on screen; null has the page opened anew. */
  handleUrl(_command: string, _parameters: Parameters): (() => void) | null {
    return null;
  }

  /** For a title that changes while the page stands. */
  protected setTopBarTitle(title: string): void {
    this.layout.topPanel.setTitle(title);
  }

  /** Tells the installation's own script that the page stands. */
  callPageHandler(): void {
    if (this.widget) Page.invokePageHandler(this.widget);
  }

  static invokePageHandler(content: HTMLElement): void {
    host.pageHandler?.(content);
  }

  /** For pages with floating buttons: the notice floats above them while one shows. */
  static getFloatingNotificationStyle(...widgets: (AbstractWidget | null)[]): string | null {
    return widgets.some((widget) => widget?.isVisible()) ? FLOATING_NOTICE : null;
  }

  /** @returns whether the page can be shown at once */
  buildWidget(): boolean {
    const build = { isReady: !this.isLoadedAsync() };
    const setWidget = (content: Content | null) => {
      if (!content) throw new Error('Page widget cannot be null');
      this.build = null;
      this.writer.forgetSuccess();
      this.widget = elementOf(content);
      this.widget.classList.add(AbstractWidget.buildStyleName(this.constructor));
    };
    this.build = build;
    const content = this.createWidget();
    if (!(content instanceof Promise)) {
      setWidget(content);
      return build.isReady;
    }
    this.wait(content)
      .then((created) => {
        setWidget(created);
        if (build.isReady) getLayout().endPageLoad(false, true, this);
      })
      .catch((error: unknown) => shell().handleError(error));
    return false;
  }

  leave(next: Page): void {
    this.savedScrollPosition = host.scrollEl?.startY ?? 0;
    this.removeResumeHandler();
    if (next !== this) this.writer.forgetSuccess();
    this.onLeave(next);
  }

  /** The page that was to follow this one doesn't come. */
  onNextPageDropped(): void {
    this.writer.onNextPageDropped();
  }

  setKeptInHistory(kept: boolean): void {
    this.keptInHistory = kept;
  }

  /** Runs each time the application comes back to the foreground, until the page is left. */
  protected setResumeHandler(handler: () => void): void {
    this.removeResumeHandler();
    this.resumeRegistration = Application.addActivityHandler('resume', handler);
  }

  removeResumeHandler(): void {
    this.resumeRegistration?.removeHandler();
    this.resumeRegistration = null;
  }

  /** Ends the loading of a page that loads its data: true shows it, false goes back to the one before. */
  protected finishLoading(show: boolean): void {
    if (!this.build && !this.isLoadedAsync()) return;
    if (show && this.build) this.build.isReady = true;
    else getLayout().endPageLoad(false, show, this);
  }

  /**
   * The one way to read. The answer arrives only while the page has its turn; a failure is thrown, and told unless the
   * page catches it.
   */
  load<Request, Result>(
    call: Call<Request, Result>,
    parameters: NoInfer<Request>,
    options: RequestOptions = {},
  ): Promise<Result> {
    return this.turn.load(call, parameters, { progress: true, ...options });
  }

  /**
   * The one way to write. While a write is unanswered, the next one isn't sent, and its promise never settles. The
   * outcome also arrives when the page was left; then it's told, and the page's `navigation` leads nowhere.
   */
  write<Request, Result>(
    call: Call<Request, Result>,
    parameters: NoInfer<Request>,
    options: WriteOptions<NoInfer<Result>> = {},
  ): Promise<Result> {
    return this.writer.write(call, parameters, options);
  }

  /** Whether a write would be sent now: none is unanswered, and no other page is on its way. */
  canWrite(): boolean {
    return this.writer.canWrite();
  }

  /** Waits for the phone, a timer or a module as `load` waits for the server. */
  wait<T>(answer: Promise<T>): Promise<T> {
    return this.turn.wait(answer);
  }

  /** For questions of which only the newest one counts. */
  createTurn(): Turn {
    return new Turn(() => getLayout().getVisit(this));
  }

  /** What `createWidget` returns when there is nothing to show: the user comes to the page before this one. */
  protected leadBack(): Content {
    this.leadsBack = true;
    return element('div');
  }

  /** Goes back, and tells on the page before what was done here. */
  protected backWithInfo(notice: string | Html): void {
    this.notificationHandler.deferToNextPage().showInfo(notice);
    this.navigation.back();
  }

  /** The page shows another of its views, which has its own back action, scrolling and size. */
  protected applyView(): void {
    this.navigation.setBackAction(this.getBackAction());
    ScriptBridge.setScrollEnabled(this.isScrollEnabled());
    ScriptBridge.refreshScroll(true);
    this.onResize();
  }

  /** Gives the list of a kept page back what it had. */
  protected restoreList(list: RestorableList): void {
    list.registerPullUpAction();
    if (this.parameters.getBoolean('update')) {
      this.parameters.remove('update');
      list.reload();
      return;
    }
    ScriptBridge.scrollTo(this.savedScrollPosition, () => getLayout().mainPanel.currentPage === this);
  }

  registerForm<F extends ValidatedForm>(form: F): F {
    this.forms.push(form);
    return form;
  }

  /** The server names a wrong value by its property: from now on this field bears the mark. */
  registerField<F extends Field<unknown> | null>(field: F, property: string, required = false): F {
    return this.registerFieldForProperties(field, required, property);
  }

  registerFieldForProperties<F extends Field<unknown> | null>(
    field: F,
    required: boolean,
    ...properties: string[]
  ): F {
    if (!field) return field;
    field.setPropertyNames(properties);
    field.setRequired(required);
    field.addStyleName(
      ...properties.map((name) => CssClassPrefix.getCssClass(CssClassPrefix.FORM_FIELD, name)),
    );
    this.fields.push(field);
    return field;
  }

  markFieldAsError(property: string): void {
    for (const field of this.fields) {
      if (field.getPropertyNames().includes(property)) field.markAsError();
    }
  }

  clearValidationMarks(): void {
    for (const field of this.fields) field.clearValidationError();
    for (const form of this.forms) form.clearValidationErrors();
  }

  showValidationErrors(error: InputError): void {
    if (error.code !== InputErrorCode.VALIDATION) throw new Error('Expected a validation error');
    this.clearValidationMarks();
    for (const property of error.properties ?? []) this.markFieldAsError(property);
    for (const form of this.forms) form.markValidationErrors(error);
  }
}
