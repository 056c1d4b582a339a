import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize } from 'node:path';
import { pipeline, Readable } from 'node:stream';
import { Bank } from './Bank';
import { type Fault, Faults } from './faults';
import { type DemoRequest, type DemoResponse, json, type Method, Refusal, readBody, text } from './http';
import { PushChannel } from './PushChannel';
import { Router } from './Router';
import { contentRoutes } from './routes/content';
import { operationRoutes } from './routes/operations';
import { type DemoSettings, defaultSettings, startUpRoutes } from './routes/startUp';
import { Sessions } from './sessions';
import { LOGIN_PICTURE } from './texts';

const TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html;charset=UTF-8',
  '.js': 'text/javascript;charset=UTF-8',
  '.css': 'text/css;charset=UTF-8',
  '.less': 'text/plain;charset=UTF-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.ttf': 'font/ttf',
};

export interface DemonstrationOptions {
  /** The built package. */
  readonly www: string;
  /** What stands beside the package: the pretend phone. */
  readonly demo: string;
  readonly port?: number;
  /** Build options that replace those of the demonstration; null takes one out. */
  readonly options?: Readonly<Record<string, unknown>>;
}

/** What a request was, for tests that ask what the application sent. */
export interface SeenRequest {
  readonly method: string;
  readonly url: string;
  readonly headers: IncomingMessage['headers'];
  readonly body: string;
}

/** Serves the package and answers like the platform server, refusals included. */
export class Demonstration {
  readonly bank = new Bank();
  readonly faults = new Faults();
  readonly push = new PushChannel();
  readonly settings: DemoSettings = defaultSettings();
  readonly seen: SeenRequest[] = [];
  /** Requests that no route serves, like "GET /nowhere". */
  readonly unrouted: string[] = [];
  readonly options: Record<string, unknown>;
  private readonly sessions = new Sessions(this.bank);
  private readonly router = new Router();
  private readonly server: Server;

  private constructor(private readonly setup: DemonstrationOptions) {
    this.options = { ...setup.options };
    startUpRoutes(this.router, this.settings, this.sessions, this.push);
    contentRoutes(this.router);
    operationRoutes(this.router);
    this.server = createServer((request, response) => {
      this.answer(request, response).catch((error: unknown) => {
        console.error(error);
        if (!response.headersSent) response.writeHead(500, { 'Content-Type': 'application/json' });
        response.end(JSON.stringify({ kind: 'general', exceptionMessage: String(error) }));
      });
    });
  }

  static async start(setup: DemonstrationOptions): Promise<Demonstration> {
    const demonstration = new Demonstration(setup);
    await new Promise<void>((resolve, reject) => {
      demonstration.server.once('error', reject);
      demonstration.server.listen(setup.port ?? 0, resolve);
    });
    return demonstration;
  }

  get address(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  stop(): Promise<void> {
    this.server.closeAllConnections();
    return new Promise((resolve) => this.server.close(() => resolve()));
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(request.url ?? '/', this.address);
    const method = request.method ?? 'GET';
    const body = await readBody(request);
    this.seen.push({
      method,
      url: url.pathname + url.search,
      headers: request.headers,
      body: body.toString(),
    });

    // Another server's address may be typed into the application: then this one answers across origins.
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', '*, Authorization');
    response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
    response.setHeader('Access-Control-Expose-Headers', '*');
    if (method === 'OPTIONS') {
      response.writeHead(204).end();
      return;
    }
    if (await this.faults.play(method, url.pathname + url.search, response)) return;

    if (url.pathname === '/demo/faults' && method === 'POST') {
      this.faults.add(JSON.parse(body.toString()) as Fault);
      response.writeHead(204).end();
    } else if (url.pathname === '/app/guest/mobile-compatibility/check') {
      // The one answer whose type has to stand alone, without a character set.
      const headers = { 'Content-Type': 'application/json' };
      send(response, json({ level: this.settings.compatibility }, 200, headers));
    } else if (/^\/content\/themes\/[^/]+\/image$/.test(url.pathname)) {
      send(response, text(LOGIN_PICTURE, 200, 'image/svg+xml'));
    } else if (url.pathname.startsWith('/api/')) {
      send(response, await this.handle(method, url, request, body));
    } else {
      await this.serveFile(url, response);
    }
  }

  private async handle(
    method: string,
    url: URL,
    request: IncomingMessage,
    body: Buffer,
  ): Promise<DemoResponse> {
    const path = url.pathname.slice('/api'.length);
    const found = this.router.find(method, path);
    if (!found) this.unrouted.push(`${method} ${path}`);
    try {
      if (!found) throw new Refusal(404, {});
      const asked: DemoRequest = {
        method: method as Method,
        path,
        parameters: found.parameters,
        query: url.searchParams,
        body,
        header: (name) => (request.headers[name.toLowerCase()] as string | undefined) ?? null,
        json: () => JSON.parse(body.toString() || '{}'),
      };
      if (!asked.header('Channel')) throw new Refusal(401, { code: 'invalidChannelUsage' });
      return await found.handler({ bank: this.bank, request: asked, session: this.sessions.of(asked) });
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return error.answer ? json(error.answer, error.status) : { status: error.status };
    }
  }

  private async serveFile(url: URL, response: ServerResponse): Promise<void> {
    const path = normalize(decodeURIComponent(url.pathname)).replace(/^(\.\.[/\\])+/, '');
    const isPage = path === '/' || path === '/index.html';
    const phone = url.searchParams.get('phone');
    const type = TYPES[isPage ? '.html' : extname(path)] ?? 'application/octet-stream';
    const headers = { 'Content-Type': type, 'Cache-Control': 'no-cache' };
    if (path === '/js/properties.js') {
      const source = await readFile(join(this.setup.www, path), 'utf8');
      send(response, { status: 200, headers, body: source + this.ownOptions() });
      return;
    }
    if (path === '/cordova.js') {
      // The shell's bridge: once it has loaded, the pretend phone connects its plugins.
      send(response, { status: 200, headers, body: '' });
      return;
    }
    const [folder, name] = path.startsWith('/demo/')
      ? [this.setup.demo, path.slice(5)]
      : [this.setup.www, path];
    const content = await readFile(join(folder, isPage ? 'index.html' : name)).catch(() => null);
    if (!content) {
      send(response, { status: 404 });
    } else if (isPage && phone) {
      const page = content.toString().replace('<head>', `<head><script src="/demo/phone.js"></script>`);
      send(response, { status: 200, headers, body: page });
    } else {
      send(response, { status: 200, headers, body: content });
    }
  }

  /** The demonstration is an installation: it edits the build options, its own address first. */
  private ownOptions(): string {
    const own = { hostUrl: this.address, compatibilityUrl: this.address, ...this.options };
    return `\nObject.assign(options, ${JSON.stringify(own)});\n`;
  }
}

function send(response: ServerResponse, { status, headers, body }: DemoResponse): void {
  response.writeHead(status, headers);
  if (body instanceof Readable) pipeline(body, response, () => {});
  else response.end(body);
}
