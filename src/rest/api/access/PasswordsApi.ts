import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { PasswordData, PasswordsListData } from '@/rest/model/access/PasswordInput';

export const PasswordsApi = operations('PasswordsApi', {
  changeGenerated: { send: 'POST /passwords/{type}/change-generated', confirmed: true, result: text },
  changePassword: {
    send: 'POST /{user}/passwords/{type}/change',
    body: { changePassword: object<{ oldPassword: string | null; newPassword: string | null }> },
    once: true,
  },
  generatePassword: { send: 'POST /passwords/{type}/generate', once: true, result: text },
  getUserPasswordsData: {
    send: 'GET /{user}/passwords/{type}',
    result: object<PasswordData>,
  },
  getUserPasswordsListData: {
    send: 'GET /{user}/passwords/list-data',
    result: object<PasswordsListData>,
  },
});
