/*
 * Shows the step or the result at which a wizard's execution stands, and sends the user's input to
 * the server, which decides what comes next. createWidget starts or resumes an execution, and
 * showExecution stores it and builds the content from it. The buttons lead through collectParams
 * to a request, whose response returns by way of setExecution. The params, the form and the
 * information box belong to one execution and are replaced together with it.
 */
import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import type { Parameters } from '@/client/model/Parameters';
import { createOutcome, hideOutcome } from '@/client/ui/frames/showOutcome';
import { openProviderSite } from '@/client/ui/identityProviders';
import { openSite } from '@/client/ui/openSite';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { beginProviderVisit } from '@/client/utils/access/providerVisits';
import { findSiteAnswer, isFinal } from '@/client/utils/deliverSiteAnswer';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { withCountries } from '@/client/utils/entities/withCountries';
import { getFailureNote } from '@/client/utils/failureNotes';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { beginSiteVisit, settleSiteAnswer } from '@/client/utils/store/siteVisits';
import { ActionButton, type ActionButtonOptions } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { column } from '@/client/widgets/forms/column';
import { IdentityProvidersApi } from '@/rest/api/access/IdentityProvidersApi';
import { WizardsApi } from '@/rest/api/customization/WizardsApi';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import {
  WizardActionEnum as Action,
  SendMediumEnum,
  WizardKind,
  WizardResultTypeEnum,
  WizardStepKind,
} from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { WizardExecutionData, WizardTransition } from '@/rest/model/operations/WizardExecutionData';
import type { Group } from '@/rest/model/users/Group';
import { isBlank } from '@/utils/MobileUtils';
import { GroupSelectionForm } from '../registration/GroupSelectionForm';
import { IdentityProviderSelectionForm } from '../registration/IdentityProviderSelectionForm';
import { showRegistrationResult } from '../registration/showRegistrationResult';
import { ExecutionRequests } from './ExecutionRequests';
import { createInformationBox, createProgress, createResult, showNotification } from './executionParts';
import { WizardRegistrationForm } from './forms/WizardRegistrationForm';
import { WizardVerificationForm } from './forms/WizardVerificationForm';
import { takeProviderOutcome } from './wizardLinks';

/** Runs a wizard: shows the current step of its execution on the server, and sends what the user enters. */
export class RunCustomWizardPage extends Page {
  private readonly container = element('div');
  /**
   * The requests get functions instead of the execution itself, because the field is replaced with
   * each step. The functions also delay the access to it, since it is initialized only after this
   * field.
   */
  private readonly requests = new ExecutionRequests(
    this,
    () => this.execution,
    (execution) => this.setExecution(execution),
  );
  private execution: WizardExecutionData = {};
  /**
   * The values to send with the next request. Where the server has sent params, this is the same
   * object as execution.params, so merging values into it changes the execution as well.
   */
  private params: NonNullable<WizardExecutionData['params']> = {};
  /**
   * Null for a result, an executed step and a step without fields. collectParams then goes on
   * without asking for values.
   */
  private form: WizardRegistrationForm | WizardVerificationForm | null = null;
  private informationBox: Content | null = null;
  /** The style names of the wizard and of its current step. */
  private styleNames: string[] = [];

  private get key(): string {
    return this.execution.key ?? '';
  }

  private get isCurrent(): boolean {
    return this.layout.mainPanel.currentPage === this;
  }

  /**
   * This is a function because the title changes with the execution. It gives an empty text until
   * an execution is there.
   */
  protected override readonly title = () => {
    const { resultType, resultTitle, step } = this.execution;
    return (resultType ? resultTitle : step?.title) ?? '';
  };

  protected override readonly onBack = () => this.doBack();

  protected override readonly floatsNotices = () => this.informationBox !== null;

