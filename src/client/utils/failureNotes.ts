import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { GivenParameters } from '@/client/model/Parameters';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { ServerMobileRestException } from '@/rest/model/errors/exceptions';

/** What the sender of a request knows about its failure, for the general error handling. */
export interface FailureNote {
  readonly context?: ContextAction | null;
  /** True when the request ran in the background: the error is shown as a notice, and changes no page and no popup. */
  readonly isLate?: boolean;
  /** True when the server may have carried the request out all the same: the user must check before trying again. */
  readonly isUnclear?: boolean;
  /** The title of the page that sent the request. */
  readonly title?: string;
  /** Lets the page that sent the request warn of this. Returns false if it isn't on screen: then a notice is needed. */
  readonly warn?: () => boolean;
}

/** A page that can be opened by a button with this title. */
export interface Place {
  readonly title: string;
  readonly anchor: MobilePageAnchor;
  readonly parameters?: GivenParameters;
}

const notes = new WeakMap<object, FailureNote>();

/**
 * Adds to what is known about the error.
 * @returns the error, so that the caller can rethrow it
 */
export function noteFailure(error: unknown, news: FailureNote): unknown {
  const note = { ...getFailureNote(error), ...news };
  if (error instanceof Object) notes.set(error, note);
  if (error instanceof ServerMobileRestException && error.errorJson) notes.set(error.errorJson, note);
  return error;
}

/** Whether `noteFailure` was called for the error. Errors from elsewhere, such as those of a plugin, have no note. */
export function hasFailureNote(error: unknown): boolean {
  return error instanceof Object && notes.has(error);
}

/** @param error the error, or the body of the error response */
export function getFailureNote(error: unknown): FailureNote {
  return (error instanceof Object && notes.get(error)) || {};
}
