import { mkdirSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { Resvg } from '@resvg/resvg-js';

const FONT = new URL(
  'node_modules/@expo-google-fonts/roboto/500Medium/Roboto_500Medium.ttf',
  import.meta.url,
);

/** The height of the picture: three times that in which pages show it, for dense screens. */
const HEIGHT = 144;

const LOGO = `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 404 120">
  <rect width="120" height="120" rx="34" fill="#1E75BD"/>
  <path d="M34 42h54M61 42v25c0 13 8 20 20 20" fill="none" stroke="#FFF" stroke-width="15"
    stroke-linecap="round" stroke-linejoin="round"/>
  <circle cx="37" cy="79" r="9" fill="#9BD0F5"/>
  <text x="144" y="87" font-family="Roboto" font-weight="500" font-size="78" letter-spacing="-1" fill="#242424">Tesmar</text>
</svg>`;

/** Writes the default logo, which an installation replaces by its own. */
export function buildLogo(path) {
  const font = { fontFiles: [fileURLToPath(FONT)], loadSystemFonts: false };
  const picture = new Resvg(LOGO, { font, fitTo: { mode: 'height', value: HEIGHT } }).render();
  mkdirSync(new URL('.', path), { recursive: true });
  writeFileSync(path, picture.asPng());
}
