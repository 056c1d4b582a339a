import { operations } from '@/rest/api/operations';

export const FilesApi = operations('FilesApi', {
  deleteRawFile: { send: 'DELETE /files/{id}' },
});
