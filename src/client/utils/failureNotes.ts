import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { ServerMobileRestException } from '@/rest/model/errors/exceptions';

/** What the sender of a request knows about its failure, for the general handling that the failure is thrown to. */
export interface FailureNote {
  readonly context?: ContextAction | null;
  /** Its page was left, or it ran beside the page: it's told, and touches no page and no popup. */
  readonly isLate?: boolean;
}

const notes = new WeakMap<object, FailureNote>();

/** @returns the error, to be thrown on */
export function noteFailure(error: unknown, note: FailureNote): unknown {
  if (error instanceof Object) notes.set(error, note);
  if (error instanceof ServerMobileRestException && error.errorJson) notes.set(error.errorJson, note);
  return error;
}

/** Whether the failure is that of a request of a page. */
export function hasFailureNote(error: unknown): boolean {
  return error instanceof Object && notes.has(error);
}

/** @param error a failure, or the body that the server sent with it */
export function getFailureNote(error: unknown): FailureNote {
  return (error instanceof Object && notes.get(error)) || {};
}
