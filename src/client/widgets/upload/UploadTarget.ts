import type { WrappedFile } from '@/client/model/files/WrappedFile';
import { Configuration } from '@/client/utils/store/Configuration';
import { FilesApi } from '@/rest/api/common/FilesApi';
import { ImagesApi } from '@/rest/api/common/ImagesApi';
import { ask } from '@/rest/ask';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { uploadFile } from '@/rest/files/uploadFile';
import { ConnectionException } from '@/rest/model/errors/exceptions';
import { isBlank } from '@/utils/MobileUtils';
import { withoutPlace } from './scaling/exif';
import { isScalable, scaleImage } from './scaling/scaleImage';

export const TEMPORARY_IMAGES = 'images/temp';
export const TEMPORARY_FILES = 'files/temp';

const BEST_QUALITY = 100;

/** Uploads files to one address on the server. */
export class UploadTarget {
  /** The path of the operation, relative to "/api/". */
  path = '';
  fileParameterName = 'file';
  readonly parameters = new Map<string, string>();

  canScale({ skipResize, type }: WrappedFile): boolean {
    const { maxImageWidth, maxImageHeight } = Configuration.getData() ?? {};
    return !skipResize && isScalable(type) && Boolean(maxImageWidth && maxImageHeight);
  }

  /**
   * Scales a large picture down, as the server would do it anyway, and removes where a photo was taken: that may be the
   * user's home.
   */
  async prepare(chosen: WrappedFile): Promise<void> {
    const {
      maxImageWidth = 0,
      maxImageHeight = 0,
      jpegQuality = BEST_QUALITY,
    } = Configuration.getData() ?? {};
    const scaled = this.canScale(chosen)
      ? await scaleImage(chosen.file, maxImageWidth, maxImageHeight, jpegQuality)
      : chosen.file;
    chosen.file = await withoutPlace(scaled);
    chosen.size = chosen.file.size;
  }

  /** Resolves to the id that the server has assigned to the file. */
  async send({ file, name }: WrappedFile, onProgress: (share: number) => void): Promise<string> {
    const address = ContentHelper.getApiUrl(this.path);
    const { fileParameterName: fieldName, parameters: fields } = this;
    const upload = { address, fieldName, fields, file, name, onProgress };
    const id = await ask<string>((callback) => uploadFile(upload, callback));
    if (isBlank(id)) throw new ConnectionException('The server gave the file no identifier');
    return id;
  }

  /** Ignores errors, as the server deletes old temporary files anyway. */
  discard(id: string): void {
    if (this.path === TEMPORARY_IMAGES) ImagesApi.deleteImage({ id }).catch(() => {});
    if (this.path === TEMPORARY_FILES) FilesApi.deleteRawFile({ id }).catch(() => {});
  }
}
