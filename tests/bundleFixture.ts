import { fileURLToPath } from 'node:url';
import { build, type Rollup } from 'vite';
import type { Demonstration } from '../demo/server/Demonstration';

const bundles = new Map<string, Promise<string>>();

/** Builds the script of `tests/fixtures/<name>.ts`, with which a test runs only a part of the application. */
export function bundleFixture(name: string): Promise<string> {
  const script = bundles.get(name) ?? bundle(name);
  bundles.set(name, script);
  return script;
}

async function bundle(name: string): Promise<string> {
  const root = fileURLToPath(new URL('..', import.meta.url));
  const result = await build({
    configFile: false,
    root,
    logLevel: 'error',
    publicDir: false,
    resolve: { alias: { '@': `${root}/src` } },
    build: {
      write: false,
      rolldownOptions: {
        input: `${root}/tests/fixtures/${name}.ts`,
        output: { format: 'iife', keepNames: true, codeSplitting: false },
      },
    },
  });
  const [{ output }] = [result].flat() as Rollup.RollupOutput[] as [Rollup.RollupOutput];
  return output[0].code;
}

/** From now on the demonstration serves this script in the application's place. */
export function serveAsCore({ faults }: Demonstration, script: string): void {
  const answer = { status: 200, contentType: 'text/javascript', body: script };
  faults.add({ path: '/mobile.nocache.js', times: 0, ...answer });
}
