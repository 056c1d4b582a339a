// Keeps the demonstration running, and builds again whenever a file was saved: then reload the page.
import { fork, spawnSync } from 'node:child_process';
import { readFileSync, watch } from 'node:fs';
import { join, resolve } from 'node:path';

const root = resolve(import.meta.dirname, '..');
const SERVER = join(root, 'dist/demo/server.mjs');
/** How long to wait for further events of the same save, in ms. */
const QUIET = 200;

let bank;
let bankCode;
let timer;

function build() {
  const { status } = spawnSync(process.execPath, [join(root, 'scripts/build.mjs')], { stdio: 'inherit' });
  if (status !== 0) return console.log('Not built, see above. The next save tries again.');
  const code = readFileSync(SERVER, 'utf8');
  if (code === bankCode) return console.log('Built. Reload the page.');
  // Restart the demonstration only if its own code has changed, because a restart loses its data.
  bankCode = code;
  if (bank?.exitCode !== null) return startBank();
  bank.once('exit', startBank);
  bank.kill();
}

function startBank() {
  bank = fork(SERVER);
}

build();
for (const folder of ['src', 'www', 'demo']) {
  watch(join(root, folder), { recursive: true }, () => {
    clearTimeout(timer);
    timer = setTimeout(build, QUIET);
  });
}
