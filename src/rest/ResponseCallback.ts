/** Receives the outcome of a call into the host library or a plugin; a failure is always a text. */
export interface ResponseCallback<T = string> {
  onSuccess(result: T): void;
  onFailure(error: string): void;
}

/** For results that are no texts, such as a picture. */
export type ValueResponseCallback<T> = ResponseCallback<T>;

export const ResponseCallback = {
  /** An outcome without a consumer is ignored. */
  of<T = string>(
    success?: ((result: T) => void) | null,
    failure?: ((error: string) => void) | null,
  ): ResponseCallback<T> {
    return {
      onSuccess: (result) => success?.(result),
      onFailure: (error) => failure?.(error),
    };
  },
};
