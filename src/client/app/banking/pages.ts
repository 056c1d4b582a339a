/*
 * Maps page names to functions that import a page's module only when called, so the code of a
 * banking page is not loaded before it is needed. Menus and rows open pages by these names.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const bankingPages: FeaturePages = {
  ACCOUNTS: () => import('./accounts/AccountsPage'),
  ACCOUNT_DETAILS: () => import('./accounts/AccountDetailsPage'),
  ACCOUNT_VISIBILITY: () => import('./accounts/AccountVisibilitySettingsPage'),
  EXTERNAL_PAYMENTS: () => import('./searches/ExternalPaymentsPage'),
  EXTERNAL_PAYMENT_SEARCH: () => import('./searches/ExternalPaymentSearchPage'),
  PAYMENT_REQUESTS: () => import('./searches/PaymentRequestsPage'),
  PAYMENT_REQUEST_SEARCH: () => import('./searches/PaymentRequestSearchPage'),
  SCHEDULED_PAYMENTS: () => import('./searches/InstallmentsSearchPage'),
};
