import type { UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import { object } from './kinds';
import { operations } from './operations';

export const ValidationApi = operations('ValidationApi', {
  validateUserRegistration: {
    send: 'POST /validate/registration/{key}',
    result: object<UserRegistrationResult>,
  },
});
