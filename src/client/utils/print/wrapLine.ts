/** Wraps a line only at blanks: a word that is longer than the width gets a line of its own. */
export function wrapLine(line: string, maximum: number): string {
  const width = Math.max(maximum, 1);
  const lines: string[] = [];
  let rest = line.replace(/^ +/, '');
  while (rest.length > width) {
    const lastBlank = rest.lastIndexOf(' ', width);
    const end = lastBlank >= 0 ? lastBlank : rest.indexOf(' ', width);
    if (end < 0) break;
    lines.push(rest.slice(0, end));
    rest = rest.slice(end).replace(/^ +/, '');
  }
  return [...lines, rest].join('\n');
}
