// Checks everything, as a change must pass before it lands. The build comes first: the journeys use it.
import { spawn } from 'node:child_process';
import { resolve } from 'node:path';

const root = resolve(import.meta.dirname, '..');

/** Steps of one row run side by side. */
const ROWS = [
  [
    ['types', 'npx', ['tsc']],
    ['style', 'npx', ['biome', 'check', '.']],
    ['imports', 'node', ['scripts/imports.mjs']],
    ['texts', 'node', ['scripts/keys.mjs', '--check']],
    ['build', 'node', ['scripts/build.mjs']],
  ],
  [['module tests', 'npx', ['vitest', 'run', '--project', 'unit']]],
  [['journeys', 'npx', ['vitest', 'run', '--project', 'journeys']]],
];

function run([name, command, args]) {
  const started = Date.now();
  return new Promise((done) => {
    const child = spawn(command, args, { cwd: root, shell: process.platform === 'win32' });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) stream.on('data', (chunk) => (output += chunk));
    child.on('close', (code) => {
      const seconds = ((Date.now() - started) / 1000).toFixed(1);
      console.log(`\n=== ${name}: ${code === 0 ? 'passed' : 'FAILED'} in ${seconds} s`);
      console.log(output.trim());
      done(code === 0);
    });
  });
}

let passed = true;
for (const row of ROWS) {
  const results = await Promise.all(row.map(run));
  passed &&= results.every(Boolean);
  if (!passed) break;
}
console.log(passed ? '\nEverything passed.' : '\nSomething failed, see above.');
process.exit(passed ? 0 : 1);
