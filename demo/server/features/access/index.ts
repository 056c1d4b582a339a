import type { Feature } from '../../Feature';
import { agreements } from './agreements';
import { identityProviders } from './identityProviders';
import { login } from './login';

export const access: Feature = (bank, routes) => {
  login(bank, routes);
  agreements(bank, routes);
  identityProviders(bank, routes);
};
