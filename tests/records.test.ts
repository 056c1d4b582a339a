/*
 * Works with documents and with records of several types, as a member, a manager and an
 * administrator. The tests go through the menu and the pages, and check the outcome in the
 * server's stored records, in the requests sent, or in the calls made to the phone. They follow
 * how a record type decides the path: to a searchable list, to tiles, to a view page before the
 * form, or straight to a single record. Where the stored data must be prepared, demonstrate
 * provides the server first and start then opens the app on it.
 */
import { expect, it } from 'vitest';
import { Documents } from '../demo/server/features/documents';
import { Records } from '../demo/server/features/records/Records';
import { journey } from './journey';
import { enterPassword, tapTwice } from './journey/paying';
import { pullUp, rowsOf } from './journey/rows';

const { start, demonstrate } = journey();

it('a member downloads documents, and fills one in and saves it as PDF', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.tap('Documents');
  await app.until('DOCUMENTS');
  await app.screenshot('documents');
  // Reading the requests also clears them, so the check below sees just those made from here on.
  await app.requests();
  await app.tap('Annual report');
  await app.seeNotice('no file attached');
  await app.tap('Your membership application');
  await app.seeNotice('File saved');
  // One request for two taps: the report without a file must not ask the server for anything.
  expect(await app.requests()).toEqual([expect.stringMatching(/^GET \/documents\/\d+\/file$/)]);
  expect(await app.phoneCalls()).toContain('application.txt');

  await app.tap('Proxy (general meeting)');
  await app.tap('Submit');
  await app.seeNotice('Who votes for you is required');
  // A missing required answer keeps the form open, so there is no finished document to print yet.
  expect(await app.button('Print PDF').count()).toBe(0);
  await app.fill('Who votes for you', 'Ben <Okafor>');
  await app.tap('Submit');
  await app.see('Ben <Okafor>');
  expect(await app.button('Submit').count()).toBe(0);
  await app.screenshot('document');
  // Two quick taps must create one PDF, which the count of fromData calls below confirms.
  await tapTwice(app, 'Print PDF');
  await app.seeNotice('File saved');
  expect(await app.phoneCalls()).toContain('Proxy_general_meeting.pdf');
  expect(JSON.parse(await app.phoneCalls('fromData'))).toHaveLength(1);

  const proof = app.server.bank.use(Documents).all.find(({ name }) => name === 'Proof of membership');
  // The file name is made from the document's name: "Proxy (general meeting)" becomes
  // Proxy_general_meeting.pdf. A name in Greek letters leaves nothing usable for that, and the
  // file is named after the document's id instead.
  Object.assign(proof ?? {}, { name: 'Βεβαίωση μέλους' });
  await app.back();
  await app.tap('Βεβαίωση μέλους');
  await app.tap('Print PDF');
  await app.seeNotice('File saved');
  // This document has no fields to fill in, so it is requested with an empty object and can be
  // printed without Submit.
  expect(app.sent(`POST /documents/${proof?.id}/dynamic/self`)).toEqual([{}]);
  expect(await app.phoneCalls()).toContain(`${proof?.id}.pdf`);
});

