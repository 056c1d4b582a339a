import { Html } from '@/utils/Html';

export const PROVIDER_MARK = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">
  <rect width="24" height="24" rx="7" fill="#6D4AD6"/><circle cx="12" cy="9.500" r="3.500" fill="#FFF"/>
  <path d="M5.500 19a6.500 5 0 0 1 13 0z" fill="#FFF"/></svg>`;

/** A real phone follows the link, a pretend one takes it from this tab; a bare browser starts the application with it. */
const LEAD_BACK = `
async function choose(person) {
  const link = await (await fetch('?person=' + person, { method: 'POST' })).text();
  if (/Android|iPhone|iPad/.test(navigator.userAgent)) return location.assign(link);
  const channel = new BroadcastChannel('pretendLinks');
  const withoutPhone = setTimeout(() => {
    localStorage.setItem('customUrlScheme', link);
    location.replace('/');
  }, 2000);
  channel.onmessage = ({ data }) => {
    if (data.taken !== location.href) return;
    clearTimeout(withoutPhone);
    window.close();
  };
  channel.postMessage({ from: location.href, link });
}`;

/** The provider's own site. */
export function drawProviderPage(title: string, people: readonly { name: string; email?: string }[]): string {
  const buttons = people.map(
    ({ name, email = 'shares no e-mail address' }, index) =>
      Html.format`<button onclick="choose(${String(index)})"><b>${name}</b><br>${email}</button>`,
  );
  return Html.format`<!doctype html><html lang="en"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>
  body { max-width: 360px; margin: 56px auto; padding: 0 20px; font: 16px/1.4 system-ui; text-align: center; }
  button { width: 100%; margin: 6px 0; padding: 12px; border: 1px solid #CBD2DA; border-radius: 12px; background: none; font: inherit; }
</style>
<img src="/town-pass/mark.svg" width="56" alt=""><h1>${title}</h1><p>Choose an account</p>
${Html.join(buttons)}<button onclick="choose(-1)">Cancel</button>
<script>${Html.trust(LEAD_BACK)}</script>`.markup;
}
