import { randomInt, randomUUID } from 'node:crypto';
import { CaptchaApi, type CaptchaResponse } from '@/rest/api/access/CaptchaApi';
import type { CaptchaProviderEnum } from '@/rest/model/enums';
import type { Feature } from '../../Feature';
import { htmlPage, inline } from '../../http/Reply';
import { FOR_GUESTS } from '../../http/Routes';
import { found } from '../../http/refusals';
import { invalid } from '../../http/Validation';

/** Without characters that look like others, such as 0 and O. */
const CHARACTERS = 'ACDEFHKLMNPRTUVWXY3479';

/** How guests show that they are people. */
export class Captchas {
  /** The captcha provider that the server's responses tell the application to use. */
  provider: CaptchaProviderEnum = 'internal';
  /** The text of each picture, by its challenge. */
  readonly texts = new Map<string, string>();
  /** The tokens that the page of the pretend external captcha service has issued. */
  readonly tokens = new Set<string>();

  /** Refuses a wrong response. A right one is valid only once, so call this after the request's other checks. */
  check(captcha: Partial<CaptchaResponse> | null | undefined, property = 'captchaText'): void {
    const [challenge, response] = [captcha?.challenge ?? '', captcha?.response ?? ''];
    const isRight =
      this.provider === 'internal'
        ? this.texts.get(challenge) === response.trim().toUpperCase() && this.texts.delete(challenge)
        : this.tokens.delete(response);
    if (!isRight) throw invalid(property, "The code doesn't match the picture.");
  }
}

export const captchas: Feature = (bank, routes) => {
  const { texts, tokens } = bank.use(Captchas);

  routes.on(
    CaptchaApi.newCaptcha,
    ({ previousChallenge = '' }) => {
      texts.delete(previousChallenge);
      const challenge = bank.nextId();
      texts.set(
        challenge,
        Array.from({ length: 5 }, () => CHARACTERS[randomInt(CHARACTERS.length)]).join(''),
      );
      return challenge;
    },
    FOR_GUESTS,
  );
  routes.on(CaptchaApi.deleteCaptcha, ({ id }) => void texts.delete(id), FOR_GUESTS);
  routes.raw(
    'GET /captcha/{id}',
    ({ id }) => inline({ contentType: 'image/svg+xml', content: draw(found(texts.get(id), 'Captcha')) }),
    { access: 'anyone' },
  );
  routes.site('GET /mobile-recaptcha', () => {
    const token = randomUUID();
    tokens.add(token);
    return htmlPage(challengePage(token));
  });
};

function draw(text: string): string {
  const characters = [...text].map(
    (character, index) =>
      `<text transform="translate(${40 + index * 40} ${randomInt(46, 62)}) rotate(${randomInt(-22, 22)})">${character}</text>`,
  );
  const wave = () =>
    `<path d="M8 ${randomInt(20, 60)}Q70 ${randomInt(80)} 120 40T232 ${randomInt(20, 60)}"/>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="80">
    <rect width="240" height="80" rx="8" fill="#f4f4f4"/>
    <g fill="none" stroke="#7d93a8" stroke-width="2">${wave()}${wave()}</g>
    <g fill="#27445f" font-family="serif" font-size="40" text-anchor="middle">${characters.join('')}</g>
  </svg>`;
}

function challengePage(token: string): string {
  return `<!doctype html>
    <html lang="en">
    <meta name="viewport" content="width=device-width">
    <title>Captcha</title>
    <label style="display: flex; gap: 14px; align-items: center; margin: 48px 16px; padding: 24px;
        border: 1px solid #ccc; border-radius: 8px; font: 17px sans-serif">
      <input type="checkbox" style="width: 28px; height: 28px"> I am a person
    </label>
    <script>
      document.querySelector('input').onchange = () =>
        parent.postMessage(JSON.stringify({ recaptchaToken: '${token}' }), '*');
    </script>`;
}
