import { element } from '@/client/widgets/core/element';
import { host } from '@/host/HostLibrary';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { getRootAddress } from '@/rest/rootAddress';
import { isWebAddress } from '@/utils/webAddress';

/** A framed site works as in a browser and may link to the application's pages, but can't replace the application. */
const SANDBOX =
  'allow-scripts allow-forms allow-modals allow-downloads allow-popups allow-top-navigation-to-custom-protocols';

/** A site of the application's own origin could use these to get out of its sandbox, so only other sites have them. */
const FOREIGN_SANDBOX = `${SANDBOX} allow-same-origin allow-popups-to-escape-sandbox`;

/** Refuses anything but a web address. */
export function readSite(address: string): URL {
  const url = toUrl(address);
  if (url && isWebAddress(url.href)) return url;
  throw new PageNotAvailableException('The address of the page is no web address');
}

/**
 * Whether the site may be shown within the application. On iPhones, a framed site can call the shell's plugins, which
 * read the stored data: only the platform server may.
 */
export function mayBeFramed({ origin }: URL): boolean {
  return !host.isMobile || !host.isIos() || origin === toUrl(getRootAddress() ?? '')?.origin;
}

export function createFrame(url: URL, title: string): HTMLIFrameElement {
  const frame = element('iframe');
  frame.setAttribute('sandbox', url.origin === location.origin ? SANDBOX : FOREIGN_SANDBOX);
  Object.assign(frame.style, { width: '100.0%', borderWidth: '0.0px' });
  frame.title = title;
  frame.src = url.href;
  return frame;
}

function toUrl(address: string): URL | null {
  try {
    return new URL(address);
  } catch {
    return null;
  }
}
