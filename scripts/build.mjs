// Builds the complete package into dist/www, and the demonstration beside it into dist/demo.
import { createHash } from 'node:crypto';
import { cpSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join, resolve } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { build, normalizePath } from 'vite';
import { bundleWithImports } from './chunks.mjs';
import { LOCALES } from './keys.mjs';
import { joinStyles } from './styles.mjs';

const root = resolve(import.meta.dirname, '..');
/** The build writes into this folder, then renames it to `dist`, so that two builds at once don't mix their files. */
const built = join(root, 'node_modules', `.build-${process.pid}`);
const www = join(built, 'www');
const demo = join(built, 'demo');

const common = {
  configFile: false,
  root,
  logLevel: 'warn',
  publicDir: false,
  resolve: { alias: { '@': join(root, 'src') } },
  define: { BUNDLES: JSON.stringify(LOCALES) },
};

/** Settings for the scripts of the package, which must run in web views of the last six years. */
const shipped = {
  emptyOutDir: false,
  target: ['chrome87', 'safari14.1'],
  sourcemap: 'hidden',
};

/**
 * Lets V8 compile a whole script in the background, while the page is still loading. Otherwise it would compile each
 * function when it is first called, and a start without cached scripts would take a fifth longer.
 */
const COMPILE_AT_ONCE = '//# allFunctionsCalledOnLoad';

const licensesOf = (name) => ({ license: { fileName: `${name}.licenses.md` } });

/** Builds one classic script, which the web view runs before it parses the rest of the page. */
function script(entry, outDir, fileName) {
  return build({
    ...common,
    build: {
      ...shipped,
      ...licensesOf(fileName),
      outDir,
      rolldownOptions: {
        input: join(root, entry),
        output: {
          format: 'iife',
          entryFileNames: fileName,
          codeSplitting: false,
          postBanner: COMPILE_AT_ONCE,
        },
      },
    },
  });
}

/**
 * Replaces what Vite puts around each import to load its styles first: the scripts here have none, and it would take a part
 * of each start. The imports themselves become calls of `importAgain`.
 */
const plainImports = {
  name: 'plain-imports',
  enforce: 'pre',
  load: (id) =>
    id.includes('vite/preload-helper')
      ? `import { importAgain } from '@/client/utils/importAgain';
        export const __vitePreload = Object.assign((load) => load(), { importAgain });`
      : null,
  renderChunk: (code) => ({
    code: code.replaceAll('import("./', '__vitePreload.importAgain("./'),
    map: null,
  }),
};

/** Builds the application core as modules. Large ones that few pages need are loaded on demand. */
function core() {
  const source = (path) => normalizePath(join(root, 'src/client', path));
  return build({
    ...common,
    base: './',
    plugins: [plainImports],
    build: {
      ...shipped,
      ...licensesOf('core'),
      outDir: join(www, 'mobile'),
      modulePreload: false,
      rolldownOptions: {
        input: source('main.ts'),
        preserveEntrySignatures: 'allow-extension',
        output: {
          // Keep the names of classes, because pages and widgets derive their style names from them. Those of functions
          // would make the core a tenth longer.
          keepNames: true,
          minify: { mangle: { keepNames: { class: true, function: false } } },
          postBanner: COMPILE_AT_ONCE,
          entryFileNames: 'core-[hash].js',
          chunkFileNames: '[name]-[hash].js',
          codeSplitting: bundleWithImports({
            core: source('main.ts'),
            login: source('app/login/LoginPage.ts'),
            home: source('app/home/HomePage.ts'),
          }),
        },
      },
    },
  });
}

function demoServer() {
  return build({
    ...common,
    build: {
      ssr: join(root, 'demo/server/main.ts'),
      outDir: demo,
      emptyOutDir: false,
      target: 'node20',
      rolldownOptions: { output: { entryFileNames: 'server.mjs' } },
    },
  });
}

/**
 * Writes the loader, which imports the core. The host page also preloads the core, so that the core arrives while the host
 * library prepares the screen. The page decides which core starts: while the servers of a bank are updated one by one, a
 * browser can get the loader of another build, and keep it. If the page's core is gone, because a bank has put its edited
 * page of an earlier build back, the loader's own starts.
 */
function writeLoader({ output }) {
  const entry = output.find((file) => file.isEntry);
  const loader = `import(document.querySelector('link[rel=modulepreload]').href)
  .catch(() => import('./${entry.fileName}'))
  .catch(reportMissingCore);
`;
  writeFileSync(join(www, 'mobile', 'mobile.nocache.js'), loader);

  addToPage(
    [entry.fileName, ...entry.imports].map((name) => `<link rel="modulepreload" href="mobile/${name}">`),
  );
}

