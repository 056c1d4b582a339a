/*
 * Matches a request's method and path to a registered handler. `on` compiles a path template into
 * a regular expression once, and `find` tries the routes in the order of their registration, so
 * the first match wins and a broad template hides a narrower one registered after it.
 */
import type { Bank } from './Bank';
import type { DemoRequest, DemoResponse, Method } from './http';
import type { Session } from './sessions';

export interface RouteContext {
  readonly bank: Bank;
  readonly request: DemoRequest;
  /** Who asks: a member with a session, a point of sale, or a guest. */
  readonly session: Session | null;
}

export type Handler = (context: RouteContext) => DemoResponse | Promise<DemoResponse>;

interface Route {
  readonly method: Method;
  readonly pattern: RegExp;
  readonly names: readonly string[];
  readonly handler: Handler;
}

/** Finds the handler of a request by method and path template ("/files/{id}/content"). */
export class Router {
  private readonly routes: Route[] = [];

  on(method: Method, template: string, handler: Handler): this {
    const names: string[] = [];
    // The names are collected in the order of the capture groups, so `names[0]` belongs to
    // `match[1]`. A group needs at least one character and stops at a slash.
    const pattern = template.replace(/\{(\w+)\}/g, (_, name: string) => {
      names.push(name);
      return '([^/]+)';
    });
    this.routes.push({ method, pattern: new RegExp(`^${pattern}$`), names, handler });
    return this;
  }

  find(method: string, path: string): { handler: Handler; parameters: Record<string, string> } | null {
    for (const route of this.routes) {
      const match = route.method === method ? route.pattern.exec(path) : null;
      if (!match) continue;
      // Decoding follows matching, so "a%2Fb" stays within one segment and arrives as "a/b".
      const parameters = Object.fromEntries(
        route.names.map((name, index) => [name, decodeURIComponent(match[index + 1] ?? '')]),
      );
      return { handler: route.handler, parameters };
    }
    return null;
  }
}
