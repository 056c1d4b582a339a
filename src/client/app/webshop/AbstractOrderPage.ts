import type { CircleStatus } from '@/client/model/CircleStatus';
import { moveMoney } from '@/client/ui/frames/moveMoney';
import { nameMoney } from '@/client/ui/frames/nameMoney';
import { type Outcome, showOutcome, showUnknownOutcome } from '@/client/ui/frames/showOutcome';
import { Page } from '@/client/ui/Page';
import type { ActionButtonOptions } from '@/client/widgets/buttons/ActionButton';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Call } from '@/rest/ask';

/** Base of the pages on which the buyer agrees to pay for an order. */
export abstract class AbstractOrderPage extends Page {
  protected readonly credential = this.inputs.registerForm(new CredentialStep());

  /** The amount of the order, and the party that receives it. */
  protected abstract describeOrder(): Pick<Outcome, 'amount' | 'party'>;

  /** A button that opens the page where the user can check the status of the order. */
  protected abstract readonly lookUpButton: ActionButtonOptions;

  protected writeOnce<Request, Result>(
    call: Call<Request, Result>,
    parameters: NoInfer<Request>,
    findObstacle?: () => Promise<string | null>,
  ): Promise<Result> {
    const onUnknown = () => this.showUnknownOutcome();
    return moveMoney(this, call, parameters, { isOnce: true, findObstacle, onUnknown });
  }

  protected showUnknownOutcome(): void {
    showUnknownOutcome(this, this.credential, this.getOutcome());
  }

  /** Shows the outcome, which stays on screen if the next page fails to load. */
  protected showOutcome(status: CircleStatus, title: string): void {
    showOutcome(this, this.credential, { ...this.getOutcome(), status, title });
  }

  private getOutcome(): Omit<Outcome, 'status' | 'title'> {
    const { amount = '', party } = this.describeOrder();
    const name = nameMoney(amount, { to: party ? party.name : null });
    return { amount, party, name, next: this.lookUpButton, leave: () => this.navigation.back() };
  }
}
