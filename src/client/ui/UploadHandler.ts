import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { afterLookUps } from '@/client/widgets/fields/autocomplete/afterLookUps';
import type { HasUpload } from '@/client/widgets/upload/HasUpload';
import { getLayout } from './MainLayout';

type Uploads = readonly (HasUpload | null)[] | null;

export const UploadHandler = {
  /**
   * For an action that leads to a change: looks up the users whose names were typed just now, sends again the files whose
   * upload has failed, and then runs the action if no upload is pending. Otherwise the user can check again, or discard
   * the uploads.
   */
  runAfterUploads(action: () => unknown, fields: Uploads = null): unknown {
    return afterLookUps(() => (isPending(fields) ? finishUploads(action, fields) : action()), hold);
  },
};

const hold = <T>(step: () => Promise<T>) => getLayout().sending.hold(step, false);

async function finishUploads(action: () => unknown, fields: Uploads): Promise<unknown> {
  await hold(() => Promise.all((fields ?? []).map((field) => field?.retryUploads())));
  return isPending(fields) ? askToWait(action, fields) : action();
}

function isPending(fields: Uploads): boolean {
  return fields?.some((field) => field?.hasPendingUploads()) ?? false;
}

function askToWait(action: () => unknown, fields: Uploads): void {
  shell().notices.confirm(
    message('GENERAL.pendingUpload'),
    () => UploadHandler.runAfterUploads(action, fields),
    action,
    message('UI.retry'),
    message('UI.discard'),
  );
}
