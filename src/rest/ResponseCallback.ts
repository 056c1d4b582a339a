/** Receives the outcome of a call into the host library or a plugin. An error is always a text. */
export interface ResponseCallback<T = string> {
  onSuccess(result: T): void;
  onFailure(error: string): void;
}

/** For results other than texts, such as a picture. */
export type ValueResponseCallback<T> = ResponseCallback<T>;

export const ResponseCallback = {
  /** Makes a callback of two functions. Either may be missing. */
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
