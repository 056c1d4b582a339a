import type { OperationRow } from '@/rest/api/operations';
import type { Bank } from '../bank/Bank';
import { Context } from '../bank/Context';
import type { DemoRequest } from './DemoRequest';
import { type PathNames, type Received, type Result, receive, type Template, toReply } from './operationRows';
import { json, type Reply } from './Reply';
import { Router, type Versions } from './Router';
import { Refusal, unauthorized } from './refusals';

export interface RouteOptions extends Versions {
  /**
   * Who may send the request: logged-in members (the default), guests too, or anyone. Only "anyone" allows requests
   * without the application's headers, such as those for the address of a picture.
   */
  readonly access?: 'members' | 'guests' | 'anyone';
  /**
   * Set when the route calls `confirm` itself, because another member confirms, or not every request needs a
   * credential.
   */
  readonly confirmsItself?: boolean;
}

export const FOR_GUESTS = { access: 'guests' } as const;

type Handler<Parameters, Answer> = (parameters: Parameters, context: Context) => Answer | Promise<Answer>;

/** The properties of a response, or of its rows, that the application's type doesn't have. */
type Unknown<Answer, Wanted> =
  Answer extends Reply<infer Value>
    ? UnknownOfValue<Value, Wanted>
    : UnknownOfValue<Answer, NonNullable<Wanted>>;
type UnknownOfValue<Value, Wanted> = Value extends readonly (infer Element)[]
  ? Wanted extends readonly (infer WantedElement)[]
    ? UnknownOfObject<Element, WantedElement>
    : never
  : UnknownOfObject<Value, NonNullable<Wanted>>;
type UnknownOfObject<Value, Wanted> = Value extends object
  ? [keyof Wanted] extends [never]
    ? never
    : Exclude<keyof Value, Wanted extends unknown ? keyof Wanted : never>
  : never;

/**
 * Makes the compiler refuse a response with properties that the application's type lacks. By itself, the compiler
 * would accept them, and a misspelt property would go unnoticed.
 */
type Exact<Answer, Wanted> = [Unknown<Answer, Wanted>] extends [never]
  ? unknown
  : { readonly membersThatTheResultLacks: Unknown<Answer, Wanted> };

interface Target {
  readonly options: RouteOptions;
  readonly handler: Handler<Record<string, string>, Reply<unknown>>;
}

/** The routes of the server, added by its features. */
export class Routes {
  private readonly router = new Router<Target>();

  constructor(private readonly bank: Bank) {}

  /** Serves an operation of the application. If it needs a confirmation, the member's credential is checked first. */
  on<R extends OperationRow, Answer extends Result<R> | Reply<Result<R>>>(
    { row }: { readonly row: R },
    handler: Handler<Received<R>, Answer> & NoInfer<Exact<Answer, Result<R>>>,
    options: RouteOptions = {},
  ): void {
    this.raw(
      row.send,
      async (names, context) => {
        const parameters = receive(row, names, context.request) as Received<R>;
        if (row.confirmed && !options.confirmsItself) context.confirm();
        return toReply(row, await handler(parameters, context));
      },
      options,
    );
  }

  /** Serves a path below "/api" that has no operation: uploads, downloads, pictures, streams. */
  raw<T extends Template>(
    template: T,
    handler: Handler<PathNames<T>, Reply<unknown>>,
    options: RouteOptions = {},
  ): void {
    this.add(template.replace(' /', ' /api/'), handler, options);
  }

  /** Serves a path beside "/api" to anyone: the server's web pages, and other sites that the demonstration plays. */
  site<T extends Template>(template: T, handler: Handler<PathNames<T>, Reply<unknown>>): void {
    this.add(template, handler, { access: 'anyone' });
  }

  /** Null when no route fits. */
  async answer(request: DemoRequest): Promise<Reply<unknown> | null> {
    const route = this.router.find(request.method, request.url.pathname, this.bank.settings.tesmarVersion);
    if (!route) return null;
    const { access = 'members' } = route.target.options;
    try {
      if (access !== 'anyone' && !request.header('Channel')) throw unauthorized('invalidChannelUsage');
      const context = new Context(this.bank, request, this.bank.sessions.of(request));
      if (access === 'members' && !context.session) throw unauthorized('missingAuthorization');
      return await context.run(() => route.target.handler(route.names, context));
    } catch (error) {
      if (error instanceof Refusal) return json(error.answer, error.status);
      throw error;
    }
  }

  private add<Names>(template: string, handler: Handler<Names, Reply<unknown>>, options: RouteOptions): void {
    this.router.add(template, options, {
      options,
      handler: (names, context) => handler(names as Names, context),
    });
  }
}
