/*
 * Serves the signed-in member's agreements, accounts and account history, and hands out and takes
 * in files. Each handler gets the shared bank and reads or changes it directly, so an upload or an
 * accepted agreement is visible to the next request. Handlers that need a member take it from
 * loggedIn, and a missing item ends the request with a thrown Refusal. Amounts leave as plain
 * decimal strings, and history goes through paged, which cuts the rows by the request's query.
 */
import { json, noContent, paged, Refusal, readForm, text } from '../http';
import type { Router } from '../Router';
import { loggedIn } from './startUp';

/**
 * Counted in bytes, like File.size: 5 × 1024 × 1024, so 5 MiB. A file of exactly this size is
 * still accepted.
 */
const MAX_FILE_SIZE = 5_242_880;

/** Agreements, stored files, uploads, and lists that come page by page. */
export function contentRoutes(router: Router): void {
  router
    .on('GET', '/self/agreements', ({ bank, session }) => {
      const { accepted } = loggedIn(session).member;
      return json({
        agreements: bank.agreements.map(({ id, name, required }) => ({ id, name, required })),
        accepted: Object.fromEntries(
          [...accepted].map(([id, version]) => [id, { acceptedVersion: version }]),
        ),
      });
    })
    .on('GET', '/agreements/{id}/content', ({ bank, request }) => {
      const agreement = bank.agreements.find(({ id }) => id === request.parameters.id);
      if (!agreement) throw new Refusal(404, { entityType: 'Agreement' });
      return json({ id: agreement.id, name: agreement.name, content: agreement.content });
    })
    .on('POST', '/agreements/accept', ({ bank, request, session }) => {
      // Ids that match no agreement are skipped without an error, since only the bank's own
      // agreements are walked.
      const ids = (request.query.get('agreements') ?? '').split(',');
      for (const agreement of bank.agreements.filter(({ id }) => ids.includes(id))) {
        // The version is stored, not just a yes: authOf compares it with the current one, so a
        // newer version makes the agreement pending again.
        loggedIn(session).member.accepted.set(agreement.id, agreement.version);
      }
      return noContent;
    })
    .on('GET', '/files/{id}/content', ({ bank, request }) => {
      const file = bank.files.find(({ id }) => id === request.parameters.id);
      if (!file) throw new Refusal(404, { entityType: 'StoredFile' });
      return {
        status: 200,
        headers: {
          'Content-Type': file.contentType,
          'Content-Disposition': `attachment; filename="${file.name}"`,
        },
        body: file.content,
      };
    })
    .on('POST', '/marketplace/{id}/images', async ({ bank, request, session }) => {
      // Checked before the form is read, so a guest's upload is refused without taking in its
      // body.
      loggedIn(session);
      const { file: image } = await readForm(request);
      if (!image) throw new Refusal(422, { code: 'missingParameter' });
      if (image.size > MAX_FILE_SIZE) {
        throw new Refusal(422, { code: 'fileUploadSize', maxFileSize: MAX_FILE_SIZE });
      }
      const id = bank.nextId();
      const content = Buffer.from(await image.arrayBuffer());
      // The image joins the same list that the route for file contents searches, so the id
      // answered here can be fetched there at once.
      bank.files.push({ id, name: image.name, contentType: image.type, content });
      return text(id, 201);
    })
    .on('GET', '/{owner}/accounts', ({ bank, session }) =>
      json(
        bank.accountsOf(loggedIn(session).member).map((account) => ({
          id: account.id,
          number: account.number,
          type: account.type,
          currency: account.currency,
          status: {
            balance: bank.balanceOf(account).toPlainString(),
            availableBalance: bank.balanceOf(account).add(account.creditLimit).toPlainString(),
            creditLimit: account.creditLimit.toPlainString(),
          },
        })),
      ),
    )
    .on('GET', '/{owner}/accounts/{accountType}/history', ({ bank, request, session }) => {
      // The {owner} part of the path is not read; the accounts are those of the session's member.
      // An account can be named by its own id, its type's id or its type's internal name.
      const account = bank
        .accountsOf(loggedIn(session).member)
        .find(({ id, type }) =>
          [id, type.id, type.internalName].includes(request.parameters.accountType ?? ''),
        );
      if (!account) throw new Refusal(404, { entityType: 'AccountType' });
      // The filter makes a new array, so sorting newest first leaves the order of bank.transfers
      // alone.
      const rows = bank.transfers
        .filter(({ from, to }) => from === account || to === account)
        .sort((a, b) => b.date.getTime() - a.date.getTime());
      return paged(
        rows.map(({ id, date, from, to, amount, description }) => {
          // Rows are told from this account's side: 7.00 paid out becomes -7.00 with the receiver
          // as the related account, while 7.00 received stays positive and shows the payer.
          const other = from === account ? to : from;
          return {
            id,
            date: date.toISOString(),
            amount: (from === account ? amount.negate() : amount).toPlainString(),
            description,
            relatedAccount: {
              type: other.type,
              kind: other.owner ? 'user' : 'system',
              user: other.owner ? { id: other.owner.id, display: other.owner.name } : undefined,
            },
          };
        }),
        request.query,
      );
    });
}
