/*
 * Maps page names to functions that import the matching modules. The imports are dynamic, so a
 * module is loaded when its function is called and not when this map is read.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const referencesPages: FeaturePages = {
  REFERENCES_SEARCH: () => import('./ReferencesSearchPage'),
  REFERENCE_DETAILS: () => import('./ReferenceDetailsPage'),
  FEEDBACKS: () => import('./feedbacks/TransactionFeedbacksPage'),
  FEEDBACKS_SEARCH: () => import('./feedbacks/TransactionFeedbackSearchPage'),
  PAYMENTS_AWAITING_FEEDBACK: () => import('./feedbacks/TransactionAwaitingFeedbackSearchPage'),
  FEEDBACK_DETAILS: () => import('./feedbacks/TransactionFeedbackDetailsPage'),
  PAYMENT_FEEDBACK_IGNORED_USERS: () => import('./feedbacks/TransactionFeedbackIgnoredUsersListPage'),
  ADD_USER_TO_IGNORE_LIST: () => import('./feedbacks/TransactionFeedbackAddIgnoredUserPage'),
};
