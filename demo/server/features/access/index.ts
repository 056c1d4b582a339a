import type { Feature } from '../../Feature';
import { agreements } from './agreements';
import { login } from './login';

export const access: Feature = (bank, routes) => {
  login(bank, routes);
  agreements(bank, routes);
};
