/*
 * Connects the feedback store to the API: searching, giving, replying, editing by administrators
 * and ignoring users. Giving creates a feedback or changes the one that exists, a reply then
 * closes it for the payer, and an administrator can still rewrite all its texts or remove it. Each
 * step checks its permission on the server, whatever the `can...` flags told the client before.
 * Giving and replying notify the other party, while an administrator's edit is silent.
 */
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import type { NotificationTypeEnum } from '@/rest/model/enums';
import type { PaymentFeedback } from '@/rest/model/messaging/PaymentFeedback';
import type { Context } from '../../bank/Context';
import { iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { accountView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import { found, permit } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { transactionRow } from '../transactions/rows';
import { Transactions } from '../transactions/Transactions';
import { transactionSummary } from '../transactions/transactionSummary';
import { deadlineOf, type Feedback, Feedbacks, isRateable } from './Feedbacks';
import {
  dataForSearch,
  ratingsOf,
  readRating,
  scoreOf,
  searchRatings,
  statisticsOf,
  takesPart,
} from './ratings';

const isAdministrator = ({ role }: Member) => role === 'administrator';
/**
 * Only the receiver can reply, and only once.
 */
const mayReply = (member: Member, { to, reply }: Feedback) => member === to && !reply;

/**
 * The three permissions at the end depend on who is looking, so a view made for one member must
 * not be reused for another.
 */
function feedbackView({ bank, member }: Context, feedback: Feedback): PaymentFeedback {
  const { date, level, comments, reply, remark, payment } = feedback;
  return {
    date: iso(date),
    level,
    comments,
    replyComments: reply?.text,
    replyCommentsDate: reply && iso(reply.date),
    managerComments: remark?.text,
    managerCommentsDate: remark && iso(remark.date),
    transaction: {
      ...transactionSummary(bank, payment),
      from: accountView(payment.from),
      to: accountView(payment.to),
    },
    canGive: bank.use(Feedbacks).mayGive(member, payment),
    canReply: mayReply(member, feedback),
    canEdit: isAdministrator(member),
  };
}

/** Returns `former` if the text is unchanged, so that it keeps its date. */
function rewrite(former: Feedback['reply'], text: string | null | undefined): Feedback['reply'] {
  // Missing or blank text removes the entry. Otherwise the text is compared and stored untrimmed,
  // so an added space already counts as a change and brings a new date.
  if (!text?.trim()) return undefined;
  return text === former?.text ? former : { text, date: new Date() };
}

export const paymentFeedbacks: Feature = (bank, routes) => {
  const { views, members } = bank;
  // Looked up at each use, not once during setup: creating `Feedbacks` reads the payments of a
  // member, so it has to wait until those are there.
  const store = () => bank.use(Feedbacks);
  const get = (key: string) => found(store().find(key), 'PaymentFeedback');
  // The key can be the id of a feedback, of a payment that has one, or of a payment that nobody
  // has rated yet. Only the last case reaches the transactions.
  const paymentOf = (key: string) => store().find(key)?.payment ?? bank.use(Transactions).get(key, 'payment');
  // The role is checked before the lookup, so other members get the same refusal whether or not
  // the key exists.
  const getEditable = (key: string, { member }: Context) => {
    permit(isAdministrator(member));
    return get(key);
  };
  const tell = (
    member: Member,
    type: NotificationTypeEnum,
    subject: string,
    { id }: Feedback,
    by: Member,
    text: string,
  ) =>
    bank.notifications.send(member, {
      type,
      subject,
      message: `${by.name}: ${text}`,
      entityType: 'feedback',
      entityId: id,
      relatedUser: by,
    });

  views.permissions.add((member) => ({
    paymentFeedbacks: { give: takesPart(member), receive: takesPart(member) },
  }));
  // Without a direction, `ratingsOf` takes the received ratings, so the profile shows what others
  // think of the user.
  views.profile.add((user) => takesPart(user) && { paymentFeedbacks: scoreOf(ratingsOf(store().all, user)) });
  // Adds nothing for guests or for transactions that can't be rated. `feedback` is undefined until
  // the payment has one, while `give` can be true before and after that.
  views.transaction.add(({ id }, { session }) => {
    const payment = bank.use(Transactions).find(id);
    if (!session || !payment || !isRateable(payment)) return {};
    const feedback = store().find(id);
    return {
      feedback: feedback && { id: feedback.id },
      feedbackPermissions: { give: store().mayGive(session.member, payment) },
    };
  });

  routes.on(PaymentFeedbacksApi.getPaymentFeedbacksDataForSearch, (query, { user }) => {
    permit(takesPart(user(query.user)));
    return dataForSearch(bank);
  });
  routes.on(PaymentFeedbacksApi.getPaymentFeedbackStatistics, (query, { user }) =>
    statisticsOf(ratingsOf(store().all, user(query.user), query.direction)),
  );
  routes.on(PaymentFeedbacksApi.searchPaymentFeedbacks, (query, { user }) =>
    searchRatings(store().all, user(query.user), query),
  );
  // The payer may be somebody whom the asker manages. Deadline, ignored users and rows all go by
  // the payer, not by the asker.
  routes.on(PaymentFeedbacksApi.searchPaymentAwaitingFeedback, (query, { managed }) => {
    const payer = managed(query.user);
    return paged(store().awaitedFrom(payer), query, (payment) => transactionRow(bank, payment, payer));
  });
  routes.on(PaymentFeedbacksApi.viewPaymentFeedback, ({ key }, context) => feedbackView(context, get(key)));

  // The payer gets an answer even after the deadline or a reply; `canGive` is false then. A
  // payment without feedback gives an empty level and comments.
  routes.on(PaymentFeedbacksApi.getPaymentFeedbacksDataForGive, ({ key }, { member }) => {
    const payment = paymentOf(key);
    permit(payment.from.owner === member);
    const { level, comments } = store().find(key) ?? {};
    return {
      canGive: store().mayGive(member, payment),
      deadline: iso(deadlineOf(payment)),
      feedback: { level, comments },
    };
  });
  routes.on(
    PaymentFeedbacksApi.givePaymentFeedback,
    ({ key, paymentFeedbackGive: { level, comments } }, { member }) => {
      const payment = paymentOf(key);
      permit(store().mayGive(member, payment));
      // Invalid input is refused here, before anything is stored or changed.
      const rating = { ...readRating(level, comments), date: new Date() };
      const former = store().find(key);
      // Changing the former object keeps its id, payment and administrator's remark, and gives it
      // today's date. Calling `add` instead would leave two feedbacks for one payment.
      const feedback = former ? Object.assign(former, rating) : store().add(payment, rating);
      tell(
        feedback.to,
        former ? 'feedbackChanged' : 'feedbackCreated',
        'Feedback received',
        feedback,
        member,
        rating.comments,
      );
    },
  );
  routes.on(PaymentFeedbacksApi.getPaymentFeedbacksDataForReply, ({ key }, { member }) => {
    permit(mayReply(member, get(key)));
    return {};
  });
  routes.on(PaymentFeedbacksApi.replyPaymentFeedback, ({ key, body }, { member }) => {
    const feedback = get(key);
    permit(mayReply(member, feedback));
    // There is no former text to keep, so a reply always gets the current date. A blank body gives
    // undefined, which leaves the feedback without a reply, and the receiver can try again after
    // the error.
    feedback.reply = rewrite(undefined, body);
    if (!feedback.reply) throw invalid('replyComments', 'Reply is required.');
    tell(feedback.from, 'feedbackReplyCreated', 'Feedback answered', feedback, member, body);
  });
  routes.on(PaymentFeedbacksApi.getPaymentFeedbackDataForEdit, ({ key }, context) => {
    const { level, comments, reply, remark } = getEditable(key, context);
    return {
      feedback: { level, giveComments: comments, replyComments: reply?.text, managerComments: remark?.text },
    };
  });
  // The feedback keeps its own date, since `readRating` returns only level and comments. Leaving
  // out the reply deletes it, after which the receiver can reply again and the payer can change
  // the rating if the deadline hasn't passed.
  routes.on(PaymentFeedbacksApi.updatePaymentFeedback, ({ key, paymentFeedbackEdit: sent }, context) => {
    const feedback = getEditable(key, context);
    Object.assign(feedback, readRating(sent.level, sent.giveComments));
    feedback.reply = rewrite(feedback.reply, sent.replyComments);
    feedback.remark = rewrite(feedback.remark, sent.managerComments);
  });
  // `void` drops the boolean that `delete` returns, so it doesn't become the response.
  routes.on(
    PaymentFeedbacksApi.removePaymentFeedback,
    ({ key }, context) => void store().all.delete(getEditable(key, context)),
  );

  routes.on(PaymentFeedbacksApi.listPaymentFeedbackIgnoredUsers, ({ user }, { managed }) =>
    [...store().ignoredBy(managed(user))].map(userView),
  );
  // Ignoring a user twice has no further effect, because the users are kept in a set. It only
  // shortens the list of awaited feedbacks: `mayGive` doesn't look at it, so the payment can still
  // be rated.
  routes.on(PaymentFeedbacksApi.addPaymentFeedbackIgnoredUser, ({ user, body }, { managed }) => {
    store().ignoredBy(managed(user)).add(members.get(body));
  });
  routes.on(PaymentFeedbacksApi.removePaymentFeedbackIgnoredUser, ({ user, ignored }, { managed }) => {
    store().ignoredBy(managed(user)).delete(members.get(ignored));
  });
};
