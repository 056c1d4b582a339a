import { element } from '@/client/widgets/core/element';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';

/** A framed site works as in a browser and may link to the application's pages, but can't replace the application. */
const SANDBOX =
  'allow-scripts allow-forms allow-modals allow-popups allow-top-navigation-to-custom-protocols';

/** Shows another site. Anything but a web address is refused. */
export function createFrame(address: string, title: string): HTMLIFrameElement {
  const url = toWebUrl(address);
  if (!url) throw new PageNotAvailableException('The address of the page is no web address');
  const frame = element('iframe');
  // A site of the application's own origin could remove its sandbox, so it doesn't keep that origin.
  frame.setAttribute('sandbox', url.origin === location.origin ? SANDBOX : `${SANDBOX} allow-same-origin`);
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
