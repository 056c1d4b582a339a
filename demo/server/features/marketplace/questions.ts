/*
 * Handles questions about ads, from asking to answering or deleting. A question is open until it
 * has an answer; after that it can be neither answered again nor deleted here. Asking notifies the
 * owner of the ad, and answering notifies the asker. Each route checks the member's rights before
 * it changes anything.
 */
import { AdQuestionsApi } from '@/rest/api/marketplace/AdQuestionsApi';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { getByKey } from '../../bank/search';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import { permit } from '../../http/refusals';
import { requiredText } from '../../http/Validation';
import type { Question } from './Market';
import { kindOf, Market } from './Market';
import { getAdFor } from './rights';
import { questionView } from './views';

export const questions: Feature = (bank, routes) => {
  const market = bank.use(Market);
  const get = (id: string) => getByKey(market.questions, id, 'AdQuestion');
  // The two sides of a question: its asker, and whoever may act for the owner of the ad.
  const isParty = ({ ad, asker }: Question, member: Member) =>
    asker === member || mayActFor(member, ad.owner);

  routes.on(AdQuestionsApi.createAdQuestion, ({ ad: key, body }, context) => {
    const ad = getAdFor(context, key, 'canAsk');
    const question = {
      id: bank.nextId(),
      ad,
      asker: context.member,
      text: requiredText('question', 'Question', body),
      date: new Date(),
    };
    market.questions.add(question);
    // This notification leads to the question, so that the owner can answer it. The one about an
    // answer leads to the ad.
    bank.notifications.send(ad.owner, {
      type: 'adQuestionCreated',
      subject: `A question about "${ad.name}"`,
      message: question.text,
      entityType: 'adQuestion',
      entityId: question.id,
      relatedUser: question.asker,
    });
    return question.id;
  });

  routes.on(AdQuestionsApi.getAdQuestion, ({ id }, { member }) => {
    permit(isParty(get(id), member));
    return questionView(get(id));
  });

  routes.on(AdQuestionsApi.searchUnansweredAdQuestions, (query, { actFor }) => {
    const owner = actFor(query.user);
    const open = [...market.questions].filter(
      ({ ad, answer }) => ad.owner === owner && !answer && (!query.kind || kindOf(ad) === query.kind),
    );
    // Questions are kept in the order they were added, so reversing puts the newest first. The
    // spread and filter above made a new array, so the market's own order isn't touched.
    return paged(open.reverse(), query, questionView);
  });

  routes.on(AdQuestionsApi.answerAdQuestion, ({ id, body }, { member }) => {
    const question = get(id);
    const { ad, asker } = question;
    // Refuses a second answer, which would replace the one that the asker has been notified of.
    permit(mayActFor(member, ad.owner) && !question.answer);
    question.answer = { text: requiredText('answer', 'Answer', body), date: new Date() };
    bank.notifications.send(asker, {
      type: 'adQuestionAnswered',
      subject: `An answer about "${ad.name}"`,
      message: question.answer.text,
      entityType: 'marketplace',
      entityId: ad.id,
      relatedUser: ad.owner,
    });
  });

  routes.on(AdQuestionsApi.deleteAdQuestion, ({ id }, { member }) => {
    const question = get(id);
    permit(isParty(question, member) && !question.answer);
    market.questions.delete(question);
  });
};
