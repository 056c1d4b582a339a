import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { HasUpload } from '@/client/widgets/upload/HasUpload';

export const UploadHandler = {
  /** Runs the action at once if no upload is pending. Otherwise the user can check again, or discard the uploads. */
  runAfterUploads(action: () => void, fields: readonly (HasUpload | null)[] | null): void {
    if (!fields?.some((field) => field?.hasPendingUploads())) {
      action();
      return;
    }
    shell().notices.confirm(
      message('GENERAL.pendingUpload'),
      () => UploadHandler.runAfterUploads(action, fields),
      action,
      message('UI.retry'),
      message('UI.discard'),
    );
  },
};
