// Fails on an import that runs against the layers, on a cycle of run-time imports, and on features that use each other.
import { readdirSync, readFileSync } from 'node:fs';
import { basename, dirname, join, posix, relative, resolve } from 'node:path';

const root = resolve(import.meta.dirname, '..');
const src = join(root, 'src');

/** From the bottom up: each layer may import from itself and from the layers before it. */
const LAYERS = [
  'utils',
  'rest/model',
  'rest',
  'client/model',
  'client/utils',
  'client/widgets',
  'client/ui',
  'client/app',
  'client/main.ts',
];

/** The one module through which the core names the host library's globals. */
const HOST_CONTRACT = 'host/HostLibrary.ts';

/** Whether a file is a test, or used by tests only. */
const isForTests = ({ name, parentPath }) => name.endsWith('.test.ts') || basename(parentPath) === 'testing';

const files = readdirSync(src, { recursive: true, withFileTypes: true })
  .filter((entry) => entry.isFile() && entry.name.endsWith('.ts') && !isForTests(entry))
  .map((entry) => relative(src, join(entry.parentPath, entry.name)).replaceAll('\\', '/'));
const known = new Set(files);

function layerOf(file) {
  const matches = LAYERS.map((layer, index) => (file === layer || file.startsWith(`${layer}/`) ? index : -1));
  return Math.max(...matches);
}

function resolveImport(from, specifier) {
  const base = specifier.startsWith('@/')
    ? specifier.slice(2)
    : specifier.startsWith('.')
      ? posix.join(dirname(from), specifier)
      : undefined;
  if (base === undefined) return undefined;
  return [base, `${base}.ts`, `${base}/index.ts`].find((candidate) => known.has(candidate));
}

function checkDirection(from, to, typeOnly) {
  if (to === HOST_CONTRACT) return undefined;
  const fromHost = from.startsWith('host/');
  const toHost = to.startsWith('host/');
  if (fromHost !== toHost) {
    return fromHost && to.startsWith('utils/')
      ? undefined
      : 'the core and the host library meet only in HostLibrary';
  }
  if (fromHost) return undefined;
  const [own, other] = [featureOf(from), featureOf(to)];
  if (own && other && own !== other && /Page\.ts$/.test(to) && !typeOnly) {
    return "features don't import each other's pages: open an anchor";
  }
  return layerOf(to) > layerOf(from) ? 'against the layers' : undefined;
}

const problems = [];
const graph = new Map();
/** The features that each feature imports from, even if only types: features that need each other are really one. */
const features = new Map();
const featureOf = (file) => /^client\/app\/([^/]+)\//.exec(file)?.[1];
const STATEMENT = /(?:^|\n)\s*(?:import|export)\s+(type\s+)?(?:[^'";]*?\sfrom\s+)?['"]([^'"]+)['"]/g;
for (const file of files) {
  const targets = [];
  for (const [, typeOnly, specifier] of readFileSync(join(src, file), 'utf8').matchAll(STATEMENT)) {
    const target = resolveImport(file, specifier);
    if (!target) continue;
    const problem = checkDirection(file, target, Boolean(typeOnly));
    if (problem) problems.push(`src/${file} imports ${target}: ${problem}`);
    if (!typeOnly) targets.push(target);
    const [own, other] = [featureOf(file), featureOf(target)];
    if (own && other && own !== other) features.set(own, (features.get(own) ?? new Set()).add(other));
  }
  graph.set(file, targets);
}

function findCycles(kind, edges) {
  const state = new Map();
  function visit(node, path) {
    if (state.get(node) === 'done') return;
    if (state.get(node) === 'open') {
      problems.push(`${kind}: ${[...path.slice(path.indexOf(node)), node].join(' -> ')}`);
      return;
    }
    state.set(node, 'open');
    for (const target of edges.get(node) ?? []) visit(target, [...path, node]);
    state.set(node, 'done');
  }
  for (const node of edges.keys()) visit(node, []);
}
findCycles('cycle', graph);
findCycles('circle of features', features);

for (const problem of problems) console.error(problem);
console.log(`${files.length} files, ${problems.length} import problems`);
process.exit(problems.length > 0 ? 1 : 0);
