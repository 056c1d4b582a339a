import { getLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';
import { listenForConfirmationFeedback } from '@/client/utils/compatibility/devices';
import type { EventSourceHandlerRegistration } from '@/client/utils/push/PushNotifications';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { whileShown } from '@/client/widgets/core/whileShown';
import { DeviceConfirmationsApi } from '@/rest/api/access/DeviceConfirmationsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { neverSettles } from '@/utils/neverSettles';
import { ApprovalOutcome } from './ApprovalOutcome';

/** Lets the user approve or reject an operation, sends the decision, and shows the outcome. */
export class OperationApproval {
  readonly outcome = new ApprovalOutcome();
  readonly actions = new ActionPanel(
    { key: 'DEVICES.approve', onTap: () => this.approve() },
    { key: 'DEVICES.reject', isSecondary: true, onTap: () => this.reject() },
  );
  /** Older servers don't report whether the operation itself succeeded. */
  private readonly hasFeedback = !isOlderThan(13, 0);
  private feedback: EventSourceHandlerRegistration | null = null;
  /** The server has reported whether the operation succeeded. */
  private isOver = false;

  constructor(
    private readonly page: Page,
    private readonly id: string,
    private readonly signature: { readonly deviceId: string; readonly hmac: string },
    private readonly closeButton: ActionButton,
  ) {
    whileShown(this.actions.element, () => () => this.feedback?.removeHandler());
  }

  /** @param isApproved the user has already approved the operation by logging in */
  start(isApproved: boolean): void {
    if (this.hasFeedback)
      this.feedback = listenForConfirmationFeedback(this.id, (isDone) => this.onFeedback(isDone));
    if (isApproved) void this.approve();
  }

  private async approve(): Promise<void> {
    await this.send('approveDeviceConfirmation');
    if (!this.hasFeedback) this.outcome.showApproved();
  }

  private async reject(): Promise<void> {
    this.feedback?.removeHandler();
    await this.send('rejectDeviceConfirmation');
    this.outcome.showCanceled('DEVICES.operationRejected');
  }

  private async send(decision: 'approveDeviceConfirmation' | 'rejectDeviceConfirmation'): Promise<void> {
    this.endQuestion();
    this.outcome.showWaiting();
    try {
      const request = { id: this.id, deviceConfirmationActionParams: this.signature };
      await this.page.write(DeviceConfirmationsApi[decision], request, { checkAt: null });
    } catch (error) {
      // Only the response was lost.
      if (this.isOver) return;
      this.outcome.setVisible(false);
      // Show the error now: if it were thrown, the server's report could arrive before it is shown.
      shell().handleError(error);
      await neverSettles();
    }
  }

  private onFeedback(isSuccessful: boolean): void {
    this.isOver = true;
    this.feedback?.removeHandler();
    // Remove the warning that the approval may have been carried out.
    this.page.entry.doubt = null;
    getLayout().mainPanel.setPageActions(null);
    this.endQuestion();
    if (isSuccessful) {
      this.outcome.showApproved();
      return;
    }
    shell().notices.showError(message('DEVICES.error.deviceConfirmationFailed'));
    this.outcome.showCanceled('DEVICES.operationFailed');
  }

  private endQuestion(): void {
    this.actions.clear();
    this.actions.add(this.closeButton);
  }
}
