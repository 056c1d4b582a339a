import { withoutSlash } from '@/rest/rootAddress';
import { isBlank } from '@/utils/MobileUtils';
import { Configuration } from './Configuration';

/** The server's address for links that are sent to others, without a slash at the end. */
export function getPublicAddress(): string {
  const rootUrl = Configuration.getData()?.rootUrl;
  return withoutSlash((isBlank(rootUrl) ? Configuration.getRootUrl() : rootUrl) ?? '');
}
