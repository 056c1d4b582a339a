// Runs all checks that a change must pass before it lands. With --quick, skips the journeys, which take the longest.
import { spawn } from 'node:child_process';
import { resolve } from 'node:path';

const root = resolve(import.meta.dirname, '..');

/** Steps of one row run side by side. The build comes before the journeys, which use it. */
const ROWS = [
  [
    ['types', 'npx', ['tsc']],
    ['style', 'npx', ['biome', 'check', '.']],
    ['imports', 'node', ['scripts/imports.mjs']],
    ['texts', 'node', ['scripts/keys.mjs', '--check']],
    ['build', 'node', ['scripts/build.mjs']],
  ],
  [['module tests', 'npx', ['vitest', 'run', '--project', 'unit']]],
];
if (!process.argv.includes('--quick')) {
  ROWS.push([['journeys', 'npx', ['vitest', 'run', '--project', 'journeys']]]);
}

/** Runs a step. If no other runs beside it, its output is shown as it comes. */
function run([name, command, args], isAlone) {
  const started = Date.now();
  console.log(`=== ${name} ...`);
  return new Promise((done) => {
    const stdio = isAlone ? 'inherit' : 'pipe';
    const child = spawn(command, args, { cwd: root, stdio, shell: process.platform === 'win32' });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) stream?.on('data', (chunk) => (output += chunk));
    child.on('close', (code) => {
      const seconds = ((Date.now() - started) / 1000).toFixed(1);
      console.log(`=== ${name}: ${code === 0 ? 'passed' : 'FAILED'} in ${seconds} s`);
      if (output.trim()) console.log(`${output.trim()}\n`);
      done(code === 0);
    });
  });
}

let passed = true;
for (const row of ROWS) {
  const results = await Promise.all(row.map((step) => run(step, row.length === 1)));
  passed &&= results.every(Boolean);
  if (!passed) break;
}
console.log(passed ? '\nEverything passed.' : '\nSomething failed, see above.');
process.exit(passed ? 0 : 1);
