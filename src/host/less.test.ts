/*
 * Checks that `compileTheme`, which the import of `./less` puts on `window`, rejects a faulty
 * theme with a message that tells the text and line of the fault.
 */
import { expect, it } from 'vitest';
import type { CompileTheme } from './less';
import './less';

declare const compileTheme: CompileTheme;

const DEFAULTS = '// Colours\n@text: black;\n@main: white;\n@background: @main;\n';
const VARIABLES = '@edge: darken(@background, 10%);\n';
const STYLE = '.a {\n  color: @edge;\n}\n';

// In the last case `big` is a valid value by itself, and only `darken` in the variables fails on
// it.
it.each([
  ['definitions, line 2', ['@text: red;\n@main: @none;', '', '']],
  ['advancedDefinitions, line 1', ['', '@edge: darken(blue;', '']],
  ['customStyle, line 2', ['', '', '.b {\n color: @none;\n}']],
  ['css/variables.less, line 1.* @main$', ['@text: red; @main: big;', '', '']],
])('tells that the fault is in %s', async (place, [definitions = '', advanced = '', custom = '']) => {
  const segments = ['', '', DEFAULTS, definitions, VARIABLES, advanced, STYLE, custom];
  await expect(compileTheme(segments)).rejects.toThrow(new RegExp(place));
});
