import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import { buffer } from 'node:stream/consumers';
import { Bank } from './bank/Bank';
import type { DemoSettings } from './bank/settings';
import { FEATURES } from './features';
import { DemoRequest } from './http/DemoRequest';
import { type Fault, Faults } from './http/Faults';
import { json, noContent, type Reply } from './http/Reply';
import { Routes } from './http/Routes';
import { permit } from './http/refusals';
import { type Folders, serveFile } from './http/serveFile';
import { foundTown } from './town/foundTown';

export interface DemonstrationOptions extends Folders {
  readonly port?: number;
  /** The address to listen on, "0.0.0.0" for all. Without it only this machine is served. */
  readonly host?: string;
  /** The address by which browsers reach this server, if a web server stands before it. */
  readonly address?: string;
  readonly settings?: Partial<DemoSettings>;
  /** Build options that replace those of the demonstration; null removes an option. */
  readonly options?: Readonly<Record<string, unknown>>;
}

/** A recorded request, for tests that check what the application sent. */
export interface SeenRequest {
  readonly method: string;
  readonly url: string;
  readonly headers: IncomingMessage['headers'];
  /** Only the beginning of a large body, such as an upload. */
  readonly body: string;
}

const MAX_RECORDS = 2000;
const MAX_RECORDED_BODY = 32_768;

/** Serves the built application, and responds to its requests as a real server would, errors included. */
export class Demonstration {
  readonly bank = new Bank();
  readonly faults = new Faults();
  readonly push = this.bank.push;
  readonly settings = this.bank.settings;
  /** Public, so that a test can add a route that no feature has. */
  readonly routes = new Routes(this.bank);
  /** The latest requests. */
  readonly seen: SeenRequest[] = [];
  /** The latest requests below "/api" that found no route, like "GET /nowhere". */
  readonly unrouted: string[] = [];
  readonly options: Record<string, unknown>;
  /** Users can enter this server's address in an application that came from another server, so allow all origins. */
  readonly crossOrigin: Record<string, string> = {
    'Access-Control-Allow-Origin': '*',
    'Access-Control-Allow-Headers': '*, Authorization',
    'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
    'Access-Control-Expose-Headers': '*',
  };
  private readonly server: Server;

  private constructor(private readonly setup: DemonstrationOptions) {
    this.options = { ...setup.options };
    Object.assign(this.settings, setup.settings);
    this.server = createServer((request, response) => {
      this.answer(request, response).catch((error: unknown) => {
        // The client has cancelled the request, so nobody would receive a response.
        if (!request.complete) return;
        console.error(error);
        if (response.headersSent) response.end();
        else json({ kind: 'general', exceptionMessage: String(error) }, 500).sendTo(response);
      });
    });
  }

  static async start(setup: DemonstrationOptions): Promise<Demonstration> {
    const demonstration = new Demonstration(setup);
    const { server, bank, routes, faults } = demonstration;
    await new Promise<void>((resolve, reject) => {
      server.once('error', reject);
      server.listen(setup.port ?? 0, setup.host ?? '127.0.0.1', resolve);
    });
    // Set the address before the initial data are created, because the URLs of their pictures begin with it.
    bank.address = setup.address ?? `http://${nameOf(setup.host)}:${(server.address() as AddressInfo).port}`;
    try {
      foundTown(bank);
      for (const feature of FEATURES) feature(bank, routes);
    } catch (error) {
      server.close();
      throw error;
    }
    routes.site('POST /demo/faults', (_, { request }) => {
      // Any site that the developer has open could send this. Without an origin, the request isn't from a browser.
      const origin = request.header('Origin');
      permit(origin === null || origin === bank.address);
      faults.add({ path: '', ...request.json<Fault>() });
      return noContent;
    });
    return demonstration;
  }

  get address(): string {
    return this.bank.address;
  }

  stop(): Promise<void> {
    this.server.closeAllConnections();
    return new Promise((resolve) => this.server.close(() => resolve()));
  }

  private async answer(incoming: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', headers } = incoming;
    const request = new DemoRequest(
      method,
      new URL(incoming.url ?? '/', this.address),
      headers,
      await buffer(incoming),
    );
    const url = request.url.pathname + request.url.search;
    record(this.seen, { method, url, headers, body: request.body.toString('utf8', 0, MAX_RECORDED_BODY) });

    for (const [name, value] of Object.entries(this.crossOrigin)) response.setHeader(name, value);
    // Otherwise a browser's cache still holds the member's balances after the logout.
    if (/^\/api\/(?!images\/)/.test(url)) response.setHeader('Cache-Control', 'no-store');
    if (method === 'OPTIONS') return noContent.sendTo(response);
    if (await this.faults.play(method, url, response)) return;
    const reply = (await this.routes.answer(request)) ?? (await this.answerWithoutRoute(request));
    reply.sendTo(response);
  }

  private async answerWithoutRoute({ method, url }: DemoRequest): Promise<Reply<unknown>> {
    if (!url.pathname.startsWith('/api/')) {
      const options = {
        hostUrl: this.address,
        compatibilityUrl: this.address,
        mapsUrl: '/demo/maps.js',
        ...this.options,
      };
      return serveFile(url, this.setup, options);
    }
    record(this.unrouted, `${method} ${url.pathname.slice('/api'.length)}`);
    return json({}, 404);
  }
}

function record<T>(list: T[], entry: T): void {
  if (list.push(entry) > MAX_RECORDS) list.shift();
}

/** The host in the demonstration's address. For "0.0.0.0" it is one that other machines can reach. */
function nameOf(host = 'localhost'): string {
  if (host !== '0.0.0.0') return host.includes(':') ? `[${host}]` : host;
  const addresses = Object.values(networkInterfaces()).flat();
  return addresses.find((one) => one?.family === 'IPv4' && !one.internal)?.address ?? 'localhost';
}
