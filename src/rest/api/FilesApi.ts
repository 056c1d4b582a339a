/*
 * Declares the call that deletes a file by its id.
 */
import { operations } from './operations';

export const FilesApi = operations('FilesApi', {
  deleteRawFile: { send: 'DELETE /files/{id}' },
});
