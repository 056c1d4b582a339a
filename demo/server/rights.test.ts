// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Bank } from './bank/Bank';
import { Demonstration } from './Demonstration';
import { Documents } from './features/documents';
import { Market } from './features/marketplace/Market';
import { References } from './features/references/userReferences';
import { enrol } from './features/registration/newUsers';
import { pay } from './features/transactions/payments';
import { createTicket } from './features/transactions/tickets';

/**
 * One server is started for all tests, and they share its bank. Tests read and change the bank
 * directly, then look at the result over HTTP; what one test changes is still changed in the next.
 */
let server: Demonstration;
let bank: Bank;
beforeAll(async () => {
  server = await Demonstration.start({ www: 'www', demo: 'demo' });
  bank = server.bank;
});
afterAll(() => server.stop());

const mainOf = (login: string) => bank.ledger.account(bank.members.get(login), 'main');

/** @param request like "GET /self/accounts" */
function send(login: string | null, request: string, body: object = {}): Promise<Response> {
  // Only the first two parts are used, so a path must not contain a space.
  const [method = '', path] = request.split(' ');
  // Without a login no Authorization header is sent, and the request counts as a guest's. All the
  // members used here must have the password 1234.
  return fetch(`${server.address}/api${path}`, {
    method,
    headers: {
      Channel: 'mobile',
      confirmationPassword: '1234',
      ...(login && { Authorization: `Basic ${btoa(`${login}:1234`)}` }),
    },
    body: method === 'GET' ? null : JSON.stringify(body),
  });
}

/** Sends the request first as somebody who must be refused, then as somebody who is allowed to send it. */
async function expectOnly(allowed: string | null, refused: string | null, request: string, body?: object) {
  // The refused request has to go first: the allowed one may use up what it asks for, as with a
  // deleted image. The refusal must be exactly 403, while any successful status will do for the
  // other.
  expect((await send(refused, request, body)).status, `${refused}: ${request}`).toBe(403);
  expect((await send(allowed, request, body)).ok, `${allowed}: ${request}`).toBe(true);
}

it("lets operators change nothing in their shop's profile and settings", async () => {
  const shop = bank.members.get('shop');
  const reference = [...bank.use(References).all].find(({ from }) => from === shop);
  const rating = { level: 'good', comments: 'Fine' };
  // Entries without a body are sent with an empty object. The password is changed to the one it
  // already was, so that later requests can still log in with it.
  for (const [request, body] of [
    ['POST /shop/passwords/login/change', { oldPassword: '1234', newPassword: '1234' }],
    [`PUT /shop/images/order?ids=${shop.images[1]?.id}`],
    [`POST /phones/${shop.phones[0]?.id}/enable-for-sms`],
    ['PUT /shop/account-visibility', { accounts: ['main'] }],
    ['POST /shop/notification-settings', {}],
    ['POST /shop/reference/anna', rating],
    [`PUT /references/${reference?.id}`, rating],
  ] as const) {
    await expectOnly('shop', 'operator', request, body);
  }
});

it("keeps the system's pictures and the members' files from strangers", async () => {
  await expectOnly('admin', null, `DELETE /images/${bank.use(Market).categories[0]?.image?.id}`);

  // An upload without a login has no owner.
  const upload = (login: string | null) =>
    bank.files.upload(new File(['x'], 'x.txt'), bank.members.find(login) ?? undefined);
  const download = `GET /files/${(await upload('ben')).id}/content`;
  await expectOnly('ben', null, download);
  await expectOnly('admin', 'anna', download);
  // A file that belongs to nobody can be read even by a guest.
  expect((await send(null, `GET /files/${(await upload(null)).id}/content`)).ok).toBe(true);

  const personal = bank.use(Documents).all.find(({ owner }) => owner)?.file;
  // A personal document isn't found by the general file route at all, hence 404 and not 403.
  expect((await send('ben', `GET /files/${personal?.id}/content`)).status).toBe(404);
});

it('shows a ticket to a stranger only by its number, and a hidden advertisement not at all', async () => {
  const { id, ticketNumber } = createTicket(bank, { to: mainOf('shop'), amount: '7.00' });
  await expectOnly('shop', 'ben', `GET /tickets/${id}/qr-code`);
  // The same ticket has two names. Its id is refused to a stranger, while the ticket number, which
  // its holder was given, opens it.
  expect((await send('ben', `POST /tickets/${id}/preview`)).status).toBe(403);
  expect((await send('ben', `POST /tickets/${ticketNumber}/preview`)).ok).toBe(true);

  const hidden = bank.use(Market).get('Folk guitar');
  await expectOnly('demo', 'ben', `GET /marketplace/${hidden.id}/operations/reportAd/data-for-run`);
});

it('lets only the receiver of the mail authorize a payment', async () => {
  const payment = pay(bank, { from: mainOf('demo'), to: mainOf('ben'), amount: '1000.01' });
  // The payment has to be one that waits for authorization, since the links are read from the
  // latest letter: first the one to approve, then the one to deny.
  const [approval = '', denial = ''] = bank.outbox.letters.at(-1)?.text.match(/http\S+/g) ?? [];
  // Two ways to approve without the right link: the approval address with its query cut off, and
  // the link for denying turned into one for approving.
  for (const guess of [approval.replace(/\?.*/, ''), denial.replace('denied', 'authorized')]) {
    expect((await fetch(guess)).status).toBe(403);
  }
  await fetch(denial);
  // Shows that the real link works and that neither guess had authorized the payment before.
  expect(payment.authorizationStatus).toBe('denied');
});

it('lists no phone and no address that a member has hidden', async () => {
  const { phones, addresses } = bank.members.get('kenji');
  for (const detail of [...phones, ...addresses]) detail.hidden = true;
  const [row] = await (await send('ben', 'GET /users?keywords=kenji')).json();
  expect([row.username, row.phone, row.address]).toEqual(['kenji', undefined, undefined]);
  // His city is Riverside, so a search by city must not find him either; a row without an address
  // would still give the hidden city away.
  expect(
    await (await send('ben', 'GET /users?keywords=kenji&profileFields=address.city:river')).json(),
  ).toEqual([]);
});

it('lets a shop that has just joined redeem vouchers', async () => {
  enrol(bank, { username: 'kiosk', name: 'Kiosk', group: bank.members.group('shops') });
  // Sent with the password 1234, so the test also relies on enrol giving new members that one.
  await expectOnly('kiosk', 'ben', 'GET /self/vouchers/data-for-redeem');
});
