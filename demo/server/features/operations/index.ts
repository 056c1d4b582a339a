import { OperationsApi } from '@/rest/api/OperationsApi';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import type { Feature } from '../../Feature';
import { json, Reply } from '../../http/Reply';
import { found, permit } from '../../http/refusals';
import { DEFINITIONS, type Definition, type Run } from './definitions';

type Path = { readonly owner: string; readonly operation: string };

export const operations: Feature = (bank, routes) => {
  bank.views.userData.add((member) => ({
    operations: DEFINITIONS.filter(({ isFor }) => isFor?.(member)).map(({ operation }) =>
      menuView(bank, operation),
    ),
  }));

  routes.on(OperationsApi.getOwnerOperationDataForRun, (path, context) => find(path, context).operation);
  // Servers from 4.11 on take a form that may hold a file; older ones take JSON.
  routes.raw('POST /{owner}/operations/{operation}/run', run);
  routes.raw('POST /{owner}/operations/{operation}/run-upload', run, { since: '4.11' });
};

async function run(path: Path, context: Context) {
  const { data, file } = await context.request.dataWithFile<Run>('params');
  const result = await find(path, context).run(data, context, file);
  return result instanceof Reply ? result : json(result);
}

function find({ owner, operation: key }: Path, { member }: Context): Definition {
  const definition = found(
    DEFINITIONS.find(({ operation }) => operation.id === key || operation.internalName === key),
    'CustomOperation',
  );
  permit(definition.isFor?.(member) ?? true);
  permit((owner === 'system') === (definition.operation.scope === 'system'));
  return definition;
}

/** Servers before 4.11 tell only that there is a question. */
function menuView(bank: Bank, operation: CustomOperation): CustomOperation {
  const { confirmationText, ...rest } = operation;
  return bank.isOlderThan('4.11')
    ? { ...rest, canRunDirectly: true, hasConfirmationText: confirmationText !== undefined }
    : { hasFileUpload: false, requireConfirmationPassword: false, ...operation };
}
