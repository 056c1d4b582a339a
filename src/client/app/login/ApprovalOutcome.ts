import { CircleStatus } from '@/client/model/CircleStatus';
import { getOperationApprovedKey } from '@/client/utils/compatibility/devices';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { CircleBox } from '@/client/widgets/display/CircleBox';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';

/** How long the waiting mark is shown before the result replaces it, in ms. */
const RESULT_DELAY = 750;

/** The large mark that says what became of an operation that the user approved or rejected. */
export class ApprovalOutcome extends DetailsHead {
  private readonly circle = new CircleBox();

  constructor() {
    super();
    this.show({ mark: this.circle });
    this.element.setAttribute('aria-live', 'polite');
    this.setVisible(false);
  }

  showWaiting(): void {
    this.setStatus(CircleStatus.WAITING, 'DEVICES.operationPending');
  }

  showApproved(): void {
    this.fadeTo(CircleStatus.ACCEPTED, getOperationApprovedKey());
  }

  showCanceled(key: PlainKey): void {
    this.fadeTo(CircleStatus.CANCELED, key);
  }

  private fadeTo(status: CircleStatus, key: PlainKey): void {
    const { classList } = this.circle.element;
    classList.add('fadeOut');
    setTimeout(() => {
      this.setStatus(status, key);
      classList.replace('fadeOut', 'fadeIn');
    }, RESULT_DELAY);
  }

  private setStatus(status: CircleStatus, key: PlainKey): void {
    this.circle.setStatusLabelResolver({ getText: () => message(key) });
    this.circle.setStatus(status);
    this.setVisible(true);
  }
}
