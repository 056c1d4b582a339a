import { Html } from '@/utils/Html';

/**
 * The script that leads the user back into the application. A real phone opens the link. A pretend phone in another tab
 * receives it over the channel. Without any phone, the server leads this tab back.
 */
const LEAD_BACK = `
async function choose(choice) {
  const link = await (await fetch('?choice=' + choice, { method: 'POST' })).text();
  if (/Android|iPhone|iPad/.test(navigator.userAgent)) return location.assign(link);
  const channel = new BroadcastChannel('pretendLinks');
  const withoutPhone = setTimeout(() => {
    const [form] = document.forms;
    form.link.value = link;
    form.submit();
  }, 2000);
  channel.onmessage = ({ data }) => {
    if (data.taken !== location.href) return;
    clearTimeout(withoutPhone);
    window.close();
  };
  channel.postMessage({ from: location.href, link });
}`;

/**
 * A page of a pretend external site. A tap posts the number of the choice to the page's own address, whose response is
 * the link that leads back into the application.
 */
export function drawChoicePage(title: string, head: Html, choices: readonly (string | Html)[]): string {
  const buttons = [...choices, 'Cancel'].map(
    (choice, index) => Html.format`<button onclick="choose(${String(index)})">${choice}</button>`,
  );
  return Html.format`<!doctype html><html lang="en"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>
  body { max-width: 360px; margin: 56px auto; padding: 0 20px; font: 16px/1.4 system-ui; text-align: center; }
  button { width: 100%; margin: 6px 0; padding: 12px; border: 1px solid #CBD2DA; border-radius: 12px; background: none; font: inherit; }
</style>
${head}${Html.join(buttons)}
<form method="post" action="/lead-back"><input type="hidden" name="link"></form>
<script>${Html.trust(LEAD_BACK)}</script>`.markup;
}