  /**
   * The keys matter only for wizardExternalRedirect. If this page has the key A, it returns null
   * for such a link with the key B, but takes any other command whatever its key. The comparison
   * relies on showExecution, which writes the execution's key into the parameters.
   */
  override handleUrl(command: string, link: Parameters): (() => void) | null {
    // Two wizards can wait for a payment: the other one's answer opens a page of its own.
    const isElsewhere = link.getString('key') !== this.parameters.getString('key');
    if (command === 'wizardExternalRedirect' && isElsewhere) return null;
    return () => this.handleDeepLink(command, link);
  }

  override onShown(): void {
    const { key = '', action } = this.execution;
    const answer = findSiteAnswer(key);
    // The server has got the answer already, only its response was lost.
    if (answer && action !== Action.EXTERNAL_REDIRECT) settleSiteAnswer(answer);
    // The first execution is announced here and not in createWidget, which runs before the page is
    // shown. Later ones are announced by setExecution.
    this.announce();
  }

  protected override async createWidget(): Promise<PageContent> {
    const { parameters, entry } = this;
    // This has to come before the key is read, because it writes the key into the parameters.
    if (parameters.has('result')) this.takeProviderResult();
    const key = parameters.getString('key') ?? '';
    try {
      // Null from resume means that loading has failed for now. The page then opens with an
      // outcome that offers a retry, and a successful retry arrives through setExecution.
      const execution = await (isBlank(key) ? this.start() : this.requests.resume(key));
      if (execution) this.showExecution(execution);
      else this.container.replaceChildren(createOutcome(this.requests.getUnloaded(key)));
      return this.container;
    } catch (error) {
      // The server may have forgotten the wizard meanwhile: that mustn't bar the way back to the pages before it.
      if (entry.isRevisited && isFinal(error) && !getFailureNote(error).isUnclear) return this.leadBack();
      throw error;
    }
  }

  /**
   * Runs when the identity provider sends the user back after the phone has ended the application. The key of the
   * execution is kept in the parameters, so that the page can also be rebuilt from the history.
   */
  private takeProviderResult(): void {
    const outcome = takeProviderOutcome(this.parameters);
    if (!outcome) throw new PageNotAvailableException('Nobody was sent to a provider');
    // Showing this page would hide a notice that is raised now, so the error is deferred.
    if (outcome.errorMessage) this.notificationHandler.deferToNextPage().showError(outcome.errorMessage);
    // With the result removed and the key set, a page rebuilt from these parameters resumes the
    // execution and doesn't ask for the provider's outcome again.
    this.parameters.remove('result');
    this.parameters.set('key', outcome.key);
  }

  private start(): Promise<WizardExecutionData> {
    const key = this.parameters.getString('id') ?? '';
    if (isBlank(key)) throw new PageNotAvailableException('Neither a wizard nor an execution is named');
    // The scope USER starts the wizard for a certain user, whose id must then be among the
    // parameters. With another scope the wizard starts with the id of this device instead.
    return this.parameters.getEnum('scope', WizardKind) === WizardKind.USER
      ? this.load(withCountries(WizardsApi.startUserWizard), {
          key,
          user: this.parameters.getRequiredString('userId'),
        })
      : this.load(withCountries(WizardsApi.startWizard), { key, userAgentId: DeviceHelper.getDeviceId() });
  }

  /**
   * Takes over an execution that arrives after the page has been built, whether from a request, a
   * retry or a delivered answer.
   */
  private setExecution(execution: WizardExecutionData): void {
    hideOutcome(this);
    this.showExecution(execution);
    // The user may have opened another page while the request ran. The title bar and the notices
    // then aren't this page's to change.
    if (this.isCurrent) {
      this.notificationHandler.hideNotice();
      this.setTopBarTitle(this.getTitle());
      ScriptBridge.refreshScroll(true);
    }
    // This has to follow hideNotice, which would otherwise remove the notice that is shown here.
    this.announce();
  }

