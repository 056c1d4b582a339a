/*
 * Connects custom operations to the rest of the server. It adds the operations that a member may
 * run to several views, answers requests for the data of a run, and runs the operations. Both
 * kinds of request go through find, which refuses a wrong member, scope or subject first. A run
 * then reads the body, checks the password, the values and the export in this order, and hands
 * over to the definition's own code.
 */
import { OperationsApi } from '@/rest/api/customization/OperationsApi';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { OperationScopeEnum } from '@/rest/model/enums';
import type { Context } from '../../bank/Context';
import { requireValues } from '../../bank/customFields';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import type { Paging } from '../../http/paging';
import { htmlPage, json, Reply } from '../../http/Reply';
import { permit } from '../../http/refusals';
import type { Definition } from './Definition';
import { Donations } from './Donations';
import { Operations } from './Operations';
import { SUBJECTS } from './subjects';

interface RunBody extends Paging {
  readonly formParameters?: CustomValues;
  readonly confirmationPassword?: string;
  readonly scannedQrCode?: string | null;
  readonly exportFormat?: string;
  readonly pageContext?: string;
}

/**
 * The scopes of custom operations that have paths of their own. "user" stands for the scope "system" too: operations on
 * users and on the system have the same paths.
 */
type PathScope = keyof typeof SUBJECTS | 'user' | 'internal';

/**
 * "internal" has no subject, so its path is just /operations/{operation}/run and the handler falls
 * back to an empty subject. Without "as const", the scopes would widen to string and find would
 * not accept them.
 */
const RUN_PATHS = [
  ['user', '/{subject}'],
  ['internal', ''],
  ['advertisement', '/marketplace/{subject}'],
  ['record', '/records/{subject}'],
  ['transfer', '/transfers/{subject}'],
  ['contact', '/contact-list/{subject}'],
  ['contactInfo', '/contact-infos/{subject}'],
] as const;

const MARKET_HALL = `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width"><title>Market hall</title>
<body style="font: 16px/1.5 system-ui; margin: 32px"><h1>Market hall</h1>
<p>North aisle: bread, cheese, vegetables.<br>South aisle: repair café, tool library.</p>`;

export const operations: Feature = (bank, routes) => {
  const state = bank.use(Operations);
  // An operation without a scope counts as "internal" here. Those for other users are left out
  // unless onOthers is set, so "nominate" is missing from a member's own data and appears on the
  // profiles of others.
  const offer = (member: Member, context: Context, scopes: readonly OperationScopeEnum[], onOthers = false) =>
    state.all
      .filter(
        ({ operation: { scope = 'internal' }, isFor, isOnOthers = false }) =>
          scopes.includes(scope) && isFor(member) && isOnOthers === onOthers,
      )
      .map((definition) => state.view(definition, context));

  bank.views.userData.add((member, context) => ({ operations: offer(member, context, ['user', 'system']) }));
  // Without a session, the result is falsy and offer does not run.
  bank.views.operations.add(
    ({ scope }, context) => context.session && { operations: offer(context.member, context, [scope]) },
  );
  bank.views.transfer.add(
    (_, context) => context.session && { operations: offer(context.member, context, ['transfer']) },
  );
  bank.views.profile.add(
    (user, context) =>
      user !== context.member && {
        permissions: { operations: offer(context.member, context, ['user'], true) },
      },
  );

  const dataForRun = (scope: PathScope, subject: string, key: string, context: Context) =>
    state.dataForRun(find(scope, subject, key, context), context);
  const api = OperationsApi;
  routes.on(api.getOperationDataForRun, (path, context) =>
    dataForRun('internal', '', path.operation, context),
  );
  routes.on(api.getOwnerOperationDataForRun, (path, context) =>
    dataForRun('user', path.owner, path.operation, context),
  );
  routes.on(api.getAdOperationDataForRun, (path, context) =>
    dataForRun('advertisement', path.ad, path.operation, context),
  );
  routes.on(api.getTransferOperationDataForRun, (path, context) =>
    dataForRun('transfer', path.key, path.operation, context),
  );
  const byId = (scope: PathScope) => (path: { id: string; operation: string }, context: Context) =>
    dataForRun(scope, path.id, path.operation, context);
  routes.on(api.getRecordOperationDataForRun, byId('record'));
  routes.on(api.getContactOperationDataForRun, byId('contact'));
  routes.on(api.getContactInfoOperationDataForRun, byId('contactInfo'));

  for (const [scope, path] of RUN_PATHS) {
    const handler = (
      { subject = '', operation }: { subject?: string; operation: string },
      context: Context,
    ) => run(find(scope, subject, operation, context), subject, context);
    // Servers from 4.11 on take a form that may hold a file; older ones take JSON.
    routes.raw(`POST ${path}/operations/{operation}/run`, handler);
    routes.raw(`POST ${path}/operations/{operation}/run-upload`, handler, { since: '4.11' });
  }

  // A callback passes by find and run: it concludes what the operation "donate" began.
  routes.on(api.runCustomOperationCallback, ({ id, token, httpRequestData }) =>
    bank.use(Donations).conclude(id, token, httpRequestData),
  );
  // The operation "marketPlan" sends users to this path, so change both together.
  routes.site('GET /market-hall', () => htmlPage(MARKET_HALL));
};

/**
 * The path "user" with the subject "system" demands an operation of the scope "system"; an
 * operation on users is refused there, and the reverse.
 */
function find(scope: PathScope, subject: string, key: string, context: Context): Definition {
  const definition = context.bank.use(Operations).get(key);
  permit(definition.isFor(context.member));
  const isOfSystem = scope === 'user' && subject === 'system';
  permit(definition.operation.scope === (isOfSystem ? 'system' : scope));
  // Boolean turns a missing isOnOthers into false. Otherwise, an ordinary operation on oneself
  // would compare false with undefined and be refused.
  if (scope === 'user' && !isOfSystem)
    permit((context.user(subject) !== context.member) === Boolean(definition.isOnOthers));
  // Called for its refusal alone. The definition gets the subject's key and looks the subject up
  // again.
  if (scope !== 'user' && scope !== 'internal') SUBJECTS[scope](subject, context);
  return definition;
}

async function run(definition: Definition, subject: string, context: Context) {
  const { bank, request, member } = context;
  const { data, file } = await request.dataWithFile<RunBody>('params');
  // This comes before the operation runs, so a refused password leaves nothing half done.
  if (definition.isConfirmed) context.confirm(member, data.confirmationPassword);
  const values = requireValues(bank, definition.operation.formParameters ?? [], data.formParameters);
  // Servers before 4.15 read the wish for a CSV file from pageContext, later ones from
  // exportFormat.
  const isExport = (bank.isOlderThan('4.15') ? data.pageContext : data.exportFormat) === 'csv';
  permit(!isExport || definition.operation.allowExport === true);
  // The body is spread first, so that the checked values and the subject from the path win over
  // fields of the same name in the body.
  const result = await definition.run({ ...data, values, subject, file, isExport }, context);
  // A definition may build its own Reply, for example for a download; other results become JSON.
  return result instanceof Reply ? result : json(result);
}
