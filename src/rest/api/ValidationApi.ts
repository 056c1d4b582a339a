import { object } from './kinds';
import { operations } from './operations';

export const ValidationApi = operations('ValidationApi', {
  validateUserRegistration: { send: 'POST /validate/registration/{key}', result: object },
});
