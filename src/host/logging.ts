import { state } from './state';

const TAG = 'TESMAR';

function write(line: string): void {
  // biome-ignore lint/suspicious/noConsole: the one place that writes to it
  console.log(line);
}

/** For developers: only with the build option "debug". */
export function debug(message: unknown): void {
  if (state.options?.debug === true) write(`${TAG}-DEBUG: ${message}`);
}

export function log(message: unknown): void {
  write(`${TAG}-LOG: ${message}`);
}
