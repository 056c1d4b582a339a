import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { UserImageKind } from '@/rest/model/enums';

export const ImagesApi = operations('ImagesApi', {
  deleteImage: { send: 'DELETE /images/{id}' },
  /** For servers older than 4.17; newer ones send the images with the advertisement. */
  listAdImages: {
    send: 'GET /marketplace/{ad}/images',
    result: [object<StoredFile>],
  },
  listUserImages: {
    send: 'GET /{user}/images',
    query: { kind: UserImageKind },
    result: [object<StoredFile>],
  },
  reorderAdImages: { send: 'PUT /marketplace/{ad}/images/order', query: { ids: [text] } },
  reorderProfileImages: { send: 'PUT /{user}/images/order', query: { ids: [text] } },
  viewImage: { send: 'GET /images/{id}', result: object<StoredFile> },
});
