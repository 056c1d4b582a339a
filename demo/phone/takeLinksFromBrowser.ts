import type { PretendPhone } from './PretendPhone';

/**
 * A tab that the application opened stands for the phone's browser. When the user taps a link to the application in
 * that tab, the tab sends the link over the channel "pretendLinks".
 */
export function takeLinksFromBrowser(phone: PretendPhone): void {
  const channel = new BroadcastChannel('pretendLinks');
  channel.onmessage = ({ data: { from, link } }) => {
    if (!link || !JSON.stringify(phone.calls).includes(from)) return;
    channel.postMessage({ taken: from });
    phone.openLink(link);
  };
}