function addToPage(tags) {
  const page = join(www, 'index.html');
  const marker = '<script src="js/properties.js">';
  const markup = readFileSync(page, 'utf8');
  if (!markup.includes(marker)) throw new Error(`No ${marker} in the host page`);
  writeFileSync(page, markup.replace(marker, [...tags, marker].join('\n')));
}

function markTexts() {
  const folder = join(www, 'translation');
  for (const name of readdirSync(folder)) {
    const file = join(folder, name);
    writeFileSync(file, `${COMPILE_AT_ONCE}\n${readFileSync(file, 'utf8')}`);
  }
}

/** Joins the styles of all pages and widgets into `style.less`, which the device compiles with the server's theme. */
async function theme() {
  writeFileSync(join(www, 'css', 'style.less'), stampFonts(joinStyles()));

  const { default: less } = await import('less');
  const read = (name) => readFileSync(join(www, 'css', `${name}.less`), 'utf8');
  const text = ['elements', 'tesmar', 'definitions', 'variables', 'style'].map(read).join('');
  const { css } = await less.render(text, { javascriptEnabled: false });
  writeFileSync(join(www, 'css', 'style.css'), css);

  // With these hashes the application can tell at its start whether the theme that it has stored is that of this build.
  const noteHash = (name, sources) => `<meta name="${name}" content="${hashOf(sources)}">`;
  addToPage([noteHash('theme-hash', text), noteHash('large-theme-hash', text + read('large_screen'))]);
}

const hashOf = (content) => createHash('sha256').update(content).digest('hex');

/** Lets the styles ask for a changed font at once, while browsers keep the former one for days. */
function stampFonts(text) {
  return text.replace(
    /\bfonts\/[\w-]+\.ttf/g,
    (path) => `${path}?${hashOf(readFileSync(join(www, path))).slice(0, 16)}`,
  );
}

/** Does the same for all other files whose names stay: this page and the host library ask for them with the build's hash. */
function stampPage() {
  const page = join(www, 'index.html');
  const files = ['.js', '.less', '.css'].flatMap(listPackage);
  const build = hashOf(files.map((file) => hashOf(readFileSync(file))).join()).slice(0, 16);
  addToPage([`<meta name="build" content="${build}">`]);
  const markup = stampFonts(readFileSync(page, 'utf8'));
  writeFileSync(
    page,
    markup.replace(/"((js|translation)\/[\w-]+\.js|mobile\/mobile\.nocache\.js)"/g, `"$1?${build}"`),
  );
}

/** Moves the source maps out of the package: developers need them to read the stack trace of an error. */
function moveSourceMaps() {
  const maps = join(built, 'maps');
  mkdirSync(maps);
  for (const file of listPackage('.map')) renameSync(file, join(maps, basename(file)));
}

/** Writes the licence notice of each library once, however many scripts contain the library. */
function joinLicenses() {
  const notices = listPackage('.licenses.md').flatMap((file) => {
    const text = readFileSync(file, 'utf8');
    rmSync(file);
    return text.split(/^(?=## )/m).slice(1);
  });
  const text = [...new Set(notices.map((notice) => notice.trim()))].sort().join('\n\n');
  writeFileSync(join(www, 'licenses.md'), `# Libraries in this package\n\n${text}\n`);
}

function listPackage(ending) {
  return readdirSync(www, { recursive: true })
    .filter((file) => file.endsWith(ending))
    .map((file) => join(www, file));
}

/** Windows moves no folder while a virus scanner reads one of its new files, so this tries again for some seconds. */
async function moveToDist(tries = 100) {
  try {
    renameSync(built, join(root, 'dist'));
  } catch (error) {
    if (error.code !== 'EPERM' || tries === 0) throw error;
    await setTimeout(100);
    await moveToDist(tries - 1);
  }
}

process.on('exit', () => rmSync(built, { recursive: true, force: true }));
// On Windows, Node.js 22 crashes without a filter if the path has a letter such as "ü".
cpSync(join(root, 'www'), www, { recursive: true, filter: () => true });
const [builtCore] = await Promise.all([
  core(),
  script('src/host/library.ts', join(www, 'js'), 'library.js'),
  script('src/host/clickbuster.ts', join(www, 'js'), 'clickbuster.js'),
  script('src/host/less.ts', join(www, 'js'), 'less.js'),
  script('demo/phone/phone.ts', demo, 'phone.js'),
  script('demo/maps/maps.ts', demo, 'maps.js'),
  demoServer(),
  theme(),
]);
writeLoader(builtCore);
markTexts();
moveSourceMaps();
joinLicenses();
stampPage();
rmSync(join(root, 'dist'), { recursive: true, force: true });
await moveToDist();
