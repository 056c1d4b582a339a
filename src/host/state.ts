import { type HostLibrary, host } from './HostLibrary';

type Writable<T> = { -readonly [K in keyof T]: T[K] };

interface HostState extends Writable<HostLibrary> {
  clickBusterRunning: boolean;
  /** How long to wait after a change of the window's size before the content's size is checked, in ms. */
  timeout: number;
}

/**
 * The globals of `HostLibrary` for the library's own modules, which may also write those that the core only reads. Keep
 * no copy of a hook: the core and an installation's scripts can replace it at any time.
 */
export const state = host as HostState;
