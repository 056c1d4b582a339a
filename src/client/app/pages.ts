import { registerPage } from '@/client/ui/pageFactory';
import { GuestConfigurationPage } from './configuration/GuestConfigurationPage';
import { LoadGeneralDataPage } from './configuration/LoadGeneralDataPage';
import { WelcomePage } from './login/WelcomePage';

/**
 * One line for each page. Those of the start are imported above and belong to the core: `() => WelcomePage`. All others
 * load when they are first opened: `() => import('./banking/AccountsPage')`.
 */
export function registerPages(): void {
  registerPage(() => GuestConfigurationPage, 'GUEST_CONFIGURATION');
  registerPage(() => import('./content/InformationPage'), 'INFORMATION');
  registerPage(() => LoadGeneralDataPage, 'LOAD_GENERAL_DATA');
  registerPage(() => WelcomePage, 'WELCOME');
}