it('a member searches, edits, adds and removes her records', async () => {
  const server = await demonstrate();
  const records = server.bank.use(Records);
  const repairs = records.type('repair');
  // A function and not a list, so that each call reads the records as they are at that moment. The
  // newest comes first.
  const mine = () => records.of(server.bank.members.get('demo'), repairs);
  const [newest] = mine();
  if (!newest) throw new Error('No repair request');
  // One field has a type that only a newer application knows, the other a section that the record type doesn't list.
  repairs.fields.push(JSON.parse('{ "id": "9001", "internalName": "spot", "name": "Spot", "type": "map" }'));
  // Nobody fills in this field in the test, but its default must end up in the record that is
  // added further on.
  repairs.fields.push({
    id: '9002',
    internalName: 'tag',
    name: 'Tag',
    type: 'string',
    control: 'text',
    section: { id: '9' },
    defaultValue: 'new',
  });
  // The member never touches these two values. Saving the form must send them back as they are,
  // even where the form can't offer them.
  newest.values = { ...newest.values, spot: '52.1,5.3', kind: 'gone' };

  const app = await start({ server, as: 'demo', version: '4.15' });
  await app.tap('Repair requests');
  await app.until('RECORD_MY_SEARCH');
  await app.screenshot('records');
  await app.tap('Filters');
  await app.fill('Keywords', 'toaster');
  await app.tap('Search');
  // Rows are polled because the old ones may still be on the page just after the tap.
  await expect.poll(() => rowsOf(app).count()).toBe(7);
  await app.tap('Filters');
  await app.fill('Keywords', 'i');
  await app.tap('Search');
  // Forty rows are one page, not all the matches. Pages count from zero, so pulling up asks for
  // page=1.
  await expect.poll(() => rowsOf(app).count()).toBe(40);
  // Filters that were changed without a search don't apply to the next page of rows.
  await app.tap('Filters');
  await app.tap('Clear selection');
  await app.back();
  await pullUp(app);
  // The last request still carries the keyword i, although the filter form has been cleared in the
  // meantime.
  expect((await app.requests({ withQuery: true })).pop()).toMatch(/\?keywords=i&page=1&/);

  await app.tap(rowsOf(app).first());
  await app.until('RECORD_DETAILS');
  expect(await app.requests()).toEqual([
    `GET /records/${newest.id}/data-for-edit`,
    `GET /records/${newest.id}`,
  ]);
  expect(await app.title.innerText()).toBe('Repair request details');
  expect(await app.content.locator('.formSection').allInnerTexts()).toEqual(['What is broken']);
  expect(await app.text('User').count()).toBe(0);
  await app.screenshot('record');
  await app.tap('Ask the office about this');
  await app.seeNotice('The office will answer about your Repair request');
  await app.fill('Item', 'Cargo bike');
  await app.tap('Save');
  await app.seeNotice('Repair request saved successfully');
  await app.see('Cargo bike');
  // The item is changed, while the value of the unknown type and the unlisted choice have survived
  // the save.
  expect(newest.values).toMatchObject({ item: 'Cargo bike', spot: '52.1,5.3', kind: 'gone' });
  // The body carries all the stored values and not just the changed one, together with the version
  // that was loaded.
  expect(app.sent(`PUT /records/${newest.id}`)).toEqual([{ version: 0, customValues: newest.values }]);

  await app.tap('New');
  await app.tap('Save');
  await app.seeNotice('Item is required');
  await app.fill('Item', '<b>Iron</b>');
  // A second quick tap must not add a second record: the member has 46 afterwards, not 47.
  await tapTwice(app, 'Save');
  await app.until('RECORD_MY_SEARCH');
  expect(mine()).toHaveLength(46);
  expect(mine().find(({ values }) => values.item === '<b>Iron</b>')?.values.tag).toBe('new');
  // The name is found by its literal text, so the tags in it are shown and not applied.
  await app.tap('<b>Iron</b>');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.seeNotice('Repair request has been removed');
  // Seeing another row proves that the list is back. The count below doesn't wait and would also
  // be 0 on a page that is still empty.
  await app.see('Cargo bike');
  expect(await app.text('<b>Iron</b>').count()).toBe(0);

  await app.tap(rowsOf(app).nth(1));
  await app.see('Workshop', 'Waiting for parts');

  // A notification's link opens a record's view page. Once the record is removed, going back skips that page.
  await app.followLink(`tesmar://recordView?id=${newest.id}`);
  await app.tap('Edit');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.seeNotice('Repair request has been removed');
  // The page of the second row was open when the link was followed, so it must be on screen again
  // after the removal.
  await app.see('Workshop', 'Waiting for parts');
  await app.back();
  await app.until('RECORD_MY_SEARCH');
});

it.each(['4.10', '4.13'])('a member adds a record and writes a document on %s', async (version) => {
  const app = await start({ as: 'demo', version });
  await app.tap('Repair requests');
  await app.tap('New');
  await app.fill('Item', 'Kettle drum');
  await app.tap('Save');
  await app.tap('Kettle drum');
  await app.tap('Ask the office about this');
  await app.seeNotice('The office will answer');
  await app.open('HOME');
  await app.tap('Documents');
  await app.tap('Proof of membership');
  await app.button('Print PDF').waitFor();
});

