/*
 * Maps the page keys for records to two lazily imported modules, so that all search and tile keys
 * share one page.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

const search = () => import('./RecordsSearchPage');
const details = () => import('./RecordDetailsPage');

export const recordsPages: FeaturePages = {
  RECORD_SYSTEM_TILED: search,
  RECORD_SYSTEM_SEARCH: search,
  RECORD_USER_TILED: search,
  RECORD_USER_SEARCH: search,
  RECORD_MY_TILED: search,
  RECORD_MY_SEARCH: search,
  RECORD_DETAILS: details,
  RECORD_VIEW: details,
};
