import { type HostLibrary, host } from './HostLibrary';

type Writable<T> = { -readonly [K in keyof T]: T[K] };

interface HostState extends Writable<HostLibrary> {
  clickBusterRunning: boolean;
  /** How long to wait after a change of the window's size before the content's size is checked, in ms. */
  timeout: number;
}

/**
 * The globals of `HostLibrary` for the library's own modules, which also write those that the core only reads. The core
 * and an installation's scripts may replace hooks at any time, so read a hook from here for each call and keep no copy.
 */
export const state = host as HostState;
