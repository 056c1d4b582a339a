/*
 * Drives the application in a browser against the demo bank, through references between users and
 * feedback on payments. Each test starts its own application, acts through labels and notices as a
 * user would, and compares the screen with what the bank holds. The steps of a test depend on
 * their order: a record that one user creates is what the next steps change, answer or remove.
 * Some server answers are set as a fault for a path, so that a page meets a state that the bank is
 * not in.
 */
import { expect, it } from 'vitest';
import { daysAgo } from '../demo/server/bank/dates';
import { Feedbacks } from '../demo/server/features/references/Feedbacks';
import { pay } from '../demo/server/features/transactions/payments';
import { type App, journey } from './journey';
import { accountOf } from './journey/paying';
import { titlesOf } from './journey/rows';

const { start } = journey();

/**
 * The tests take 0 as proof that a page shows a record without letting the user edit it.
 */
const openAreas = (app: App) => app.content.locator('textarea').count();

/**
 * Serves the page of a reference as well as that of a feedback, which must be open already. It
 * ends with the tap on Save, so the caller has to wait for a notice or a page to learn the
 * outcome.
 */
async function rate(app: App, level: string, comments: string): Promise<void> {
  await app.choose('Level', level);
  await app.fill('Comments', comments);
  await app.tap('Save');
}

async function remove(app: App): Promise<void> {
  await app.tap('Remove');
  await app.tap(app.popup.getByRole('button', { name: /Confirm|Yes/ }));
}

it('gives, finds, changes and removes a reference', async () => {
  const app = await start({ as: 'demo', version: '4.13' });
  const ben = app.server.bank.members.get('ben');
  // Without an id these pages have no record to show, so they must give a notice and lead back to
  // HOME.
  for (const anchor of ['REFERENCE_DETAILS', 'FEEDBACK_DETAILS', 'VIEW_MESSAGE'] as const) {
    await app.beginToOpen(anchor);
    await app.seeNotice('is not available');
    await app.until('HOME');
  }
  await app.open('REFERENCE_DETAILS', { id: '404404', userId: ben.id });
  await app.see('Set reference', 'Ben Okafor', 'Neutral');
  // The refused save leaves the form open, and the next step fills in that same form. The comments
  // then contain markup, which the search has to show literally, tags included.
  await app.tap('Save');
  await app.seeNotice('Comments is required');
  await rate(app, 'Bad', '<i>Late</i>');
  await app.seeNotice('Reference saved successfully');
  await app.open('REFERENCES_SEARCH', { userId: ben.id });
  await app.see('3.7', 'based on 3 ratings', '<i>Late</i>');

  await app.open('REFERENCES_SEARCH');
  await app.see('References received', '4.4');
  await app.screenshot('references');
  await app.tap('Anna Lindqvist');
  await app.see('Reference details');
  await app.screenshot('reference');
  expect([await openAreas(app), await app.button('Save').count()]).toEqual([0, 0]);
  await app.back();
  await app.tap(app.content.locator('.filterButton'));
  await app.tap('Given');
  await app.tap('Last 30 days');
  await app.screenshot('reference-filters');
  await app.tap('Search');
  await app.see('References given');
  await expect.poll(() => titlesOf(app)).toEqual(['Ben Okafor', 'Corner Bakery']);
  const score = app.content.locator('.overall');
  // Kept to be compared after the change from Bad to Good. The list loads again after the return,
  // hence the polling below.
  const before = await score.innerText();
  await app.tap('Ben Okafor');
  await rate(app, 'Good', 'Came after all');
  await app.until('REFERENCES_SEARCH');
  await expect.poll(() => score.innerText()).not.toBe(before);
  await app.tap('Came after all');
  await app.until('REFERENCE_DETAILS');
  await app.screenshot('reference-edit');
  await remove(app);
  await app.seeNotice('The reference has been removed');
  await expect.poll(() => titlesOf(app)).toEqual(['Corner Bakery']);
  // The score must be final before it is read. The new search then fetches it again: an equal
  // value proves that the removal had already updated the score on the screen.
  await app.untilQuiet();
  const shown = await score.innerText();
  await app.tap(app.content.locator('.filterButton'));
  await app.tap('Search');
  await app.untilQuiet();
  expect(await score.innerText()).toBe(shown);
});

