/*
 * Shows the feedback for a payment and lets the user give, answer or edit it. `createWidget` loads
 * the feedback, if there is one, and `loadRole` then picks a single role and loads its data. The
 * role decides which fields are editable, which deadline is announced and which request `save`
 * sends. If there is neither a rating nor a right to give one, only the payment is shown, with a
 * notice that explains why.
 */
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { Edited } from '@/rest/api/kinds';
import { type PaymentFeedbackEdit, PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { PaymentFeedback, PaymentFeedbackDataForGive } from '@/rest/model/messaging/PaymentFeedback';
import { isBlank } from '@/utils/MobileUtils';
import { createLevelField } from '../levelFields';
import { RatingDetailsPage } from '../RatingDetailsPage';

/** What the user does on this page. It's only one of these, even if the user is allowed to do several. */
type Role =
  | ({ readonly name: 'give' } & PaymentFeedbackDataForGive)
  | { readonly name: 'reply'; readonly deadline?: string }
  | { readonly name: 'edit'; readonly feedback?: PaymentFeedbackEdit }
  | { readonly name: 'view'; readonly deadline?: string; readonly feedback?: PaymentFeedback };

/** The values of the form: those that the user has changed replace the loaded ones. */
type Entered = Edited<Pick<PaymentFeedback, 'level' | 'comments' | 'replyComments' | 'managerComments'>>;

/** Shows a payment feedback. Only the fields that the user's role can save are editable. */
export class TransactionFeedbackDetailsPage extends RatingDetailsPage {
  protected override readonly title = 'REFERENCES.feedbackDetailsHeading';
  /**
   * Names the payment when giving a feedback. The base class has already set `id` when this line
   * runs, and `id` is used if there is no `transactionId`.
   */
  private readonly paymentKey = this.parameters.getText('transactionId') || this.id;
  /**
   * Set while the page is built, and shown by `onShown`.
   */
  private deadlineNotice: string | null = null;

  protected override async createWidget(): Promise<Content> {
    if (!this.paymentKey) throw new PageNotAvailableException('Neither a feedback nor a payment is named');
    // A page opened by `transactionId` alone has no feedback to load, so it goes on with null.
    const viewed = this.id ? await this.view() : null;
    const role = await this.loadRole(viewed);
    // Only these two roles contribute loaded feedback to the form. The feedback of the `edit` role
    // has another shape, with `giveComments` instead of `comments`, and is used in `save`.
    const proposed = role.name === 'give' || role.name === 'view' ? role.feedback : undefined;
    // What was viewed wins over the proposed values, which only fill in properties that the viewed
    // feedback doesn't have.
    const feedback = { ...proposed, ...viewed };
    // Nobody has rated the payment in time.
    if (role.name === 'view' && !viewed?.level && isBlank(feedback.comments)) {
      // The role has a deadline only if the data for giving was loaded. Without one, the notice
      // says that the feedback has been removed.
      this.deadlineNotice = role.deadline
        ? message('REFERENCES.daysToGiveFeedbackComment', formatMoment(role.deadline))
        : message('GENERAL.removedMeanwhile', message('REFERENCES.paymentFeedback'));
      return column(feedback.transaction && createPaymentBox(feedback.transaction));
    }
    this.deadlineNotice = getDeadlineNotice(role, feedback);
    // For a payment without a rating, the server may return an empty feedback. Without a level, it counts as new.
    return this.createForm(feedback, role, role.name === 'give' && !viewed?.level);
  }

  override onShown(): void {
    if (this.deadlineNotice) this.notificationHandler.showInfo(this.deadlineNotice);
  }

  /** Null for a payment that has no feedback yet. */
  private view(): Promise<PaymentFeedback | null> {
    // A missing feedback is no error here, because the `id` may stand for a payment. `loadRole`
    // then asks whether the user can give one.
    return this.load(PaymentFeedbacksApi.viewPaymentFeedback, { key: this.id }).catch(nullIfNotFound);
  }

  private async loadRole(viewed: PaymentFeedback | null): Promise<Role> {
    const key = this.id;
    // The order of the checks sets the priority: give, reply, edit, view. A user who may both
    // reply and edit gets the reply form, and can't change the rating there.
    if (!viewed || viewed.canGive) {
      const data = await this.load(PaymentFeedbacksApi.getPaymentFeedbacksDataForGive, {
        key: this.paymentKey,
      });
      // `name` comes last so that nothing in the loaded data can replace it. If a feedback was
      // viewed, `canGive` is already known to be set. Otherwise the loaded data decides between
      // `give` and `view`.
      return { ...data, name: viewed || data.canGive ? 'give' : 'view' };
    }
    if (viewed.canReply)
      return {
        ...(await this.load(PaymentFeedbacksApi.getPaymentFeedbacksDataForReply, { key })),
        name: 'reply',
      };
    if (viewed.canEdit)
      return {
        ...(await this.load(PaymentFeedbacksApi.getPaymentFeedbackDataForEdit, { key })),
        name: 'edit',
      };
    // No data is loaded for this role, so it has neither a deadline nor a proposed feedback.
    return { name: 'view' };
  }

  private createForm(feedback: PaymentFeedback, role: Role, isNew: boolean): Content {
    const edits = role.name === 'edit';
    const replies = role.name === 'reply';
    // `give` and `edit` open the rating itself, with required comments. `reply` opens only the
    // reply, and `view` opens nothing.
    const rates = edits || role.name === 'give';
    // Also applies to the reply field unless the role is `reply`. An editor may thus leave both
    // the reply and the remark empty, while someone who replies has to enter a text.
    const remarkUse = edits ? 'optional' : 'readOnly';
    const level = this.inputs.registerField(createLevelField(feedback.level, rates), 'level');
    const comments = this.createTextArea(
      'REFERENCES.comments',
      'comments',
      feedback.comments,
      rates ? 'required' : 'readOnly',
    );
    const reply = this.createTextArea(
      'REFERENCES.reply',
      'replyComments',
      feedback.replyComments,
      replies ? 'required' : remarkUse,
    );
    const remark = this.createTextArea(
      'REFERENCES.administrationComments',
      'managerComments',
      feedback.managerComments,
      remarkUse,
    );
    // Someone who can write a reply sees the field even if it's empty. For others it appears only
    // with a text.
    const showsReply = replies || edits || !isBlank(feedback.replyComments);
    // A remark without a date is shown only to users who can edit the feedback. Once it has a
    // date, everyone who sees the form sees it.
    const showsRemark =
      edits || !!feedback.managerCommentsDate || (feedback.canEdit && !isBlank(feedback.managerComments));
    // A new feedback has no stored values to keep. The level and comments in its form are at most
    // a proposal.
    if (!isNew) keepStored(level, comments, reply, remark);
    // Starts from the loaded feedback, so fields that the user hasn't changed keep their values in
    // the request.
    const save = () =>
      this.save(role, {
        ...feedback,
        ...readChanged({ level, comments, replyComments: reply, managerComments: remark }),
      });
    // Offered whenever the feedback can be edited, which includes the `reply` role and not just
    // `edit`.
    const remove = () =>
      this.finish(PaymentFeedbacksApi.removePaymentFeedback, { key: this.id }, 'REFERENCES.feedbackRemoved');
    return column(
      feedback.transaction && createPaymentBox(feedback.transaction),
      new FormPanel(
        createDate('REFERENCES.feedbackDate', feedback.date),
        level,
        comments,
        showsReply && createDate('REFERENCES.replyDate', feedback.replyCommentsDate),
        showsReply && reply,
        showsRemark && createDate('REFERENCES.administrationCommentsDate', feedback.managerCommentsDate),
        showsRemark && remark,
      ),
      role.name !== 'view' &&
        this.createActions(
          save,
          feedback.canEdit && { question: 'REFERENCES.removeFeedbackConfirm', remove },
        ),
    );
  }

  private async save(
    role: Role,
    { level, comments, replyComments, managerComments }: Entered,
  ): Promise<void> {
    // Clears the notice and the marks of an earlier attempt before the new one sets its own.
    this.notificationHandler.hideNotice();
    this.inputs.clearValidationMarks();
    if (role.name === 'give') {
      // The request is addressed by the payment, while the other roles use the feedback's `id`.
      // The entered values come after the spread, so they replace the proposed ones.
      const request = { key: this.paymentKey, paymentFeedbackGive: { ...role.feedback, comments, level } };
      await this.finish(
        PaymentFeedbacksApi.givePaymentFeedback,
        request,
        'REFERENCES.feedbackGivenSuccessfully',
      );
    } else if (role.name === 'edit') {
      // Each entered value falls back to the stored one if it is null or undefined. An empty
      // string isn't replaced by `??` and would be sent as it is. The comments change their name
      // here: `comments` in the form is `giveComments` in the request.
      const stored = role.feedback;
      const paymentFeedbackEdit = {
        ...stored,
        giveComments: comments ?? stored?.giveComments,
        level: level ?? stored?.level,
        managerComments: managerComments ?? stored?.managerComments,
        replyComments: replyComments ?? stored?.replyComments,
      };
      await this.finish(
        PaymentFeedbacksApi.updatePaymentFeedback,
        { key: this.id, paymentFeedbackEdit },
        'REFERENCES.feedbackSavedSuccessfully',
      );
    } else if (!replyComments || isBlank(replyComments)) {
      // Reached with the `reply` role, since `view` has no save button. A reply of blanks only is
      // refused here and never sent.
      this.inputs.refuseField(
        'replyComments',
        message('GENERAL.error.required', message('REFERENCES.reply')),
      );
    } else {
      await this.finish(
        PaymentFeedbacksApi.replyPaymentFeedback,
        { key: this.id, body: replyComments },
        'REFERENCES.feedbackRepliedSuccessfully',
      );
    }
  }
}

/**
 * Null without a date, so the form has no empty date line, for example above a reply that is still
 * being written.
 */
function createDate(label: PlainKey, date: string | undefined): Content | null {
  if (!date) return null;
  const field = new TextField(message(label));
  field.setValue(formatMoment(date));
  field.setReadOnly(true);
  return field;
}

function createPaymentBox(payment: Transaction): DetailsBox {
  return new DetailsBox({ title: message('PAYMENTS.paymentDetails') })
    .addRows(
      [message('PAYMENTS.date'), formatMoment(payment.date)],
      [message('PAYMENTS.amount'), formatMoney(payment.currency, payment.amount)],
      [message('PAYMENTS.from'), formatter().formatDisplayName(payment.from?.user)],
      [message('PAYMENTS.to'), formatter().formatDisplayName(payment.to?.user)],
    )
    .addNote(payment.description);
}

/**
 * Only giving and replying have a deadline to announce. The roles `edit` and `view` get no notice.
 */
function getDeadlineNotice(role: Role, { comments }: PaymentFeedback): string | null {
  if (role.name !== 'give' && role.name !== 'reply') return null;
  const deadline = formatMoment(role.deadline);
  // Comments that already exist mean that the user is changing a rating, so the text speaks of
  // changing and not of giving.
  if (role.name === 'give')
    return message(
      isBlank(comments) ? 'REFERENCES.daysToGiveFeedbackComment' : 'REFERENCES.daysToChangeFeedbackComment',
      deadline,
    );
  // A reply may have no deadline. The notice then says that the time is unlimited.
  return deadline
    ? message('REFERENCES.daysToReplyFeedbackComment', deadline)
    : message('REFERENCES.daysToReplyFeedbackCommentUnlimited');
}
