import { CircleStatus } from '@/client/model/CircleStatus';
import { hideOutcome, type Outcome, showOutcome, showUnknownOutcome } from '@/client/ui/frames/showOutcome';
import { showUndelivered } from '@/client/ui/frames/showUndelivered';
import type { Page } from '@/client/ui/Page';
import { isRefusal } from '@/client/utils/decideOutcome';
import {
  deliverSiteAnswer,
  findSiteAnswer,
  isFinal,
  postponeAnswers,
} from '@/client/utils/deliverSiteAnswer';
import { withCountries } from '@/client/utils/entities/withCountries';
import { isLogout } from '@/client/utils/errorQueries';
import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { settleSiteAnswer } from '@/client/utils/store/siteVisits';
import { message } from '@/client/utils/text/TranslationHelper';
import { WizardsApi } from '@/rest/api/customization/WizardsApi';
import type { Call } from '@/rest/ask';
import { WizardActionEnum } from '@/rest/model/enums';
import { isAnswered, UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import type { WizardExecutionData } from '@/rest/model/operations/WizardExecutionData';
import { followExecution, isSameStep } from './followExecution';

/** The requests of a wizard's page. Whatever becomes of a response, the page then tells where the wizard stands. */
export class ExecutionRequests {
  /**
   * @param getShown the execution as the page shows it
   * @param show shows the next step, or the result
   */
  constructor(
    private readonly page: Page,
    private readonly getShown: () => WizardExecutionData,
    private readonly show: (execution: WizardExecutionData) => void,
  ) {}

  /**
   * Loads the execution with which the page opens. Null if that fails for now: the page then offers to try again, because
   * the link that has opened it, as after a visit to another site, is gone.
   */
  async resume(key: string): Promise<WizardExecutionData | null> {
    try {
      return await this.load(key);
    } catch (error) {
      if (!isRefusal(error)) {
        postponeAnswers();
        return null;
      }
      const answer = findSiteAnswer(key);
      if (!answer || !isFinal(error)) throw error;
      settleSiteAnswer(answer, 'refused');
      throw noteFailure(error, { isUnclear: true });
    }
  }

  /** What stands in place of a step that couldn't be loaded. */
  getUnloaded(key: string): Outcome {
    return {
      status: CircleStatus.WAITING,
      title: message('GENERAL.error.connection'),
      next: { key: 'UI.retry', onTap: () => this.catchUp(key) },
      leave: () => shell().navigation.back(),
    };
  }

  /** Shows where the wizard stands after a visit to an identity provider, which has led it on. */
  async follow(key: string): Promise<void> {
    try {
      await this.catchUp(key);
    } catch (error) {
      if (isLogout(error)) throw error;
      showOutcome(this.page, null, this.getUnloaded(key));
    }
  }

  /** Sends what leads the wizard on or back. */
  async advance<Request>(call: Call<Request, WizardExecutionData>, request: NoInfer<Request>): Promise<void> {
    const { page } = this;
    const shown = this.getShown();
    try {
      this.show(await page.write(() => followExecution(call(request), shown), {}));
    } catch (error) {
      if (!(error instanceof UnknownOutcomeException)) throw error;
      showUnknownOutcome(page, null, this.getUnloaded(shown.key ?? ''));
    }
  }

  /** If the server refuses to lead the wizard back, the only way back is to leave it. */
  async goBack(key: string): Promise<void> {
    try {
      await this.advance(WizardsApi.backWizardExecution, { key });
    } catch (error) {
      if (!isAnswered(error) || isLogout(error)) throw error;
      shell().navigation.back();
    }
  }

  /** If the step waits for another site and that has answered, passes the answer on to the server. */
  async deliverAnswer(): Promise<void> {
    const { page } = this;
    const shown = this.getShown();
    const { key = '', action } = shown;
    const answer = action === WizardActionEnum.EXTERNAL_REDIRECT ? findSiteAnswer(key) : undefined;
    if (!answer) return;
    const deliver = () => {
      const delivery = WizardsApi.runWizardCallback({ key, httpRequestData: answer.data });
      // A wizard that still waits, as after a cancelled payment, may get the same answer with another meaning.
      const isOver = (next: WizardExecutionData) => !isSameStep(next, shown);
      return followExecution(deliverSiteAnswer(answer, delivery, isOver), shown);
    };
    try {
      const execution = await page.write(deliver, {});
      // If only the response was lost, the answer is still stored.
      if (!isSameStep(execution, shown)) settleSiteAnswer(answer);
      this.show(execution);
    } catch (error) {
      if (isRefusal(error)) {
        hideOutcome(page);
        throw error;
      }
      if (findSiteAnswer(key)) showUndelivered(page, () => this.deliverAnswer());
      // The server has refused the answer, because it no longer has the wizard: trying again wouldn't help.
      else showUnknownOutcome(page, null, this.getUnloaded(key));
    }
  }

  private load(key: string): Promise<WizardExecutionData> {
    return this.page.load(withCountries(WizardsApi.getCurrentWizardExecution), { key });
  }

  private async catchUp(key: string): Promise<void> {
    const execution = await this.load(key);
    // If the server hasn't got the last step, the user can send it again as it was filled in.
    if (isSameStep(execution, this.getShown())) hideOutcome(this.page);
    else this.show(execution);
  }
}
