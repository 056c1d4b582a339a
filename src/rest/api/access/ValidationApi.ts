import { object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';

export const ValidationApi = operations('ValidationApi', {
  validateUserRegistration: {
    send: 'POST /validate/registration/{key}',
    once: true,
    result: object<UserRegistrationResult>,
  },
});
