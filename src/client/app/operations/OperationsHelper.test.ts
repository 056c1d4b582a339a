/*
 * Tests operations from their launch to the page on which the result shows, without a server. The
 * function that sends a run is mocked and doesn't answer by itself: a test starts an operation,
 * then `answer` passes a result to the waiting callbacks and lets the fake clock run. Further
 * tests check the paths of form requests, file names and icons.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Icon } from '@/client/model/Icon';
import { Parameters } from '@/client/model/Parameters';
import { type OpenShell, openShell } from '@/client/ui/testing/openShell';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { ApiClient } from '@/rest/ApiClient';
import { buildPath } from '@/rest/buildPath';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import { runCustomOperation } from '@/rest/runCustomOperation';
import { OperationsHelper } from './OperationsHelper';
import { run as runOperation } from './operationRequests';

// The automatic mock calls no callback, so a run stays open until `answer` completes it.
vi.mock('@/rest/runCustomOperation');
const run = vi.mocked(runCustomOperation);
const DIRECT: CustomOperation = { id: '5', scope: 'record', resultType: 'notification' };
const NO_FORM = { formParameters: {} };
let shell: OpenShell;

beforeEach(async () => {
  // Replaces the timers before the shell opens, so that `settle` also controls those that the
  // shell starts.
  vi.useFakeTimers();
  run.mockClear();
  shell = openShell();
  Configuration.resetAll();
  Configuration.setMobileData({ tesmarVersion: '4.17' }, 'guestData');
  await open('RECORD_DETAILS');
});

const settle = () => vi.advanceTimersByTimeAsync(1000);
const getNotice = () =>
  document.querySelector('.pageNotificationContainer:not([hidden]) .pageNotificationText');

function open(anchor: 'RECORD_DETAILS' | 'RUN_CUSTOM_OPERATION' | 'HELP', id?: string) {
  shell.navigation.open(anchor, Parameters.ofIds(id));
  return settle();
}

/**
 * Takes the calls out of the mock while answering them. A callback is thus answered once, and a
 * later `toHaveBeenCalledOnce` counts only the runs since the last answer.
 */
async function answer(result: RunOperationResult): Promise<void> {
  for (const [, callback] of run.mock.calls.splice(0)) callback.onSuccess(result);
  await settle();
}

// One change is enough to require the page. The scope `contactInfo` travels in the parameters by
// its enum name, `CONTACT_INFO`.
it.each<CustomOperation>([
  { resultType: 'plainText' },
  { resultType: undefined },
  { requireConfirmationPassword: true },
])('opens a page for an operation with %o', async (change) => {
  const [button] = OperationsHelper.createOperationButtons([{ ...DIRECT, ...change }], '12', 'contactInfo');
  button?.element.click();
  await settle();
  const page = shell.navigation.getCurrentPage();
  expect([page?.anchor, page?.parameters.toQueryString()]).toEqual([
    'RUN_CUSTOM_OPERATION',
    'id=5&ownerId=12&scope=CONTACT_INFO',
  ]);
  expect(run).not.toHaveBeenCalled();
});

it('runs one operation at a time, with the prefilled values', async () => {
  const launch = (ownerId: string) =>
    OperationsHelper.launch(
      DIRECT,
      Parameters.of({ ownerId, scope: 'INTERNAL', _mobileOpParam_note: 'hi' }),
      false,
    );
  // The second launch is dropped while the first waits, so the one request is for `12`. Its scope
  // is the operation's own `record` rather than `INTERNAL` from the parameters, and
  // `_mobileOpParam_note` arrives as `note`.
  launch('12');
  launch('13');
  const body = { formParameters: { note: 'hi' }, scannedQrCode: null };
  expect(run.mock.calls.map(([request]) => request)).toMatchObject([{ scope: 'record', entity: '12', body }]);
  await answer({ notification: 'Done' });
  expect(getNotice()?.textContent).toBe('Done');
  expect(document.querySelector('.infoNotification')).not.toBeNull();

  // The answer has made room for another run. The type `url` in its result wins over the declared
  // `notification`.
  launch('12');
  expect(run).toHaveBeenCalledOnce();
  const openUrl = vi.spyOn(host, 'openURL').mockImplementation(() => {});
  await answer({ resultType: 'url', url: 'https://a.example' });
  expect(openUrl).toHaveBeenCalledWith('https://a.example');
});

