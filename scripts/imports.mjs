// Fails on an import that runs against the layers, and on a cycle of run-time imports.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve } from 'node:path';

const root = resolve(import.meta.dirname, '..');
const src = join(root, 'src');

/** From the bottom up: each layer uses itself and what stands before it. */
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

/** Tests and what only they use. */
const isForTests = ({ name, parentPath }) => name.endsWith('.test.ts') || parentPath.endsWith('/testing');

const files = readdirSync(src, { recursive: true, withFileTypes: true })
  .filter((entry) => entry.isFile() && entry.name.endsWith('.ts') && !isForTests(entry))
  .map((entry) => relative(src, join(entry.parentPath, entry.name)));
const known = new Set(files);

function layerOf(file) {
  const matches = LAYERS.map((layer, index) => (file === layer || file.startsWith(`${layer}/`) ? index : -1));
  return Math.max(...matches);
}

function resolveImport(from, specifier) {
  const base = specifier.startsWith('@/')
    ? specifier.slice(2)
    : specifier.startsWith('.')
      ? relative(src, resolve(src, dirname(from), specifier))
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
  const feature = /^client\/app\/([^/]+)\//;
  const [own, other] = [feature.exec(from)?.[1], feature.exec(to)?.[1]];
  if (own && other && own !== other && /Page\.ts$/.test(to) && !typeOnly) {
    return "features don't import each other's pages: open an anchor";
  }
  return layerOf(to) > layerOf(from) ? 'against the layers' : undefined;
}

const problems = [];
const graph = new Map();
const STATEMENT = /(?:^|\n)\s*(?:import|export)\s+(type\s+)?(?:[^'";]*?\sfrom\s+)?['"]([^'"]+)['"]/g;
for (const file of files) {
  const targets = [];
  for (const [, typeOnly, specifier] of readFileSync(join(src, file), 'utf8').matchAll(STATEMENT)) {
    const target = resolveImport(file, specifier);
    if (!target) continue;
    const problem = checkDirection(file, target, Boolean(typeOnly));
    if (problem) problems.push(`src/${file} imports ${target}: ${problem}`);
    if (!typeOnly) targets.push(target);
  }
  graph.set(file, targets);
}

const state = new Map();
function visit(file, path) {
  if (state.get(file) === 'done') return;
  if (state.get(file) === 'open') {
    problems.push(`cycle: ${[...path.slice(path.indexOf(file)), file].join(' -> ')}`);
    return;
  }
  state.set(file, 'open');
  for (const target of graph.get(file)) visit(target, [...path, file]);
  state.set(file, 'done');
}
for (const file of files) visit(file, []);

for (const problem of problems) console.error(problem);
console.log(`${files.length} files, ${problems.length} import problems`);
process.exit(problems.length > 0 ? 1 : 0);
