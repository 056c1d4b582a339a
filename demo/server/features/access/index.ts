/*
 * Sets up the ways into the application by running the login and its related features one after
 * another on the same bank and routes.
 */
import type { Feature } from '../../Feature';
import { agreements } from './agreements';
import { forgottenPasswords } from './forgottenPasswords';
import { identityProviders } from './identityProviders';
import { login } from './login';
import { passwords } from './passwords';

export const access: Feature = (bank, routes) => {
  login(bank, routes);
  agreements(bank, routes);
  identityProviders(bank, routes);
  passwords(bank, routes);
  forgottenPasswords(bank, routes);
};
