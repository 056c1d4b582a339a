import type { PretendPhone } from './PretendPhone';

/** A tab that the phone opened stands for its browser: a link to the application that is tapped there arrives here. */
export function takeLinksFromBrowser(phone: PretendPhone): void {
  const channel = new BroadcastChannel('pretendLinks');
  channel.onmessage = ({ data: { from, link } }) => {
    if (!link || !JSON.stringify(phone.calls).includes(from)) return;
    channel.postMessage({ taken: from });
    phone.openLink(link);
  };
}
