/*
 * Lets a second phone decide on an operation. `start` registers for push events and creates a
 * confirmation, whose QR code is shown once the server has answered. The decision comes by push,
 * or by `check` when pushes may have been missed, and both lead to `processConfirmation`.
 * `pending` is the confirmation still waiting for a decision, and clearing it makes late or
 * repeated answers harmless. After a rejection, an expiry or a failure the image offers a reload,
 * which creates a new confirmation.
 */
import { askPatiently } from '@/client/utils/askPatiently';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { shell } from '@/client/utils/shell';
import { toText } from '@/client/utils/store/values';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import type { DeviceConfirmation } from '@/rest/model/access/DeviceConfirmation';
import { DeviceConfirmationStatusEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { isBlank } from '@/utils/MobileUtils';
import { createTitle } from '../createTitle';
import type { DeviceConfirmationHandler, QrConfirmation } from './DeviceConfirmationHandler';
import { QrConfirmationImage } from './QrConfirmationImage';

/** Shows a confirmation as a QR code, and waits until the trusted phone approves or rejects it. */
export class DevicePart extends AbstractWidget {
  /**
   * Set from the approval until `stop` or the next confirmation, so that the operation run by
   * `onApproved` can use it.
   */
  approvedId: string | null = null;
  private readonly label = createTitle(message('DEVICES.scanQrToConfirm'));
  private readonly image = new QrConfirmationImage();
  private readonly turn = new Turn();
  /**
   * Kept as a promise so that `stop` can delete a confirmation even if its id hasn't arrived yet.
   * Null once it is decided or expired, as there is nothing left to delete.
   */
  private creation: Promise<QrConfirmation> | null = null;
  private pending: QrConfirmation | null = null;
  private registrations: readonly { removeHandler(): void }[] = [];

  constructor(
    private readonly handler: DeviceConfirmationHandler,
    private readonly onApproved: () => Promise<void>,
  ) {
    super();
    this.label.addStyleName('textClip');
    // Makes screen readers announce a changed label, such as a rejection.
    this.label.element.setAttribute('role', 'status');
    this.image.addReloadHandler(() => void this.createConfirmation());
    this.initWidget(createBlock('', this.label, this.image));
    this.setVisible(false);
  }

  start(): void {
    // Existing registrations mean that the part is running, so a second call does nothing until
    // `stop`.
    if (this.registrations.length > 0) return;
    this.registrations = [
      PushNotifications.addHandler('deviceConfirmation', (event) =>
        this.processConfirmation({
          id: toText(event.id) ?? undefined,
          status: JsonHelper.getEnum(event, DeviceConfirmationStatusEnum, 'status') ?? undefined,
        }),
      ),
      PushNotifications.addCatchUpHandler(
        () => this.check(),
        () => this.pending !== null,
      ),
    ];
    void this.createConfirmation();
  }

  /** Deletes the confirmation on the server. An approval that arrives later is ignored. */
  stop(): void {
    // Taken before the fields are cleared, because the deletion below still needs it.
    const { creation } = this;
    this.creation = null;
    this.pending = null;
    this.approvedId = null;
    this.turn.renew();
    for (const registration of this.registrations) registration.removeHandler();
    this.registrations = [];
    // An error is ignored, because a confirmation that isn't deleted expires by itself.
    creation
      ?.then((confirmation) => isBlank(confirmation.id) || this.handler.deleteConfirmation(confirmation))
      .catch(() => {});
  }

  /**
   * Only a decision on the code now shown counts: with 'a' pending, an approval of 'b' is ignored,
   * and so is a status other than approved or rejected. `pending` is cleared before the approval
   * is handled, so the same event arriving twice runs the operation once.
   */
  processConfirmation({ id, status }: DeviceConfirmation): void {
    const isApproved = status === 'approved';
    if (!this.pending || this.pending.id !== id) return;
    if (!isApproved && status !== 'rejected') return;
    this.creation = null;
    this.pending = null;
    if (isApproved) void this.approve(id);
    else {
      this.label.setText(message('DEVICES.confirmationRejected'));
      this.image.setReload(true);
    }
  }

  /**
   * An error of the operation still reaches the caller, as `finally` doesn't catch it. If `stop`
   * ran meanwhile, the id no longer matches and no reload is offered.
   */
  private async approve(id: string): Promise<void> {
    this.approvedId = id;
    try {
      await this.onApproved();
    } finally {
      // If the page is still open, the operation failed, and trying again needs a new code.
      if (this.approvedId === id && !shell().navigation.switching) this.image.setReload(true);
    }
  }

  private async createConfirmation(): Promise<void> {
    this.approvedId = null;
    this.label.setText(message('DEVICES.scanQrToConfirm'));
    this.image.setReload(false);
    this.image.clear();
    // Stored before the wait, so that `stop` finds it while the request is still running.
    this.creation = this.handler.createConfirmation();
    try {
      this.pending = await this.turn.wait(this.creation, true);
    } catch (error) {
      this.image.setReload(true);
      throw error;
    }
    this.image.load(this.handler.getQrCodeUrl(this.pending));
  }

  private async check(): Promise<void> {
    const { pending } = this;
    if (!pending) return;
    // The wrapping object tells a confirmation that wasn't found, which is null inside it, from
    // getting no answer at all.
    const answer = await askPatiently(this.turn, async () => ({
      confirmation: await this.handler.checkConfirmation(pending).catch(nullIfNotFound),
    }));
    // While the request ran, the confirmation may have been decided, stopped or replaced; then
    // this answer is out of date.
    if (!answer || this.pending !== pending) return;
    if (answer.confirmation) {
      this.processConfirmation(answer.confirmation);
      return;
    }
    // The server has dropped the confirmation, because nobody answered it in time.
    this.creation = null;
    this.pending = null;
    this.image.setReload(true);
  }
}
