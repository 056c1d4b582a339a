/*
 * Compiles the real style files once with their defaults and then once for each variable, giving
 * that variable another value. A variable whose change leaves the CSS identical has no effect and
 * is reported by name.
 */
import { readFileSync } from 'node:fs';
import less from 'less';
import { expect, it } from 'vitest';
import { joinStyles } from '../../scripts/styles.mjs';

const read = (name: string) => readFileSync(`www/css/${name}.less`, 'utf8');
const [elements, tesmar, definitions, variables] = ['elements', 'tesmar', 'definitions', 'variables'].map(
  read,
);
const rules = joinStyles();

/** A valid value for the variable that differs from its default. */
function otherValue(name: string): string {
  // Special names come first, since the last line would give them a colour or a size.
  if (name === 'show-login-image') return 'false';
  if (name === 'is-dark') return 'true';
  if (name === 'login-image-align') return 'top';
  if (/shadow|edge/.test(name)) return '0 0 7px #12AB34';
  return name.includes('size') ? '77px' : '#12AB34';
}

async function compile(ownDefinitions = '', ownVariables = ''): Promise<string> {
  // The last definition of a variable wins, so each changed value follows the file that it
  // overrides, in the order that the application uses.
  const sources = [elements, tesmar, definitions, ownDefinitions, variables, ownVariables, rules];
  return (await less.render(sources.join('\n'))).css;
}

async function findIdle(
  source = '',
  compileWith: (definition: string) => Promise<string>,
): Promise<string[]> {
  const plain = await compile();
  const idle: string[] = [];
  for (const [, name = ''] of source.matchAll(/^@([\w-]+):/gm)) {
    if ((await compileWith(`@${name}: ${otherValue(name)};`)) === plain) idle.push(name);
  }
  return idle;
}

it('lets each variable that a server can set change the look', async () => {
  // `variables.less` defines this variable again, so the one of `definitions.less` has no effect.
  expect(await findIdle(definitions, (text) => compile(text))).toEqual(['topbar-border-color']);
  expect(await findIdle(variables, (text) => compile('', text))).toEqual([]);
}, 180_000);
