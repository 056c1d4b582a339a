import { BuiltinExportFormat } from '@/client/model/files/BuiltinExportFormat';
import type { Parameters } from '@/client/model/Parameters';
import { hideOutcome, showUnknownOutcome } from '@/client/ui/frames/showOutcome';
import { showUndelivered } from '@/client/ui/frames/showUndelivered';
import { Page } from '@/client/ui/Page';
import type { PageConfiguration, PageContent } from '@/client/ui/PageConfiguration';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { isRefusal } from '@/client/utils/decideOutcome';
import { deliverSiteAnswer, findSiteAnswer, isFinal } from '@/client/utils/deliverSiteAnswer';
import { getRunParameters } from '@/client/utils/entities/operationParameters';
import { getSiteAnswers, isFurtherAnswer } from '@/client/utils/store/siteVisits';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { OperationsApi } from '@/rest/api/customization/OperationsApi';
import { OperationResultTypeEnum, OperationScopeEnum } from '@/rest/model/enums';
import type { CustomOperation, OperationAction } from '@/rest/model/operations/CustomOperation';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { neverSettles } from '@/utils/neverSettles';
import { OperationsHelper } from '../OperationsHelper';
import { asksFirst, type RunResult } from '../operationRequests';
import { createActionButton, findAutoAction, getLabel, opensPage, runAction } from './actions';
import { describeLink } from './describeLink';
import { OperationForm, type RunInput } from './OperationForm';
import { OperationRuns } from './OperationRuns';
import { OperationView } from './OperationView';

const { EXTERNAL_REDIRECT, NOTIFICATION, PLAIN_TEXT, RICH_TEXT, RESULT_PAGE } = OperationResultTypeEnum;

/** Runs a custom operation, or handles the link by which an external site sends the user back to one. */
export class RunCustomOperationPage extends Page {
  protected override readonly floatsNotices = () => this.view?.information ?? null;
  private readonly ownerId = this.parameters.getText('ownerId') || OperationsHelper.getLoggedUserOwner();
  private operation: CustomOperation = {};
  /** `view` and `runs` are null on a page that only runs an action or handles a callback. */
  private view: OperationView | null = null;
  private runs: OperationRuns | null = null;
  private resultTitle: string | null = null;
  private runsAtOnce = false;
  /** True when a link from outside opened the page, and the user hasn't confirmed anything yet. */
  private needsConsent = false;
  /** False for a page that stays invisible, because it only runs an action. */
  private isDisplayed = true;
  private whenShown: (() => void) | null = null;

  protected override readonly title = () => firstPresent(this.resultTitle, getLabel(this.operation)) ?? '';

  protected override readonly onBack = () => this.goBack();

  /**
   * A rebuilt page may run its operation at once. So only a search is rebuilt, and what the server marks with `reRun`:
   * everything else may have moved money, and is shown again as it was.
   */
  override isKeptInHistory(): boolean {
    if (this.entry.doubt) return true;
    const isRebuilt = this.operation.reRun || (this.parameters.getBoolean('reRun') && !this.canRepeat());
    return !isRebuilt && (!this.runsAtOnce || !this.canRepeat() || super.isKeptInHistory());
  }

  override handleUrl(command: string, parameters: Parameters): (() => void) | null {
    if (command !== 'externalRedirect') return null;
    return () => void this.runExternalRedirectCallback(parameters.getRequiredString('id'));
  }

