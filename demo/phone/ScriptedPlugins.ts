import type { Ask } from './PretendFileSystem';

/** Replaces the normal outcome of a call: by a delay, another value, an error, or no callback at all. */
export type Answer = 'never' | { readonly late?: number; readonly value?: unknown; readonly error?: unknown };

type Perform = (...values: never[]) => unknown;

/**
 * Creates plugins that record their calls and respond asynchronously, as real ones do. Each response can be replaced.
 */
export abstract class ScriptedPlugins {
  readonly calls: { readonly name: string; readonly values: readonly unknown[] }[] = [];
  /** What replaces the normal outcome of a call, by the name that the call has in `calls`. */
  readonly answers: Record<string, Answer> = {};

  protected readonly ask: Ask = (name, values, done, failed, perform) => {
    this.calls.push({ name, values });
    this.outcome(this.answers[name] ?? {}, perform).then(done, failed);
  };

  private async outcome<T>(answer: Answer, perform: () => T | Promise<T>): Promise<T> {
    if (answer === 'never') return new Promise(() => {});
    const { late } = answer;
    if (late) await new Promise((done) => setTimeout(done, late));
    if ('error' in answer) throw answer.error;
    return 'value' in answer ? (answer.value as T) : perform();
  }

  /**
   * Creates a plugin from its operations. They get the arguments of a call without its callbacks, which are either an
   * object with `success` and `error`, or two functions.
   */
  protected script<Operation extends string>(
    plugin: string,
    operations: Readonly<Record<Operation, Perform>>,
  ): Record<Operation, (...given: unknown[]) => void> {
    const entries = Object.entries<Perform>(operations).map(([operation, perform]) => [
      operation,
      (...given: unknown[]) => {
        const callback = given.find(isCallback);
        const [done, failed] = callback
          ? [(value: unknown) => callback.success(value), (error: unknown) => callback.error(error)]
          : given.filter(isFunction).slice(-2);
        const values = given.filter((value) => ![callback, done, failed].includes(value as undefined));
        const ignore = () => {};
        this.ask(`${plugin}.${operation}`, values, done ?? ignore, failed ?? ignore, () =>
          perform(...(values as never[])),
        );
      },
    ]);
    return Object.fromEntries(entries);
  }

  /** Like `script`, for a plugin whose operations return promises. */
  protected scriptPromises<Operation extends string>(
    plugin: string,
    operations: Readonly<Record<Operation, Perform>>,
  ): Record<Operation, (...values: unknown[]) => Promise<unknown>> {
    const entries = Object.entries<(...given: unknown[]) => void>(this.script(plugin, operations));
    return Object.fromEntries(
      entries.map(([operation, run]) => [
        operation,
        (...values: unknown[]) => new Promise((done, failed) => run(...values, done, failed)),
      ]),
    ) as Record<Operation, (...values: unknown[]) => Promise<unknown>>;
  }
}

type AnyFunction = (...values: unknown[]) => void;
const isFunction = (value: unknown): value is AnyFunction => typeof value === 'function';

function isCallback(value: unknown): value is { success: AnyFunction; error: AnyFunction } {
  return isFunction((value as { readonly success?: unknown } | null)?.success);
}
