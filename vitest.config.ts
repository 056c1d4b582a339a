import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { LOCALES } from './scripts/keys.mjs';

// Vitest keeps a value that is set already, and with `production`, module tests fail.
process.env.NODE_ENV = 'test';

const alias = { '@': fileURLToPath(new URL('./src', import.meta.url)) };

/** Since version 25, Node.js has a `localStorage` of its own, which happy-dom doesn't replace. */
const NO_OWN_STORAGE = ['--no-experimental-webstorage'].filter((option) =>
  process.allowedNodeEnvironmentFlags.has(option),
);

/** Module tests can read the files of `www`. Script elements count as loaded, but their scripts don't run. */
const PACKAGE_FILES = {
  fetch: { virtualServers: [{ url: 'http://localhost:3000', directory: 'www' }] },
  handleDisabledFileLoadingAsSuccess: true,
};

export default defineConfig({
  test: {
    // The application logs what goes wrong. That helps only where a test fails.
    silent: 'passed-only',
    projects: [
      {
        resolve: { alias },
        define: { BUNDLES: JSON.stringify(LOCALES) },
        test: {
          name: 'unit',
          environment: 'happy-dom',
          environmentOptions: { happyDOM: { settings: PACKAGE_FILES } },
          setupFiles: 'tests/fixtures/endTimers.ts',
          execArgv: NO_OWN_STORAGE,
          // A test that loads many modules needs seconds on a busy machine.
          testTimeout: 30_000,
          expect: { poll: { timeout: 10_000 } },
          include: ['src/**/*.test.ts', 'demo/**/*.test.ts', 'scripts/**/*.test.ts'],
        },
      },
      {
        resolve: { alias },
        test: {
          name: 'journeys',
          environment: 'node',
          include: ['tests/**/*.test.ts'],
          // The files of one worker share its browser and its compiled theme.
          isolate: false,
          expect: { poll: { timeout: 10_000 } },
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
      {
        resolve: { alias },
        test: { name: 'bench', environment: 'node', include: ['tests/**/*.bench.ts'], testTimeout: 120_000 },
      },
    ],
  },
});