  private showExecution(execution: WizardExecutionData): void {
    const { key = '', wizard, step, resultType } = execution;
    this.execution = execution;
    // A user who comes back from another page goes on, and doesn't start and pay again.
    if (key) this.parameters.set('key', key);
    this.params = execution.params ?? {};
    // createStepWidget sets a form only for steps with fields. Without this reset, a group step
    // would leave the former step's form in place, and collectParams would ask that one for
    // values.
    this.form = null;
    this.informationBox = resultType ? null : createInformationBox(execution);
    // createStep reads the execution, the form and the information box from the fields, so it must
    // run after they are set.
    const content = resultType ? column(createResult(execution)) : this.createStep();
    const { getCssClass, WIZARD, WIZARD_STEP } = CssClassPrefix;
    // The container outlives the steps, so the names added for the former execution have to go
    // first. Otherwise the styles of earlier steps would pile up.
    this.container.classList.remove(...this.styleNames);
    this.styleNames = [getCssClass(WIZARD, wizard?.internalName, wizard?.id)];
    if (!resultType) this.styleNames.push(getCssClass(WIZARD_STEP, step?.internalName, step?.id));
    this.container.classList.add(...this.styleNames);
    this.container.replaceChildren(content);
  }

  /** Call this only after the page is shown, because showing a page hides earlier notices. */
  private announce(): void {
    const { resultType, registrationResult = {} } = this.execution;
    if (resultType === WizardResultTypeEnum.REGISTRATION) {
      // Replace this page, because going back to it would register the user again.
      showRegistrationResult(registrationResult, (anchor, parameters) =>
        this.navigation.replace(anchor, parameters),
      );
    }
    showNotification(this.execution, this.notificationHandler);
    // This does nothing unless the step waits for another site whose answer is there. The
    // execution that follows a delivery comes back through setExecution, which calls this method
    // again.
    void this.requests.deliverAnswer();
  }

  private createStep(): HTMLElement {
    const isExecuted = this.execution.action === Action.ALREADY_EXECUTED;
    // The buttons come last in the column but are made first, because createStepWidget may hide
    // them or hand them to the form.
    const actions = this.createActions();
    const widget = isExecuted ? null : this.createStepWidget(actions);
    return column(this.informationBox, widget, createProgress(this.execution), actions);
  }

  private createStepWidget(actions: ActionPanel): Content | null {
    const { execution } = this;
    const { kind, groups = [], identityProviders = [] } = execution.step ?? {};
    switch (kind) {
      case WizardStepKind.GROUP:
        // Tapping a group sends the step at once, so the whole panel is hidden, including the
        // button that leads back.
        actions.setVisible(false);
        return new GroupSelectionForm(groups, '', (group) => this.selectGroup(group));
      case WizardStepKind.IDENTITY_PROVIDER:
        return new IdentityProviderSelectionForm(identityProviders, '', (provider) =>
          this.registerWithIdentityProvider(provider),
        );
      case WizardStepKind.FORM_FIELDS:
        this.form = new WizardRegistrationForm(this, execution, this.getDefaultAction());
        this.form.setConfirmationCompanion(actions);
        this.form.build();
        break;
      case WizardStepKind.EMAIL_VERIFICATION:
        this.form = new WizardVerificationForm(
          this,
          execution,
          SendMediumEnum.EMAIL,
          execution.codeSentToEmail,
        );
        break;
      case WizardStepKind.PHONE_VERIFICATION:
        this.form = new WizardVerificationForm(
          this,
          execution,
          SendMediumEnum.SMS,
          execution.codeSentToPhone,
        );
        break;
    }
    // A kind without a case above gets here with null, and the step then consists of its
    // information box, progress and buttons.
    return this.form;
  }

  /**
   * The action takes precedence over the transitions. Two transitions normally give two buttons
   * and no default action, but with the action FINISH the same execution gives one button, which
   * sends no transition id and is also the default action.
   */
  private getWaysOn(): ActionButtonOptions[] {
    const { action, transitions = [] } = this.execution;
    if (action === Action.FINISH) return [{ key: 'WIZARDS.finish', onTap: () => this.doTransition() }];
    if (action === Action.EXTERNAL_REDIRECT) return [{ key: 'WIZARDS.next', onTap: () => this.doRedirect() }];
    return transitions.map((way) => ({ id: way.id, text: way.label, onTap: () => this.doTransition(way) }));
  }