  protected override async createWidget(): Promise<PageContent> {
    this.parameters.remove('reRun');
    this.view = this.runs = this.resultTitle = this.whenShown = null;
    this.isDisplayed = true;
    this.needsConsent = this.parameters.isFromOutside;
    if (this.parameters.getBoolean('isExternalRedirect')) {
      await this.runExternalRedirectCallback(this.parameters.getRequiredString('id'));
      // By now this page is dropped, or another one is opening.
      return neverSettles();
    }
    const id = this.parameters.getRequiredString('id');
    const context = { scope: this.parameters.getScope(OperationScopeEnum), contextId: this.ownerId };
    const prefilled = getRunParameters(this.parameters);
    const data = await this.load(OperationsHelper.loadDataForRun, { ...context, operation: id, prefilled });
    const operation = { id, ...data };
    this.operation = operation;
    if (operation.resultType === EXTERNAL_REDIRECT && getSiteAnswers().length > 0) {
      this.notificationHandler.deferToNextPage().showWarning(message('GENERAL.siteAnswerKept'));
    }
    const linked = this.needsConsent ? await describeLink(this, context, operation, prefilled) : [];
    // A stranger may have written the link: the user sees what is in it before anything runs.
    this.runsAtOnce = linked.length === 0 && CompatibilityHelper.canRunDirectly(operation, prefilled);

    const action = findAutoAction(operation);
    if (action && !this.needsConsent) {
      this.runAutoAction(action, true);
      // This button is seen only when neither the action's page nor the previous page can be loaded.
      return this.unlessHidden(column(new MenuList([createActionButton(action, this.ownerId)])));
    }
    const form = new OperationForm(this.inputs, operation, prefilled, () => this.onConfirmationSubmit());
    if (linked.length > 0)
      form.panel.insertFirst(new DetailsBox().addRows(...linked).addFormStyle('noSideSpace'));
    const view = new OperationView({
      operation,
      form,
      ownerId: this.ownerId,
      onNextPage: () => void this.submit(BuiltinExportFormat.PAGE),
      onExport: () => void this.submit(BuiltinExportFormat.CSV),
    });
    this.view = view;
    this.runs = new OperationRuns(this, { ...context, operation }, view);
    if (action && linked.length === 0) this.askForAction(action);
    // Only the action's button: inside the application, such an operation never runs itself.
    if (action) form.panel.setVisible(linked.length > 0);
    else if (this.runsAtOnce && !this.entry.doubt) await this.startRun(form);
    else form.setVisible(true);
    return this.unlessHidden(view);
  }

  /** A page that only runs an action leads on to it. */
  private unlessHidden(widget: Content): PageContent {
    return this.isDisplayed ? widget : { becomesCurrent: true, leadOn: () => this.onShown(), widget };
  }

  override onShown(): void {
    const action = this.whenShown;
    this.whenShown = null;
    action?.();
  }

  override onRedisplay(): PageConfiguration | undefined {
    const runsAgain = this.parameters.getBoolean('reRun') && !this.entry.doubt;
    this.parameters.remove('reRun');
    if (runsAgain) {
      this.isDisplayed = true;
      this.whenShown = () => void this.submit(null, this.runs?.hasRun ? undefined : this.view?.form.read());
    } else if (!this.isDisplayed) {
      return { becomesCurrent: true, leadOn: () => this.stepBack() };
    } else {
      // Don't reload the rows, even if they are outdated: that would run the operation again.
      this.view?.resume();
    }
    return undefined;
  }

  override onStay(): void {
    // If the action has failed, its error is shown only after `onStay`. Wait for that notice, so that `stepBack` can
    // pass it on to the previous page.
    queueMicrotask(() => {
      if (!this.isDisplayed && this.layout.pageSwitch.isTurnOf(this)) this.stepBack();
    });
  }

  protected override onLeave(next: Page): void {
    this.view?.stopCloseTimer();
    this.setKeptInHistory(next !== this && next.anchor === 'RUN_CUSTOM_OPERATION');
    // Only rows need the last input again.
    if (!this.isKeptInHistory() || this.operation.resultType !== RESULT_PAGE) this.runs?.forget();
  }

  /** Whether the operation may run again without a question when the user comes back. */
  private canRepeat(): boolean {
    return this.runs !== null && this.operation.resultType === RESULT_PAGE && !asksFirst(this.operation);
  }

  private goBack(): void {
    this.notificationHandler.hideNotice();
    if (this.view?.list.isVisible() && this.view.form.hasContent()) this.view.showForm();
    else this.navigation.back();
  }

  private async startRun(form: OperationForm): Promise<void> {
    const { confirmationText, resultType } = this.operation;
    const label = this.needsConsent && resultType !== RESULT_PAGE ? `${getLabel(this.operation)}?` : null;
    const question = [label, confirmationText].filter((part) => !isBlank(part)).join(' ');
    if (question === '') {
      await this.submit(null, form.read());
      return;
    }
    // Show the button behind the question, so that a user who closes the question can still run the operation.
    form.setConfirmationVisible(true);
    this.whenShown = () => this.notificationHandler.confirm(question, () => this.onConfirmationSubmit());
  }

  private onConfirmationSubmit(): void {
    this.needsConsent = false;
    this.notificationHandler.hideNotice();
    void this.submit(null, this.view?.form.read());
  }

