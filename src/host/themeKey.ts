import { hash } from './hashes';

function segmentsOf(definitions: string): string[] {
  return definitions
    .trim()
    .split(';')
    .map((segment) => segment.replace(/\s/g, '').toLowerCase());
}

/**
 * A key for storing a theme, which is the same for themes that look the same. The order of the definitions doesn't
 * matter, and definitions that repeat a default are ignored.
 */
export function themeKey(
  definitions: string,
  advancedDefinitions: string,
  customStyle: string,
  defaultDefinitions: string,
): string {
  const defaults = new Set(segmentsOf(defaultDefinitions));
  const own = segmentsOf(definitions).filter((segment) => !defaults.has(segment));
  return hash([...own, advancedDefinitions, customStyle].sort().join('_'));
}
