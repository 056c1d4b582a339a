import { state } from './state';

const TAG = 'TESMAR';

function write(line: string): void {
  // biome-ignore lint/suspicious/noConsole: the one place that writes to it
  console.log(line);
}

/** Logs a message for developers. Does nothing unless the build option "debug" is set. */
export function debug(message: unknown): void {
  if (state.options?.debug === true) write(`${TAG}-DEBUG: ${message}`);
}

export function log(message: unknown): void {
  write(`${TAG}-LOG: ${message}`);
}
