/** The texts of a theme, in the order of `loadLessFiles`. Those that aren't files come from the server. */
const TEXTS = [
  'css/elements.less',
  'css/tesmar.less',
  'css/definitions.less',
  'definitions',
  'css/variables.less',
  'advancedDefinitions',
  'css/style.less',
  'customStyle',
  'css/large_screen.less',
];

/** An error of the preprocessor, with its place in the compiled text. */
interface Fault {
  readonly type: string;
  readonly message: string;
  readonly index: number;
}

/**
 * Names the text with the fault and the line in it. If that is a text of the package, also names the server's variables
 * that led to the fault.
 * @param compile compiles a text, or throws a fault
 */
export async function describeThemeFault(
  fault: Fault,
  segments: readonly string[],
  compile: (text: string) => Promise<string>,
): Promise<string> {
  const server = new Map([...segments.entries()].filter(([position]) => !TEXTS[position]?.includes('.')));
  for (const [position, text] of server) {
    // A missing bracket or semicolon is noticed only in the next text, unless its own text is compiled alone.
    const own = await compile(text).catch((error: Fault) => error);
    if (typeof own === 'object' && /Parse|Syntax/.test(own.type)) return describe(own, position, text);
  }
  let { index } = fault;
  for (const [position, text] of segments.entries()) {
    if (index < text.length) {
      const causes = server.has(position) ? [] : findVariables(segments.join(''), fault.index);
      const own = causes.filter((name) => [...server.values()].join().includes(`${name}:`));
      return [describe({ ...fault, index }, position, text), ...own].join(' ');
    }
    index -= text.length;
  }
  return fault.message;
}

function describe({ message, index }: Fault, position: number, text: string): string {
  return `${TEXTS[position]}, line ${text.slice(0, index).split('\n').length}: ${message}`;
}

const listNames = (text = '') => text.match(/@[\w-]+/g) ?? [];

/** The variables in the expression at this place, and all that define their values. */
function findVariables(text: string, index: number): string[] {
  const names: string[] = listNames(/^[^;)]*/.exec(text.slice(index))?.[0]);
  for (const name of names) {
    const [definition] = text.split(`${name}:`).pop()?.split(';') ?? [];
    names.push(...listNames(definition).filter((other) => !names.includes(other)));
  }
  return names;
}
