/*
 * Compiles the theme's Less files with sample server settings and checks that texts and icons
 * stand out enough from their backgrounds. For each pair, `getContrasts` adds a small rule that
 * makes Less print both brightness values, then reads them back from the CSS and turns them into a
 * ratio. The test combines six main colours with four sets of further definitions, so 24 themes
 * are compiled.
 */
import { readFileSync } from 'node:fs';
import less from 'less';
import { expect, it } from 'vitest';

const read = (name: string) => readFileSync(`www/css/${name}.less`, 'utf8');

/** The colours of texts and icons, each with the background on which it is used. */
const PAIRS = [
  ['font-color-normal', 'background-color'],
  ['font-color-xlight', 'background-color'],
  ['link-text-color', 'background-color'],
  ['placeholder-color', 'background-color'],
  ['row-sub-color', 'background-color'],
  ['highlight-positive', 'background-color'],
  ['highlight-negative', 'background-color'],
  ['important-color', 'background-color'],
  ['detailed-description-color', 'detailed-background-color'],
  ['action-text-color', 'action-background-color'],
  ['secondary-text-color', 'secondary-background-color'],
  ['user-icon-color', 'user-background-color'],
  ['detailed-icon-color', 'row-icon-background-color'],
  ['menu-icon-color', 'row-icon-background-color'],
  ['menu-market-color', 'menu-market-background-color'],
  ['menu-people-color', 'menu-people-background-color'],
  ['menu-bank-color', 'menu-bank-background-color'],
  ['notification-error-text-color', 'notification-error-background-color'],
  ['notification-info-icon-color', 'notification-info-background-color'],
  ['notification-warning-icon-color', 'notification-warning-background-color'],
] as const;

const DARK = '@main-background-color: #15181C;';

/** The contrast of each pair, from 1 to 21. Texts and icons need 4.5 to be legible. */
async function getContrasts(definitions: string): Promise<Record<string, number>> {
  const rules = PAIRS.map(([text, background]) => `${text} { a: luma(@${text}); b: luma(@${background}); }`);
  // Less uses the last definition of a variable, so the server's definitions must follow the
  // defaults that they override. Colours derived from them change too, as Less resolves variables
  // only when they are used.
  const sources = [read('tesmar'), read('definitions'), definitions, read('variables'), ...rules];
  const { css } = await less.render(sources.join('\n'));
  const found = css.matchAll(/([\w-]+) \{\s*a: ([\d.]+)%;\s*b: ([\d.]+)%/g);
  return Object.fromEntries(
    [...found].map(([, name, one, other]) => {
      // The formula needs the brighter value on top, whichever of the two is the text: white on
      // black gives (100 + 5) / (0 + 5) = 21.
      const [dark = 0, light = 0] = [Number(one), Number(other)].sort((a, b) => a - b);
      return [name, (light + 5) / (dark + 5)];
    }),
  );
}

it.each(['#1E75BD', '#F2B600', '#CDDC39', '#0D1B4C', '#C62828', '#00BCD4'])(
  'a server that only changes the main colour to %s gets texts and icons that can be read, on dark pages too',
  async (color) => {
    for (const background of [
      '',
      DARK,
      `${DARK} @base-text-color: #E9ECEF;`,
      `${DARK} @background-color: #FFFFFF;`,
    ]) {
      const contrasts = await getContrasts(`@theme-main-color: ${color}; ${background}`);
      // A rule that the pattern misses would otherwise go unchecked.
      expect(Object.keys(contrasts)).toHaveLength(PAIRS.length);
      expect(Object.entries(contrasts).filter(([, contrast]) => contrast < 4.5)).toEqual([]);
    }
  },
);
