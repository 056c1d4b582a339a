// Keeps the demonstration running, and builds again whenever a file was saved: then reload the page.
import { fork, spawnSync } from 'node:child_process';
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join, resolve } from 'node:path';

const root = resolve(import.meta.dirname, '..');
const SERVER = join(root, 'dist/demo/server.mjs');
/** How often the files are looked at, in ms. Node.js' own watching loses files that an editor replaces. */
const INTERVAL = 500;

let bank;
let bankCode;
let built;

function startBank() {
  bank = fork(SERVER).once('exit', () => {
    bank = undefined;
  });
}

function build() {
  const { status } = spawnSync(process.execPath, [join(root, 'scripts/build.mjs')], { stdio: 'inherit' });
  if (status !== 0) return console.log('Not built, see above. The next save tries again.');
  const code = readFileSync(SERVER, 'utf8');
  // The demonstration restarts, and loses its data, only when its own code has changed or when it has ended.
  if (bank && code === bankCode) return console.log('Built. Reload the page.');
  bankCode = code;
  if (!bank) return startBank();
  bank.once('exit', startBank);
  bank.kill();
}

/** Returns a text that differs after a file was saved, added or removed. */
function getState() {
  const files = ['src', 'www', 'demo'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true }).map((file) => join(root, folder, file)),
  );
  const times = files.map((file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0);
  return `${files.length} ${Math.max(...times)}`;
}

function buildWhenChanged() {
  const state = getState();
  if (state !== built) {
    built = state;
    build();
  }
  setTimeout(buildWhenChanged, INTERVAL);
}

process.on('exit', () => bank?.kill());
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());
buildWhenChanged();