  private createActions(): ActionPanel {
    const { path = [] } = this.execution;
    const panel = new ActionPanel();
    for (const way of this.getWaysOn()) panel.add(new ActionButton(way));
    if (path.length > 0) {
      // The button that leads back is the main one if there is no way on beside it.
      const isSecondary = panel.hasActions();
      panel.add(new ActionButton({ key: 'WIZARDS.back', isSecondary, onTap: () => this.doBack() }));
    }
    return panel;
  }

  /** What the only button for continuing does; null if there are several buttons. */
  private getDefaultAction(): (() => void) | null {
    const ways = this.getWaysOn();
    return ways.length === 1 ? (ways[0]?.onTap ?? null) : null;
  }

  private selectGroup(group: Group): void {
    const { action, transitions } = this.execution;
    Object.assign(this.params, { group: EntityHelper.getIdentifier(group) });
    // A group has no button of its own to name a transition, so the first one is taken. The last
    // step is finished without any.
    this.doTransition(action === Action.FINISH ? undefined : transitions?.[0]);
  }

  private doTransition(transition?: WizardTransition): void {
    this.collectParams(async () => {
      const request = { key: this.key, transition: transition?.id, wizardTransitionParams: this.params };
      await this.requests.advance(WizardsApi.transitionWizardExecution, request);
    });
  }

  private doRedirect(): void {
    this.collectParams(async () => {
      const request = { key: this.key, wizardTransitionParams: this.params };
      const address = await this.write(WizardsApi.redirectWizardExecution, request);
      // The visit begins under the key with which deliverAnswer later looks for the site's answer.
      // It has to be noted before openSite, which can take the user away from this page.
      beginSiteVisit(this.key);
      openSite(address ?? '');
    });
  }

  private collectParams(next: () => Promise<void>): void {
    const { form } = this;
    this.notificationHandler.hideNotice();
    if (!form) next();
    form?.collect(async (values) => {
      // Collecting the values takes time, during which an earlier tap may have opened the next step.
      if (form !== this.form) return;
      // The form's values win over params of the same name and leave the others alone: {a: 1, b:
      // 2} and the values {b: 3} give {a: 1, b: 3}.
      Object.assign(this.params, values);
      await next();
    });
  }

  private async doBack(): Promise<void> {
    const { form } = this;
    const { resultType, path = [] } = this.execution;
    // Going back has three levels. A sub-view of the form is left without a request. A result, or
    // a step with an empty path, has no step to return to, so the page itself is left. In the
    // other cases the server leads the wizard back.
    if (
      form instanceof WizardRegistrationForm &&
      (form.isShowingRecaptcha() || form.isShowingConfirmation())
    ) {
      this.notificationHandler.hideNotice();
      form.toggleSubView();
    } else if (resultType || path.length === 0) {
      this.navigation.back();
    } else {
      this.notificationHandler.hideNotice();
      await this.requests.goBack(this.key);
    }
  }

  /**
   * This doesn't advance the step. The page learns what became of the visit from a link, in
   * handleIdentityProviderResult, or from its parameters when it is built anew, in
   * takeProviderResult.
   */
  private async registerWithIdentityProvider({ internalName = '' }: IdentityProvider): Promise<void> {
    const request = { identityProvider: internalName, key: this.key };
    const { url = '' } = await this.load(IdentityProvidersApi.prepareIdentityProviderWizard, request);
    openProviderSite(url, () => beginProviderVisit('wizard', this.key));
  }

  private handleDeepLink(command: string, link: Parameters): void {
    if (command === 'identityProviderWizard') this.handleIdentityProviderResult(link);
    if (command === 'wizardExternalRedirect') void this.requests.deliverAnswer();
  }

  private async handleIdentityProviderResult(link: Parameters): Promise<void> {
    const outcome = takeProviderOutcome(link);
    if (outcome?.errorMessage) this.notificationHandler.showError(outcome.errorMessage);
    // If the wizard hasn't gone on, no request is sent, and the step stays with what the user has
    // entered.
    if (outcome?.hasGoneOn) await this.requests.follow(outcome.key);
  }
}