  /**
   * @param format null for a new run, `PAGE` for more rows of the last run, or a file format to export its rows
   * @param input by default that of the last run
   */
  private async submit(format: BuiltinExportFormat | null, input?: RunInput): Promise<void> {
    const result = await this.runs?.send(format, input);
    if (!result) {
      if (this.isLoading()) this.layout.endPageLoad(false, this);
      return;
    }
    if (input && this.view) await this.wait(this.view.form.confirmation.offerToStorePassword());
    // Ignore the next page of rows if the user has gone back from the rows to the form meanwhile.
    if (format === BuiltinExportFormat.PAGE && !this.view?.list.isVisible()) return;
    this.conclude(result);
  }

  /** Sends the server what another site has answered, and shows what came of it. */
  private async runExternalRedirectCallback(id: string): Promise<void> {
    const answer = findSiteAnswer(id);
    if (!answer) {
      // Another request has delivered it, or is doing so.
      if (this.isLoading()) this.layout.endPageLoad(false, this);
      return;
    }
    // The user knows already what became of the visit, unless an earlier try has left the outcome open.
    const isFurther = isFurtherAnswer(answer) && !this.entry.outcome;
    try {
      const request = { id, token: answer.token, httpRequestData: answer.data };
      const deliver = () => deliverSiteAnswer(answer, OperationsApi.runCustomOperationCallback(request));
      const result = await this.write(deliver, {});
      hideOutcome(this);
      this.conclude({ ...result, resultType: NOTIFICATION });
    } catch (error) {
      const isNeedless = isFurther && isFinal(error);
      if (isRefusal(error, true) && !isNeedless) throw error;
      if (findSiteAnswer(id)) showUndelivered(this, () => this.runExternalRedirectCallback(id));
      // An earlier request may have reached the server: then this one was refused as a copy.
      else if (!isNeedless) showUnknownOutcome(this, null, { leave: () => this.navigation.back() });
      if (this.isLoading()) this.layout.endPageLoad(false, this);
    }
  }

  private conclude(result: RunResult): void {
    OperationsHelper.navigateAfterRun(result, (navigates) => this.handleRunResult(result, navigates));
  }

  private handleRunResult(result: RunResult, navigates: boolean): void {
    const { view } = this;
    const action = findAutoAction(result);
    // The server may send no notification: then the title tells that the operation has run, if the next page fails.
    if (navigates) this.notificationHandler.deferToNextPage().showInfo('');
    OperationsHelper.showRunResult(result, navigates || opensPage(action));
    if (navigates) return;
    if (!view) {
      // This page was opened only to send a callback. Keep it out of the history: there, it would send the callback
      // again when the user goes back to it.
      if (!opensPage(action)) this.layout.endPageLoad(false, this);
      if (action) runAction(action, this.ownerId);
    } else if (action && !this.needsConsent) {
      view.resetForm();
      this.runAutoAction(action, this.runsAtOnce);
    } else {
      this.showResult(result);
      if (action) this.askForAction(action);
      if (!this.isLoading()) this.callPageHandler();
    }
  }

  private showResult(result: RunResult): void {
    const { view } = this;
    const { resultType, title } = result;
    if (!view) return;
    if (resultType === RESULT_PAGE) view.showRows(result);
    else if (resultType === PLAIN_TEXT || resultType === RICH_TEXT) view.showTextResult(result);
    else if (resultType === NOTIFICATION) view.resetForm();
    else if (!view.showsResult()) view.form.setConfirmationVisible(true);
    if (isBlank(title)) return;
    this.resultTitle = title ?? null;
    if (!this.isLoading()) this.setTopBarTitle(this.getTitle());
  }

  /** @param isSkipped keeps this page invisible: going back from the action's page leads to the page before this one */
  private runAutoAction(action: OperationAction, isSkipped: boolean): void {
    this.isDisplayed = !isSkipped;
    const onStay = isSkipped ? () => this.stepBack() : undefined;
    this.onceShown(() => runAction(action, this.ownerId, onStay));
  }

  /** Leaves a page that only ran an action. If the previous page fails to load, this page is shown after all. */
  private stepBack(): void {
    this.isDisplayed = true;
    if (this.notificationHandler.isNoticeVisible()) this.notificationHandler.deferToNextPage();
    this.navigation.back();
  }

  private askForAction(action: OperationAction): void {
    const run = () => runAction(action, this.ownerId);
    this.onceShown(() => this.notificationHandler.confirm(`${getLabel(action.action)}?`, run));
  }

  private onceShown(action: () => void): void {
    if (this.isLoading()) this.whenShown = action;
    else action();
  }

  private isLoading(): boolean {
    return this.layout.pageSwitch.getPendingPage() === this;
  }
}
