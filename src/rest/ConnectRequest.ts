import { SilentApiCallback } from './ApiCallback';
import { HttpMethod } from './HttpMethod';
import { isAnswered, type ServerMobileRestException } from './model/errors/exceptions';
import { ResponseHttpStatus } from './model/errors/ResponseHttpStatus';
import { buildRequest, exchange } from './RestRequest';
import { getHostUrl, isHttps, withoutSlash } from './rootAddress';
import { sendHttp } from './sendHttp';

/** How long to wait for a redirect file, in ms. A site that has the small file sends it at once. */
const REDIRECT_FILE_TIMEOUT = 5000;

/** An address at which to look for the server. */
export interface ConnectAction {
  readonly address: string;
  /** The address is that of a text file that names the server's address. */
  readonly isRedirectFile?: boolean;
  /** A redirect file that was fetched by http named this address. */
  readonly isFromHttp?: boolean;
}

/**
 * Called with the address at which a server responded, and with the error if it responded with one. Both are null if no
 * server responded.
 * @param isSecure false if http led to the server: somebody else in the network can then have named another one
 */
export type ConnectResult = (
  address: string | null,
  error: ServerMobileRestException | null,
  isSecure: boolean,
) => void;

/** Tries addresses one after the other until a server responds, then calls back once. */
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
    if (!action) this.onConnectResult(null, null, false);
    else if (action.isRedirectFile) this.fetchRedirectFile(action.address);
    else this.probe(action);
  }

  private fetchRedirectFile(address: string): void {
    const request = { method: HttpMethod.GET, address, timeout: REDIRECT_FILE_TIMEOUT };
    sendHttp(request, {
      onAnswer: ({ status, text }) => {
        const named = status === 200 ? readRedirect(text, isHttps(address)) : null;
        if (named) this.queue.push({ address: named, isFromHttp: !isHttps(address) });
        this.tryNext();
      },
      onFailure: () => this.tryNext(),
    });
  }

  /**
   * Looks for the server at an address. A response with an error other than "not found" also shows that the server is
   * there. If the installation's options name an address, that one is tried instead.
   */
  private probe(candidate: ConnectAction): void {
    const address = getHostUrl() ?? candidate.address;
    const isSecure = isHttps(address) && !candidate.isFromHttp;
    const request = {
      method: HttpMethod.GET,
      path: '/auth',
      accept: 'application/json',
      convert: () => null,
      callback: new SilentApiCallback<null>(() => this.onConnectResult(address, null, isSecure)),
    };
    exchange(request, buildRequest(request, withoutSlash(address)), (error) => {
      if (isAnswered(error) && error.status !== ResponseHttpStatus.NOT_FOUND)
        this.onConnectResult(address, error, isSecure);
      else this.tryNext();
    });
  }
}

/** The address of the redirect file that belongs to a server's address. */
export function redirectFileOf(address: string): string {
  return `${withoutSlash(address)}/tesmarMobileRedirect.txt`;
}

/**
 * The address in a redirect file. Many sites respond to any path with some page, so the file must hold an address only.
 */
function readRedirect(text: string, isSecure: boolean): string | null {
  const address = text.trim();
  const isAddress = /^https?:\/\/[^\s/?#@<>][^\s?#@<>]*$/i.test(address);
  return isAddress && (isHttps(address) || !isSecure) ? address : null;
}