it('records with a view page are saved with the password, and the menu opens a single record directly', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.tap('Solar readings');
  await app.until('RECORD_MY_TILED');
  // This type is shown as tiles and offers no search, so there must be no filter button.
  expect(await app.button('Filters').count()).toBe(0);
  expect(await app.content.getByText('Last modified by').count()).toBe(1);
  await app.screenshot('tiled');
  await app.tap('Two digits were swapped.');
  await app.until('RECORD_VIEW');
  await app.screenshot('recordView');
  await app.tap('Edit');
  await app.until('RECORD_DETAILS');
  expect(await app.title.innerText()).toBe('Edit Solar reading');
  expect(await app.button('Remove').count()).toBe(0);
  await app.fill('Remark', 'Checked twice');
  // Going back from the next step must keep the form and its values, so that Next works again
  // without filling anything in.
  await app.tap('Next');
  await app.back();
  // When the server refuses a field, the form is shown again.
  const body = { code: 'validation', customFields: ['remark'], customFieldErrors: { remark: ['Too short'] } };
  await app.tap('Next');
  // The path fits other requests for a record as well, so the fault is added just before the
  // password is entered and meets the save.
  app.server.faults.add({ path: '/records/', status: 422, body });
  await enterPassword(app);
  // isVisible answers at once, so it is polled until the refused form has replaced the password
  // step.
  await expect.poll(() => app.field('Remark').isVisible()).toBe(true);
  await app.tap('Next');
  // A wrong password must leave the member at the password step: the right one is entered next
  // without tapping Next again.
  await enterPassword(app, 'wrong');
  await app.seeNotice('Invalid credentials');
  await enterPassword(app);
  await app.until('RECORD_VIEW');
  await app.see('Checked twice');
  await app.tap('Remove');
  await app.tap('Yes');
  await enterPassword(app);
  await app.until('RECORD_MY_TILED');
  await expect.poll(() => rowsOf(app).count()).toBe(3);

  await app.back();
  // A member has at most one record of this type, so the menu skips the list: it opens an empty
  // form at first, and the saved record on the second visit.
  await app.tap('Emergency contact');
  await app.fill('Name', 'Ben');
  await app.tap('Save');
  await app.until('HOME');
  await app.tap('Emergency contact');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.until('HOME');
  // With the record removed, the menu entry names the type and the user but no id, and so leads to
  // an empty form again.
  expect(await app.destinationOf('Emergency contact')).toMatch(
    /^RECORD_DETAILS\?recordTypeId=\d+&userId=self$/,
  );
});

it("a manager writes another member's records, which never become the manager's own", async () => {
  const server = await demonstrate();
  const [type, ben] = [
    server.bank.use(Records).type('emergencyContact').type,
    server.bank.members.get('ben'),
  ];
  // The function gives its extra permission to brokers and false to other roles. It is added
  // before the app starts.
  server.bank.views.permissions.add(({ role }) => role === 'broker' && { records: { user: [{ type }] } });
  const app = await start({ server, as: 'broker' });
  await app.open('USER_PROFILE', { id: ben.id });
  // The profile shows the number of records. With none of a single-record type the entry opens the
  // form for a new one, while the three repair requests open as a list.
  await app.tap('Emergency contact (0)');
  await app.fill('Name', 'Dana');
  await app.tap('Save');
  await app.tap('Repair requests (3)');
  await app.tap('City bike');
  await app.see('User', 'Ben Okafor', 'Workshop');
  await app.open('HOME');
  // The contact was written for Ben. If the app took it for the manager's own, this address would
  // carry the id of that record.
  expect(await app.destinationOf('Emergency contact')).toBe(
    `RECORD_DETAILS?recordTypeId=${type.id}&userId=self`,
  );
});

it("an administrator removes, adds and lists the system's records", async () => {
  const app = await start({ as: 'admin', width: 320 });
  await app.tap('Office hours');
  await app.until('RECORD_VIEW');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.until('HOME');
  await app.tap('Office hours');
  await app.fill('Open', 'Always');
  await app.tap('Save');
  await app.until('HOME');
  // After the removal the menu led to an empty form. Now it leads to the view page of the new
  // record, with its id and with system in place of a user.
  expect(await app.destinationOf('Office hours')).toMatch(/^RECORD_VIEW\?.*&id=\d+&userId=system$/);

  await app.tap('Board decisions');
  await app.tap('Filters');
  await app.see('Created by', 'Creation period', 'Unanimous');
  await app.screenshot('recordFilters');
  await app.back();
  await app.tap('Solar bonus');
  await app.until('RECORD_VIEW');
  expect(await app.title.innerText()).toBe('Solar bonus');
  await app.screenshot('systemRecord');

  await app.open('HOME');
  // The first page of rows is refused once. The list then has nothing to show, so the app must
  // give the reason and return to the home page instead of staying on an empty list.
  app.server.faults.add({ path: '?page=0', status: 403, body: { code: 'permissionDenied' } });
  await app.tap('Handover notes');
  await app.seeNotice(/permission/);
  await app.until('HOME');
});
