import { CircleStatus } from '@/client/model/CircleStatus';
import { CHECK_PAYMENT, createOutcome, replaceWithOutcome } from '@/client/ui/frames/createOutcome';
import { Page } from '@/client/ui/Page';
import { withoutWayBack } from '@/client/ui/withoutWayBack';
import { isRefusal } from '@/client/utils/errorQueries';
import { message } from '@/client/utils/text/TranslationHelper';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { DetailsHeadOptions } from '@/client/widgets/display/DetailsHead';
import type { Call } from '@/rest/ask';
import { neverSettles } from '@/utils/neverSettles';

/** Base of the pages on which the buyer commits money to an order. It's sent once, and its outcome is always told. */
export abstract class AbstractOrderPage extends Page {
  protected credential = new CredentialStep();

  /** Who gets how much. */
  protected abstract describeOrder(): Pick<DetailsHeadOptions, 'amount' | 'party'>;

  /** Leads to where the server tells how the order stands. */
  protected abstract createLookUpButton(): ActionButton;

  /** Only the server's own refusal leaves the page as it is, for another try. */
  protected async writeOnce<Request, Result>(
    call: Call<Request, Result>,
    parameters: NoInfer<Request>,
    lateNotice: string,
  ): Promise<Result> {
    if (!this.canWrite()) return neverSettles();
    this.notificationHandler.hideNotice();
    try {
      return await withoutWayBack(this.write(call, parameters, { lateNotice }));
    } catch (error) {
      if (isRefusal(error)) throw error;
      const text = message(CHECK_PAYMENT);
      this.navigation.markKeptPagesForUpdate();
      this.showOutcome(CircleStatus.WAITING, text);
      if (this.layout.isTurnOf(this)) throw error;
      this.notificationHandler.showWarning(`${text}: ${this.describeOrder().amount}`);
      return neverSettles();
    }
  }

  /** What stays on screen when the answer is lost or the next page fails to load. */
  protected showOutcome(status: CircleStatus, title: string): void {
    const outcome = createOutcome(status, { title, ...this.describeOrder() }, this.createLookUpButton());
    replaceWithOutcome(this, this.credential, outcome);
    if (this.layout.isTurnOf(this)) this.navigation.setBackAction(null);
  }
}
