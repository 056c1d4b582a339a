/*
 * Runs custom operations by name, with the same handler behind a JSON route and a form route. The
 * two routes differ only in how they read a Run from the request.
 */
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import { type DemoRequest, json, Refusal, readForm } from '../http';
import type { Router } from '../Router';
import { loggedIn } from './startUp';

interface Run {
  readonly formParameters?: Readonly<Record<string, string>>;
  readonly file?: File | null;
}

/** Operations that the bank's administration made up, by the name under which they are run. */
const OPERATIONS: Readonly<Record<string, (run: Run) => Promise<RunOperationResult>>> = {
  async checkPaymentList({ formParameters = {}, file }) {
    // Blank lines are dropped, so a line break at the end adds no payment; without a file the list
    // is empty.
    const lines = (await file?.text())?.split('\n').filter((line) => line.trim() !== '') ?? [];
    // Three lines with a heading give 2. The lower bound keeps an empty file with a heading at 0,
    // not -1.
    const count = Math.max(0, lines.length - (formParameters.hasHeading === 'true' ? 1 : 0));
    return {
      resultType: 'notification',
      notificationLevel: file ? 'information' : 'error',
      notification: file ? `Payments in ${file.name}: ${count}` : 'Choose the list to check.',
    };
  },
};

export function operationRoutes(router: Router): void {
  // Servers from 4.11 on take a form that may hold a file; older ones take JSON.
  for (const [form, read] of [
    ['run', async (request: DemoRequest) => request.json<Run>()],
    ['run-upload', readRun],
  ] as const) {
    router.on('POST', `/{owner}/operations/{operation}/${form}`, async ({ request, session }) => {
      loggedIn(session);
      const operation = OPERATIONS[request.parameters.operation ?? ''];
      if (!operation) throw new Refusal(404, { entityType: 'CustomOperation' });
      return json(await operation(await read(request)));
    });
  }
}

async function readRun(request: DemoRequest): Promise<Run> {
  const { fields, file } = await readForm(request);
  const params = fields.get('params');
  // The params part may arrive as text or as a file holding JSON. The uploaded file is spread
  // last, so a "file" key inside params can't replace it.
  return { ...JSON.parse((params instanceof File ? await params.text() : params) ?? '{}'), file };
}
