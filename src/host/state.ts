import { type HostLibrary, host } from './HostLibrary';

type Writable<T> = { -readonly [K in keyof T]: T[K] };

interface HostState extends Writable<HostLibrary> {
  clickBusterRunning: boolean;
  /** How long to wait after a change of the window's size before the content's size is checked, in ms. */
  timeout: number;
}

/**
 * The same globals as the core sees, for the library's own modules: they also write what the core only reads. The core
 * and an installation's scripts replace hooks at any time, so read a member when it is used and keep no copy.
 */
export const state = host as HostState;
