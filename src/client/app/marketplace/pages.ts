/*
 * Maps the name of each marketplace page to a function that imports its module. The import runs
 * only when the function is called, so listing a page here doesn't load its code.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const marketplacePages: FeaturePages = {
  BROWSE_AD_CATEGORIES: () => import('./categories/BrowseAdCategoriesPage'),
  AD_SEARCH: () => import('./search/AdvertisementSearchPage'),
  AD_MAP_SEARCH: () => import('./search/AdMapSearchPage'),
  VIEW_AD: () => import('./view/ViewAdvertisementPage'),
  MY_ADVERTISEMENTS: () => import('./own/UserAdsSearchPage'),
  AD_DETAILS: () => import('./own/AdDetailsPage'),
  AD_QUESTIONS: () => import('./questions/UnansweredAdQuestionsSearchPage'),
  AD_QUESTION_DETAILS: () => import('./questions/AdQuestionDetailsPage'),
  AD_INTERESTS: () => import('./interests/AdInterestsListPage'),
  EDIT_AD_INTEREST: () => import('./interests/EditAdInterestPage'),
};
