// Replaces the country names in the texts of the given languages by those that Node.js knows:
// node scripts/countries.mjs de fr
import { readFileSync, writeFileSync } from 'node:fs';
import { bundleFile, readBundle } from './keys.mjs';

/** The languages of the country names, for bundles whose own name isn't the right language tag. */
const TAGS = { ht: 'fr', in: 'id', iw: 'he', sr_Cyrl: 'sr' };

const CORRECTIONS = {
  it: { SZ: 'eSwatini' },
  sv: { CI: 'Côte d’Ivoire' },
  vi: { AU: 'Australia' },
  sl: {
    AX: 'Ålandski otoki',
    BL: 'Saint Barthélemy',
    GP: 'Guadeloupe',
    GU: 'Guam',
    KN: 'Saint Kitts in Nevis',
    LC: 'Saint Lucia',
    MF: 'Saint Martin',
    MO: 'Posebno upravno območje Ljudske republike Kitajske Macao',
    MU: 'Mauritius',
    PM: 'Saint Pierre in Miquelon',
    PW: 'Palau',
    SX: 'Sint Maarten',
    TK: 'Tokelau',
    VC: 'Saint Vincent in Grenadine',
  },
};

/** The countries sorted by the code units of their names, not by the rules of the language. */
function countriesOf(locale) {
  const names = new Intl.DisplayNames(TAGS[locale] ?? locale.replace('_', '-'), { type: 'region' });
  return readBundle()
    .countries.map(([code]) => [code, CORRECTIONS[locale]?.[code] ?? names.of(code)])
    .sort(([, one], [, other]) => (one < other ? -1 : 1));
}

/** A zero-width space is written as an escape, so that it can be seen. */
function literalOf(name) {
  return JSON.stringify(name).replaceAll('\u200B', '\\u200B');
}

for (const locale of process.argv.slice(2)) {
  const lines = countriesOf(locale).map(([code, name]) => `    ["${code}", ${literalOf(name)}],\n`);
  const [texts] = readFileSync(bundleFile(locale), 'utf8').split('  setCountries([');
  writeFileSync(bundleFile(locale), `${texts}  setCountries([\n${lines.join('')}  ]);\n}\n`);
}
