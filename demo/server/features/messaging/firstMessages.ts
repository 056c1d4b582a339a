/*
 * Fills the mailboxes with a first set of messages, so that members have something to read from
 * the start. One news item goes to two groups, then each row of the table becomes a message from
 * one member to another or to the administration. Everything passes through the same send() as
 * later messages, which makes the copies for sender and receivers. The members and groups named
 * here must therefore exist in the bank beforehand.
 */
import type { Bank } from '../../bank/Bank';
import { daysAgo } from '../../bank/dates';
import { CATEGORIES, type Draft, Mailboxes } from './Mailboxes';

/** Days ago, sender, receiver, subject and text. The messages of the last two days are unread. */
const LETTERS = [
  [40, 'demo', 'admin', 'Monthly fee', 'Is the fee also charged in a month without payments?'],
  [33, 'kenji', 'demo', 'Your shears are ready', 'Sharp as new. Fetch them any evening after six.'],
  [26, 'demo', 'grace', 'Friday evening?', 'Could you look after the twins from seven until eleven?'],
  [
    21,
    'books',
    'demo',
    'Your order has come',
    'The <i>Nocturnes</i> are waiting for you behind the counter.',
  ],
  [
    17,
    'shop',
    'ben',
    'A shelf for the shop',
    'Two metres of oak, for the bread. When could you come and measure?',
  ],
  [
    12,
    'paula',
    'demo',
    'Plums',
    'The tree is full. Bring a basket, and I will trade them for an hour of weeding.',
  ],
  [9, 'carla', 'shop', 'Forty rolls for Sunday', 'Half of them with seeds, please. I will come at eight.'],
  [
    6,
    'hugo',
    'demo',
    'Photographs of the recital',
    'They turned out well. Shall I print a set for each pupil?',
  ],
  [3, 'omar', 'admin', 'Paid twice', 'I paid the grocer twice by mistake. Can one payment be taken back?'],
  [
    2,
    'anna',
    'demo',
    'Piano lessons for Linnea',
    'She would love to begin in spring. Is Wednesday still free?',
  ],
  [
    1,
    'ben',
    'demo',
    'The garden fence',
    'I can come on <b>Saturday at ten</b>. Please have ready:<ul><li>twelve boards</li><li>a pot of coffee</li></ul>',
  ],
] as const;

export function writeFirstMessages(bank: Bank): void {
  const { members } = bank;
  const boxes = bank.use(Mailboxes);
  const news: Draft = {
    author: members.get('admin'),
    destination: 'group',
    toGroups: [members.group('members'), members.group('shops')],
    category: CATEGORIES[2],
    subject: 'Market day on the river meadow',
    body: '<p>Dear members,</p><p>Our market is on the <b>first Saturday</b> of next month. Stalls are free for all who trade in our currency.</p>',
    date: daysAgo(8, 9),
  };
  // Sent as already read, so that it raises nobody's count of new messages.
  boxes.send(news, true);
  for (const [days, from, to, subject, text] of LETTERS) {
    // Mail for the administration has to use the destination 'system', which stores the copy under
    // the owner null. With 'user' the copy would belong to the single member, and an
    // administrator's mailbox, which is looked up under null, would not contain it.
    const addressee: Pick<Draft, 'destination' | 'category' | 'toUsers'> =
      to === 'admin'
        ? { destination: 'system', category: CATEGORIES[0] }
        : { destination: 'user', toUsers: [members.get(to)] };
    // Spreads the times of day from the row's age alone, with hours from 9 to 17. For 40 days the
    // hour is 9 + 4 = 13 and the minute 680 % 60 = 20.
    const date = daysAgo(days, 9 + (days % 9), (days * 17) % 60);
    boxes.send(
      { ...addressee, author: members.get(from), subject, body: `<div>${text}</div>`, date },
      days > 2,
    );
  }
}