// The pages for 1 and 2 lie on top of the record. `backTo` ends on the page with the given id,
// while `backToRoot` leaves both, and only there does `reRun=true` show up in the parameters.
it.each<[RunOperationResult, endsOn: string]>([
  [{ backTo: { id: '1' } }, 'RUN_CUSTOM_OPERATION id=1'],
  [{ backTo: { id: '2' }, reRun: true }, 'RUN_CUSTOM_OPERATION id=2'],
  [{ backToRoot: true, reRun: true }, 'RECORD_DETAILS reRun=true'],
])('after the result %o shows the page %s', async (result, endsOn) => {
  await open('RUN_CUSTOM_OPERATION', '1');
  await open('RUN_CUSTOM_OPERATION', '2');
  OperationsHelper.launchFromButton(DIRECT, '12', 'record');
  await answer({ ...result, notification: 'Done' });
  const page = shell.navigation.getCurrentPage();
  expect(`${page?.anchor} ${page?.parameters.toQueryString()}`).toBe(endsOn);
  expect(getNotice()?.textContent).toBe('Done');
});

it('offers a site that the browser would block on the page to which the result leads', async () => {
  await open('RUN_CUSTOM_OPERATION', '1');
  OperationsHelper.launchFromButton(DIRECT, '12', 'record');
  // Imitates a browser that no longer counts the user's tap when the answer arrives, so the
  // address is offered as a link in the notice.
  vi.stubGlobal('navigator', { userActivation: { isActive: false } });
  await answer({ resultType: 'url', url: 'https://a.example/', backToRoot: true });
  vi.unstubAllGlobals();
  expect(shell.navigation.getCurrentAnchor()).toBe('RECORD_DETAILS');
  expect(getNotice()?.querySelector('a')?.href).toBe('https://a.example/');
});

it('gives the number that a script returns as a text', async () => {
  const result = runOperation({ operation: DIRECT, scope: 'record', contextId: '12', body: NO_FORM });
  // `JSON.parse` gets a number past the declared type of `content`.
  await answer(JSON.parse('{ "resultType": "plainText", "content": 7.5 }'));
  expect(await result).toMatchObject({ resultType: 'plainText', content: '7.5' });
});

// The context id becomes part of the path except for `internal`. For `system` it stands alone at
// the start, as the owner.
it.each([
  ['internal', ''],
  ['advertisement', '/marketplace/12'],
  ['record', '/records/12'],
  ['transfer', '/transfer/12'],
  ['contact', '/contact-list/12'],
  ['contactInfo', '/contact-infos/12'],
  ['system', '/12'],
] as const)('loads the form of an operation with the scope %s', (scope, start) => {
  // The request is recorded but not sent, so the promise of `loadDataForRun` stays open and must
  // not be awaited.
  const send = vi.spyOn(ApiClient, 'sendRequest').mockImplementation(() => {});
  const request = { scope, operation: '5', contextId: '12', prefilled: new Map([['note', 'hi']]) };
  OperationsHelper.loadDataForRun(request);
  const { path = '', pathParameters, queryParameters } = send.mock.lastCall?.[0] ?? {};
  expect(buildPath(path, pathParameters, queryParameters)).toBe(`${start}/operations/5/data-for-run?note=hi`);
});

// The label comes first, with spaces inside it turned into underscores and the `!` dropped. If it
// yields nothing, as with Greek or Arabic letters here, the last part of the path in `name`, the
// internal name or the id without its minus sign steps in, and finally `document`.
it.each<[CustomOperation, string]>([
  [{ label: ' Monthly report 2024! ' }, 'Monthly_report_2024'],
  [{ label: ' ', name: '/api/images/logo?_k=a1' }, 'logo'],
  [{ label: 'Μηνιαία αναφορά', internalName: 'monthly', id: '5' }, 'monthly'],
  [{ label: 'تقرير', id: '-5' }, '5'],
  [{ label: 'تقرير' }, 'document'],
  [JSON.parse('{ "label": "Report", "id": 5 }'), 'Report'],
])('saves the file of %o as %s', (operation, name) => {
  expect(OperationsHelper.getFileName(operation)).toBe(name);
});

// A blank `icon` is ignored and custom content beats the result type; `RUN` remains if nothing is
// set.
it.each<[CustomOperation, string]>([
  [{ icon: ' ', customIconContent: '<svg />', resultType: 'url' }, '<svg />'],
  [{ resultType: 'externalRedirect' }, Icon.CUSTOM_OPERATION_URL],
  [{}, Icon.RUN],
])('finds the icon of %o', (operation, icon) => {
  expect(OperationsHelper.getIcon(operation)).toBe(icon);
});
