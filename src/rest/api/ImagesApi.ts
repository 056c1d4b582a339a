/*
 * Declares the calls to list, view, reorder and delete images of advertisements and users. A new
 * order is sent as the list `ids` in the query, without a body. `viewImage` results in an object,
 * not in a text.
 */
import { UserImageKind } from '@/rest/model/enums';
import { object, text } from './kinds';
import { operations } from './operations';

export const ImagesApi = operations('ImagesApi', {
  deleteImage: { send: 'DELETE /images/{id}' },
  listAdImages: { send: 'GET /marketplace/{ad}/images', query: { fields: [text] }, result: [object] },
  listUserImages: {
    send: 'GET /{user}/images',
    query: { fields: [text], kind: UserImageKind },
    result: [object],
  },
  reorderAdImages: { send: 'PUT /marketplace/{ad}/images/order', query: { ids: [text] } },
  reorderProfileImages: { send: 'PUT /{user}/images/order', query: { ids: [text] } },
  viewImage: { send: 'GET /images/{id}', query: { fields: [text] }, result: object },
});
