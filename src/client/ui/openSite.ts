import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { host } from '@/host/HostLibrary';
import { Html } from '@/utils/Html';
import { isWebAddress } from '@/utils/webAddress';
import { showNews } from './notices/showNews';

/**
 * Opens another site after a request. Browsers block this if the response was slow, because they count the seconds since the
 * last tap: then a notice offers the site.
 * @param onOpen called once the site is opened
 */
export function openSite(address: string, onOpen = () => {}): void {
  if (host.isMobile || navigator.userActivation?.isActive !== false || !isWebAddress(address)) {
    ScriptBridge.openUrl(address);
    onOpen();
    return;
  }
  // Read it as the browser does: what stands before an "@" can look like another site.
  const name = Object.assign(element('a'), { href: address }).host;
  const link = Html.format`<a href="${address}">${name}</a>`;
  showNews(Html.join([message('GENERAL.siteBlocked'), link], ' '), onOpen);
}
