import { host } from '@/host/HostLibrary';
import { trimToEmpty } from '@/utils/MobileUtils';
import { SilentApiCallback } from './ApiCallback';
import { HttpMethod } from './HttpMethod';
import { ServerMobileRestException } from './model/errors/exceptions';
import { ResponseHttpStatus } from './model/errors/ResponseHttpStatus';
import { buildRequest, exchange } from './RestRequest';
import { withoutSlash } from './rootAddress';
import { sendHttp } from './sendHttp';

/** How long a redirect file may take; a server's site has it at hand or doesn't have it. */
const REDIRECT_FILE_TIMEOUT = 5000;

/** A place where the server may be found. */
export interface ConnectAction {
  readonly address: string;
  /** The address is that of a text file that names the server's address. */
  readonly isRedirectFile?: boolean;
  /** Only an https address may be named, however the file itself is fetched. */
  readonly isSecure?: boolean;
}

/**
 * Gets the address at which a server answered and the error it answered with, if any;
 * two nulls when none answered.
 */
export type ConnectResult = (address: string | null, error: ServerMobileRestException | null) => void;

/** Tries addresses one after the other until a server answers, then calls back once. */
export class ConnectRequest {
  private readonly queue: ConnectAction[];

  constructor(
    actions: readonly ConnectAction[],
    private readonly onConnectResult: ConnectResult,
  ) {
    this.queue = [...actions];
  }

  start(): void {
    this.tryNext();
  }

  private tryNext(): void {
    const action = this.queue.shift();
    if (!action) this.onConnectResult(null, null);
    else if (action.isRedirectFile) this.fetchRedirectFile(action);
    else this.probe(action.address);
  }

  private fetchRedirectFile({ address, isSecure }: ConnectAction): void {
    const request = { method: HttpMethod.GET, address, timeout: REDIRECT_FILE_TIMEOUT };
    sendHttp(request, {
      onAnswer: ({ status, text }) => {
        const named = status === 200 ? readRedirect(text, isSecure || isHttps(address)) : null;
        if (named) this.queue.push({ address: named });
        this.tryNext();
      },
      onFailure: () => this.tryNext(),
    });
  }

  /**
   * An error of the server counts, too: it is the server that we found, unless it knows nothing at this address.
   * An installation that fixed the address looks nowhere else.
   */
  private probe(candidate: string): void {
    const address = trimToEmpty(host.options?.hostUrl) || candidate;
    const request = {
      method: HttpMethod.GET,
      path: '/auth',
      accept: 'application/json',
      convert: () => null,
      callback: new SilentApiCallback<null>(() => this.onConnectResult(address, null)),
    };
    exchange(request, buildRequest(request, withoutSlash(address)), (error) => {
      const isServer =
        error instanceof ServerMobileRestException &&
        error.errorJson !== null &&
        error.status !== ResponseHttpStatus.NOT_FOUND;
      if (isServer) this.onConnectResult(address, error);
      else this.tryNext();
    });
  }
}

/** The redirect file beside the server at an address. */
export function redirectFileOf(address: string): string {
  return `${withoutSlash(address)}/tesmarMobileRedirect.txt`;
}

export function isHttps(address: string): boolean {
  return /^https:/i.test(address);
}

/** Many sites answer any address with some page: only a bare address counts. */
function readRedirect(text: string, isSecure: boolean): string | null {
  const address = text.trim();
  const isAddress = /^https?:\/\/[^\s/?#@<>]+[^\s?#@<>]*$/i.test(address);
  return isAddress && (isHttps(address) || !isSecure) ? address : null;
}
