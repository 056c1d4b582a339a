import type { Ask } from './PretendFileSystem';

/** How a call ends in place of its own way: after a while, with another value, with a failure, or never. */
export type Answer = 'never' | { readonly late?: number; readonly value?: unknown; readonly error?: unknown };

type Perform = (...values: never[]) => unknown;

/** Makes plugins whose calls are noted, answer later as real ones do, and can be made to end otherwise. */
export abstract class ScriptedPlugins {
  readonly calls: { readonly name: string; readonly values: readonly unknown[] }[] = [];
  /** By the name under which `calls` shows the call. */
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
   * Makes a plugin of its operations. Some take an object with `success` and `error`, others two functions among their
   * arguments: the rest are the values.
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

  /** The same for a plugin whose operations return promises. */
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
