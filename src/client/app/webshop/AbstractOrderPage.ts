import type { CircleStatus } from '@/client/model/CircleStatus';
import { createMoneySubject } from '@/client/ui/frames/createMoneySubject';
import { moveMoney } from '@/client/ui/frames/moveMoney';
import { type Outcome, showOutcome, showUnknownOutcome } from '@/client/ui/frames/showOutcome';
import { Page } from '@/client/ui/Page';
import type { Subject } from '@/client/utils/Subject';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Call } from '@/rest/ask';

interface OrderOptions {
  readonly findObstacle?: () => Promise<string | null>;
  readonly subject?: Subject;
}

/** Base of the pages on which the buyer agrees to pay for an order. */
export abstract class AbstractOrderPage extends Page {
  protected readonly credential = this.inputs.registerForm(new CredentialStep());

  /** The amount of the order, and the party that receives it. */
  protected abstract describeOrder(): Pick<Outcome, 'amount' | 'party'>;

  /** A button that opens the page where the user can check the status of the order. */
  protected abstract createLookUpButton(): ActionButton;

  protected writeOnce<Request, Result>(
    call: Call<Request, Result>,
    parameters: NoInfer<Request>,
    lateNotice: string,
    { findObstacle, subject = this.createSubject() }: OrderOptions = {},
  ): Promise<Result> {
    const onUnknown = () => this.showUnknownOutcome(subject);
    return moveMoney(this, call, parameters, { isOnce: true, findObstacle, lateNotice, subject, onUnknown });
  }

  protected createSubject(): Subject {
    const { amount = '', party } = this.describeOrder();
    return createMoneySubject(amount, { to: party ? party.name : null });
  }

  protected showUnknownOutcome(subject: Subject): void {
    showUnknownOutcome(this, this.credential, { ...this.getOutcome(), subject });
  }

  /** Shows the outcome, which stays on screen if the next page fails to load. */
  protected showOutcome(status: CircleStatus, title: string): void {
    showOutcome(this, this.credential, { ...this.getOutcome(), status, title });
  }

  private getOutcome(): Omit<Outcome, 'status' | 'title'> {
    const leave = () => this.navigation.back();
    return { ...this.describeOrder(), next: this.createLookUpButton(), leave };
  }
}