it('takes a feedback from the payer to the receiver and the administration', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const payment = pay(bank, {
    from: accountOf(app, 'demo'),
    to: accountOf(app, 'ben'),
    amount: '12.00',
    description: 'Fence',
  });
  // Looks the feedback up anew at each call, by the id of its payment, so it also notices a
  // removal.
  const stored = () => bank.use(Feedbacks).find(payment.id);
  await app.open('FEEDBACKS');
  await app.screenshot('feedbacks');
  await app.tap('Payments awaiting feedback');
  await app.tap('Fence');
  await app.seeNotice('You can give feedback until');
  await rate(app, 'Bad', 'Crooked');
  await app.seeNotice('Feedback given successfully');
  // A payment that has its feedback must leave the list of those that still wait for one.
  expect(await app.content.getByText('Fence', { exact: true }).count()).toBe(0);
  await app.open('FEEDBACK_DETAILS', { id: payment.id });
  await app.seeNotice('You can still change your feedback');
  await app.screenshot('feedback-change');
  await rate(app, 'Neutral', 'A little crooked');
  await app.seeNotice('Feedback given successfully');

  await app.logIn('ben');
  await app.open('NOTIFICATIONS');
  await app.tap('Feedback received');
  await app.seeNotice('You can give a reply anytime');
  await app.tap('Save');
  await app.seeNotice('Reply is required');
  await app.fill('Reply', 'I will straighten it');
  await app.tap('Save');
  await app.seeNotice('Feedback replied successfully');
  await app.open('FEEDBACKS_SEARCH');
  await app.see('Feedback received');
  await app.screenshot('feedback-search');
  await app.tap('A little crooked');
  await app.see('I will straighten it');
  await app.screenshot('feedback-view');
  expect(await openAreas(app)).toBe(0);

  await app.logIn('admin');
  await app.open('FEEDBACK_DETAILS', { id: payment.id });
  // The remark goes in first, because rate ends with Save and both have to be sent together.
  await app.fill('Administration comments', 'Settled');
  await rate(app, 'Good', 'Straight now');
  await app.seeNotice('Feedback saved successfully');
  expect(stored()).toMatchObject({
    level: 'good',
    comments: 'Straight now',
    reply: { text: 'I will straighten it' },
    remark: { text: 'Settled' },
  });

  // If the server allows both a reply and an edit, only the reply is editable, because saving sends nothing else.
  const answer = (path: string, body: object) =>
    app.server.faults.add({ path, method: 'GET', status: 200, body });
  // These answers replace GET requests only, so the removal below still reaches the bank.
  answer('/data-for-reply', {});
  answer(`/payment-feedbacks/${payment.id}`, { comments: 'Straight now', canReply: true, canEdit: true });
  await app.open('FEEDBACK_DETAILS', { id: payment.id });
  expect([await openAreas(app), await app.field('Reply').count()]).toEqual([1, 1]);
  await remove(app);
  await app.seeNotice('The payment feedback has been removed');
  expect(stored()).toBeUndefined();

  await app.logIn('demo');
  // With canGive the page offers a new feedback. Its level starts at Neutral, and since the test
  // chooses none, the bank must end up with 'neutral'.
  answer(`/payment-feedbacks/${payment.id}`, { canGive: true });
  await app.open('FEEDBACK_DETAILS', { id: payment.id });
  await app.seeNotice('You can give feedback until');
  await app.see('Neutral');
  await app.fill('Comments', 'As agreed');
  await app.tap('Save');
  await app.seeNotice('Feedback given successfully');
  expect(stored()).toMatchObject({ level: 'neutral', comments: 'As agreed' });
});

it('shows nothing but the deadline of a payment that nobody has rated in time', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  const feedbacks = bank.use(Feedbacks);
  const payment = pay(bank, { from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '12.00' });
  // Moves the payment back 20 days, which is past the time for feedback.
  Object.assign(payment, { date: daysAgo(20) });
  const answer = (path: string, body: object) => app.server.faults.add({ path, status: 200, body });
  const follow = async (notice: RegExp) => {
    await app.openLink(`tesmar://notifications?entityType=feedback&entityId=${payment.id}`);
    await app.seeNotice(notice);
    expect(await app.content.getByText(/Level|Neutral|Comments/).count()).toBe(0);
    await app.open('HOME');
  };
  // The link of a notification must show the deadline and no trace of a form. The return to HOME
  // inside follow gives the second link the same starting point.
  await follow(/until \d.* cannot be given after due date/);
  answer(`/payment-feedbacks/${payment.id}`, { transaction: { description: 'Fence' } });
  await follow(/no longer available/);

  feedbacks.add(payment, { level: 'good', comments: 'As agreed', date: daysAgo(19) });
  // The page accepts the id of the feedback or that of the transaction. Both are the payment's id
  // here, so the two rounds must show the same feedback.
  for (const key of ['id', 'transactionId']) {
    await app.open('FEEDBACK_DETAILS', { [key]: payment.id });
    await app.see('Good', 'As agreed');
    expect(await app.notice.count()).toBe(0);
  }
});

it('keeps a list of users for whom no feedback is asked', async () => {
  const app = await start({ as: 'demo' });
  await app.open('PAYMENT_FEEDBACK_IGNORED_USERS');
  await app.tap('Add user to ignore list');
  await app.tap('Add');
  await app.seeNotice('Please select an user to add as ignored');
  await app.tap(app.field('Select user'));
  // The text goes to whatever has the focus, so the field has to be tapped first.
  await app.page.keyboard.insertText('Bakery');
  await app.tap('Corner Bakery');
  await app.tap('Add');
  await app.seeNotice('User added as ignored');
  await expect.poll(() => titlesOf(app)).toEqual(['Corner Bakery']);
  await app.screenshot('ignored');
  await app.tap('Remove');
  await expect.poll(() => titlesOf(app)).toEqual([]);
});
