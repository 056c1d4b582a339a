import { randomUUID } from 'node:crypto';
import type { HttpRequestData } from '@/rest/api/customization/OperationsApi';
import { Html } from '@/utils/Html';
import type { Bank } from '../../bank/Bank';
import type { Feature } from '../../Feature';
import { htmlPage, plainText, Reply, redirect } from '../../http/Reply';
import { found, permit } from '../../http/refusals';
import { drawChoicePage } from './drawChoicePage';

const NAME = 'RiverPay';

interface Checkout {
  readonly purpose: string;
  readonly returnLink: string;
  /** Proves the payment: set when the user pays, and valid for one callback. */
  signature?: string;
}

/** A card payment service, to which operations and wizards send their users. */
export class OutsideSite {
  readonly checkouts = new Map<string, Checkout>();

  constructor(private readonly bank: Bank) {}

  /**
   * Returns the address of the page where the user pays or cancels.
   * @param returnLink leads back into the application; the payment service adds its own values to the query
   */
  prepare(purpose: string, returnLink: string): string {
    const id = randomUUID();
    this.checkouts.set(id, { purpose, returnLink });
    return `${this.bank.address}/river-pay/${id}`;
  }

  /**
   * Whether a request proves that the user has paid: it must have the checkout's id, its signature and the right body.
   * A proof is valid only once.
   */
  isPaid(data: HttpRequestData | null | undefined): boolean {
    const id = data?.parameters.checkout ?? '';
    const signature = this.checkouts.get(id)?.signature;
    const isProven = signature !== undefined && data?.headers.Signature === signature && data.body === 'paid';
    return isProven && this.checkouts.delete(id);
  }
}

export const outsideSite: Feature = (bank, routes) => {
  const { checkouts } = bank.use(OutsideSite);
  routes.site('GET /river-pay/{id}', ({ id }) => {
    const { purpose } = found(checkouts.get(id), 'Checkout');
    return htmlPage(drawChoicePage(NAME, Html.format`<h1>${NAME}</h1><p>${purpose}</p>`, ['Pay']));
  });
  routes.site('POST /river-pay/{id}', ({ id }, { request }) => {
    const checkout = found(checkouts.get(id), 'Checkout');
    const isPaid = request.query.get('choice') === '0';
    if (isPaid) checkout.signature = `v1:${randomUUID()}`;
    const query = new URLSearchParams({
      checkout: id,
      headers: `Site:${NAME},Signature:${checkout.signature ?? 'none'}`,
      body: isPaid ? 'paid' : 'cancelled',
    });
    return plainText(`${checkout.returnLink}&${query}`);
  });
  // No browser at a computer can open the link. A web server before this one sends the browser to the page that can.
  routes.site('POST /lead-back', (_, { request }) => {
    const link = new URLSearchParams(String(request.body)).get('link') ?? '';
    // Otherwise, any site could answer in the place of a login provider.
    permit(link.startsWith('tesmar:') && request.header('Sec-Fetch-Site') !== 'cross-site');
    if (request.header('X-Forwarded-For') !== null) return redirect(link);
    const [, kind] = /^tesmar:\/\/identityProvider(Login|Register|Wizard)/.exec(link) ?? [];
    if (!kind) return redirect(`/return.html#${link}`);
    const isWizard = kind === 'Wizard';
    // Without HTTPS, only Chrome and Firefox accept a secure cookie, and only from this machine.
    const cookie = `__Host-answer=${isWizard ? link.slice(0, 3000) : link}; Path=/; Max-Age=60; Secure; SameSite=Lax`;
    const Location = isWizard ? `/return.html#${link}` : '/return.html';
    return new Reply(302, { Location, 'Set-Cookie': cookie, 'Cache-Control': 'no-store' });
  });
};
