// Installs what a fresh machine lacks. Runs before `npm start` and `npm test`, so it uses nothing but Node.js.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { findChromium } from './chromium.mjs';

const { node } = process.versions;
const isOlderThan = (release) => node.localeCompare(release, 'en', { numeric: true }) < 0;
if (isOlderThan('20.19') || (!isOlderThan('21') && isOlderThan('22.12'))) {
  console.error(`Node.js 22.12 or newer is needed, or 20.x from 20.19 on. This is ${node}.`);
  process.exit(1);
}

const root = resolve(import.meta.dirname, '..');

function run(command, args) {
  execFileSync(command, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' });
}

function installPackages() {
  const lock = readFileSync(join(root, 'package-lock.json'), 'utf8');
  const stamp = join(root, 'node_modules', '.installed-lock');
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === lock) return;
  // With NODE_ENV=production, npm would leave out the packages that build and test.
  run('npm', ['ci', '--include=dev']);
  writeFileSync(stamp, lock);
}

async function installBrowser() {
  if (await findChromium()) return;
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    try {
      run('apt-get', ['update']);
      run('apt-get', ['install', '-y', '--no-install-recommends', 'chromium-headless-shell']);
    } catch {
      // Ubuntu doesn't have this package.
      run('npx', ['playwright-core', 'install', '--with-deps', 'chromium']);
    }
  } else {
    run('npx', ['playwright-core', 'install', 'chromium']);
  }
}

installPackages();
if (process.argv.includes('--browser')) await installBrowser();
