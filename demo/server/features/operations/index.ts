import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import type { Context } from '../../bank/Context';
import type { Feature } from '../../Feature';
import { json } from '../../http/Reply';
import { found } from '../../http/refusals';

interface Run {
  readonly formParameters?: Readonly<Record<string, string>>;
}

/** Operations that the bank's administration made up, by the name under which they are run. */
const OPERATIONS: Readonly<Record<string, (run: Run, file: File | null) => Promise<RunOperationResult>>> = {
  async checkPaymentList({ formParameters = {} }, file) {
    const lines = (await file?.text())?.split('\n').filter((line) => line.trim() !== '') ?? [];
    const count = Math.max(0, lines.length - (formParameters.hasHeading === 'true' ? 1 : 0));
    return {
      resultType: 'notification',
      notificationLevel: file ? 'information' : 'error',
      notification: file ? `Payments in ${file.name}: ${count}` : 'Choose the list to check.',
    };
  },
};

export const operations: Feature = (_, routes) => {
  // Servers from 4.11 on take a form that may hold a file; older ones take JSON.
  routes.raw('POST /{owner}/operations/{operation}/run', run);
  routes.raw('POST /{owner}/operations/{operation}/run-upload', run, { since: '4.11' });
};

async function run({ operation }: { readonly operation: string }, { request }: Context) {
  const { data, file } = await request.dataWithFile<Run>('params');
  return json(await found(OPERATIONS[operation], 'CustomOperation')(data, file));
}
