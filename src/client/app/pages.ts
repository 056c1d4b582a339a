import { messagesPages } from '@/client/app/messages/pages';
import { notificationsPages } from '@/client/app/notifications/pages';
import { referencesPages } from '@/client/app/references/pages';
import { registerFeature } from '@/client/ui/pageFactory';
import { bankingPages } from './banking/pages';
import { cardsPages } from './cards/pages';
import { contentPages } from './content/pages';
import { documentsPages } from './documents/pages';
import { homePages } from './home/pages';
import { loginPages } from './login/pages';
import { marketplacePages } from './marketplace/pages';
import { operationsPages } from './operations/pages';
import { passwordsPages } from './passwords/pages';
import { paymentDetailsPages } from './paymentDetails/pages';
import { paymentPages } from './payments/pages';
import { posPages } from './pos/pages';
import { printingPages } from './printing/pages';
import { profileEditingPages } from './profileEditing/pages';
import { recordsPages } from './records/pages';
import { registrationPages } from './registration/pages';
import { settingsPages } from './settings/pages';
import { startUpPages } from './startUp/pages';
import { usersPages } from './users/pages';
import { vouchersPages } from './vouchers/pages';
import { webshopPages } from './webshop/pages';
import { wizardsPages } from './wizards/pages';

/**
 * One line for each feature, whose `pages.ts` names its pages. Pages needed at the start are bundled with the core, as
 * `() => WelcomePage`. All others load when they are first opened, as `() => import('./AccountsPage')`.
 */
export function registerPages(): void {
  registerFeature(bankingPages);
  registerFeature(cardsPages);
  registerFeature(startUpPages);
  registerFeature(contentPages);
  registerFeature(documentsPages);
  registerFeature(homePages);
  registerFeature(loginPages);
  registerFeature(marketplacePages);
  registerFeature(messagesPages);
  registerFeature(notificationsPages);
  registerFeature(referencesPages);
  registerFeature(paymentPages);
  registerFeature(passwordsPages);
  registerFeature(posPages);
  registerFeature(printingPages);
  registerFeature(profileEditingPages);
  registerFeature(operationsPages);
  registerFeature(recordsPages);
  registerFeature(registrationPages);
  registerFeature(settingsPages);
  registerFeature(paymentDetailsPages);
  registerFeature(usersPages);
  registerFeature(wizardsPages);
  registerFeature(vouchersPages);
  registerFeature(webshopPages);
}
