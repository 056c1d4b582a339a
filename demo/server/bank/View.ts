import type { Context } from './Context';

type Part<Subject, Shape> = (subject: Subject, context: Context) => Shape | null | undefined | false;

/** A response to which several features add. Objects are merged, lists joined; of other values the last counts. */
export class View<Subject, Shape extends object> {
  private readonly parts: Part<Subject, Shape>[] = [];

  add(part: Part<Subject, Shape>): void {
    this.parts.push(part);
  }

  /** Merges what the route itself provides (`own`) with what the features add. */
  of(subject: Subject, context: Context, own: Shape): Shape {
    return this.parts.reduce((view, part) => merge(view, part(subject, context) || {}) as Shape, own);
  }
}

function merge(earlier: unknown, later: unknown): unknown {
  if (Array.isArray(earlier) && Array.isArray(later)) return [...earlier, ...later];
  if (!isRecord(earlier) || !isRecord(later)) return later ?? earlier;
  const merged = Object.entries(later).map(([name, value]) => [name, merge(earlier[name], value)]);
  return { ...earlier, ...Object.fromEntries(merged) };
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
