/*
 * Offers members documents of three kinds: files for everybody, files of one member, and texts
 * that are written on request from a form. `Documents` builds the list once for the bank, and `of`
 * narrows it to what a user may see. The routes look documents up through that narrowed list, then
 * use either the stored file or the `write` function.
 */
import { DocumentsApi } from '@/rest/api/customization/DocumentsApi';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { DocumentKind } from '@/rest/model/enums';
import { Html } from '@/utils/Html';
import type { Bank } from '../../bank/Bank';
import { defineField, requireValues, type Values } from '../../bank/customFields';
import { FileStore, type StoredContent } from '../../bank/FileStore';
import type { Member } from '../../bank/Members';
import { getByKey } from '../../bank/search';
import type { Feature } from '../../Feature';
import { download } from '../../http/Reply';
import { found, permit } from '../../http/refusals';

/**
 * What a document can do depends on its optional parts, not on `kind`: `file` makes it
 * downloadable, and `write` lets it be generated. With neither, like the annual report, it is
 * merely listed.
 */
interface KeptDocument {
  readonly id: string;
  name: string;
  readonly description?: string;
  readonly kind: DocumentKind;
  /** Without an owner, the document is for everybody. */
  readonly owner?: Member;
  readonly file?: StoredContent;
  readonly formFields?: readonly CustomField[];
  readonly write?: (user: Member, values: Values) => Html;
}

export class Documents {
  readonly all: KeptDocument[];

  constructor(bank: Bank) {
    // Kept apart from the bank's uploads, so that these files can be read only through their documents.
    const files = new FileStore(bank, 'StoredFile');
    const textFile = (name: string, content: string) =>
      files.add(name, { contentType: 'text/plain', content });
    // Listed without ids, which are added in this order at the end of the constructor.
    const documents: Omit<KeptDocument, 'id'>[] = [
      {
        name: 'Statutes of the association',
        description: 'As decided by the last general meeting',
        kind: 'static',
        file: textFile(
          'statutes.txt',
          'Every member has one vote.\nThe bank serves the town, and makes no profit.\n',
        ),
      },
      { name: 'Annual report', description: 'Comes in spring', kind: 'static' },
      {
        name: 'Your membership application',
        kind: 'user',
        owner: bank.members.get('demo'),
        file: textFile('application.txt', 'Dana Demmer asks to become a member.\n'),
      },
      {
        name: 'Proof of membership',
        description: 'For landlords, schools and authorities',
        kind: 'dynamic',
        write: ({ name, registered }) =>
          Html.format`<h2>Proof of membership</h2><p><b>${name}</b> has been a member of our bank since ${String(registered.getFullYear())}.</p>`,
      },
      {
        name: 'Proxy (general meeting)',
        description: 'Lets another member vote in your place',
        kind: 'dynamic',
        formFields: [
          defineField(bank, 'proxy', 'Who votes for you', 'string', { required: true }),
          defineField(bank, 'wishes', 'Your wishes', 'text'),
        ],
        // The names taken from the values must match those given to `defineField` above. A default
        // steps in only for an undefined value, so wishes that are left out read "None."
        write: ({ name }, { proxy = '', wishes = 'None.' }) =>
          Html.format`<h2>Proxy</h2><p>I, <b>${name}</b>, let <b>${proxy}</b> vote in my place at the next general meeting.</p><p>My wishes: ${wishes}</p>`,
      },
    ];
    this.all = documents.map((document) => ({ id: bank.nextId(), ...document }));
  }

  of(user: Member): KeptDocument[] {
    // The default makes a document without an owner count as the user's own, so it passes for
    // everybody. One owned by `demo` passes for that member alone.
    return this.all.filter(({ owner = user }) => owner === user);
  }
}

export const documents: Feature = (bank, routes) => {
  const state = bank.use(Documents);
  // Searches just the user's list, so the id of another member's document is treated like an
  // unknown id.
  const find = (id: string, user: Member) => getByKey(state.of(user), id, 'Document');

  bank.views.permissions.add(({ role }) => ({ documents: { viewIndividual: role === 'member' } }));

  routes.on(DocumentsApi.listUserDocuments, ({ user }, { managed }) =>
    state
      .of(managed(user))
      .map(({ id, name, description, kind, file }) => ({ id, name, description, kind, file: file?.view })),
  );
  // Looks in the list of the requesting member, not of a managed user. A document without a file
  // is refused by `found`.
  routes.raw('GET /documents/{id}/file', ({ id }, { member }) =>
    download(found(find(id, member).file, 'StoredFile')),
  );
  routes.on(DocumentsApi.getDataForDynamicDocument, ({ id, user }, { managed }) => {
    const { name, formFields, write } = find(id, managed(user));
    // Refuses documents that have no text to generate, such as the statutes.
    permit(write !== undefined);
    return { document: { id, name }, formFields };
  });
  routes.on(DocumentsApi.processDynamicDocument, ({ id, user, processDynamicDocument }, { managed }) => {
    const { formFields = [], write } = find(id, managed(user));
    permit(write !== undefined);
    // The answers go through `requireValues` before anything is written. A document without a
    // form, like the proof of membership, uses an empty list of fields.
    const values = requireValues(bank, formFields, processDynamicDocument?.formFields);
    return write(managed(user), values).markup;
  });
};
