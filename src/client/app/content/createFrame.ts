import { element } from '@/client/widgets/core/element';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';

/** A framed site works as in a browser and may link to the application's pages, but can't replace the application. */
const SANDBOX =
  'allow-scripts allow-forms allow-modals allow-downloads allow-popups allow-top-navigation-to-custom-protocols';

/** A site of the application's own origin could use these to get out of its sandbox, so only other sites have them. */
const FOREIGN_SANDBOX = `${SANDBOX} allow-same-origin allow-popups-to-escape-sandbox`;

/** Shows another site. Anything but a web address is refused. */
export function createFrame(address: string, title: string): HTMLIFrameElement {
  const url = toWebUrl(address);
  if (!url) throw new PageNotAvailableException('The address of the page is no web address');
  const frame = element('iframe');
  frame.setAttribute('sandbox', url.origin === location.origin ? SANDBOX : FOREIGN_SANDBOX);
  Object.assign(frame.style, { width: '100.0%', borderWidth: '0.0px' });
  frame.title = title;
  frame.src = url.href;
  return frame;
}

function toWebUrl(address: string): URL | null {
  try {
    const url = new URL(address);
    return url.protocol === 'http:' || url.protocol === 'https:' ? url : null;
  } catch {
    return null;
  }
}
