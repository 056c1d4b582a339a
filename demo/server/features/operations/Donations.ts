/*
 * Handles gifts that are paid on another site. Beginning one remembers the donor and amount under
 * a new id and prepares the payment there, with a return link that carries the id and a random
 * token. Concluding matches both against the remembered gift and reports the outcome.
 */
import { randomUUID } from 'node:crypto';
import type { HttpRequestData } from '@/rest/api/customization/OperationsApi';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { found, permit } from '../../http/refusals';
import { OutsideSite } from '../outside';
import { notice } from './Definition';

/** Donations that are paid on another site, from the redirect to that site until its callback. */
export class Donations {
  private readonly waiting = new Map<string, { donor: Member; amount: string; token: string }>();

  constructor(private readonly bank: Bank) {}

  /** @returns the address where the donor pays */
  begin(donor: Member, amount: string): string {
    const [id, token] = [this.bank.nextId(), randomUUID()];
    this.waiting.set(id, { donor, amount, token });
    const returnLink = `tesmar://externalRedirect?id=${id}&token=${token}`;
    return this.bank.use(OutsideSite).prepare(`A gift of ${amount} for the new playground`, returnLink);
  }

  conclude(
    id: string,
    token: string | null | undefined,
    data: HttpRequestData | null | undefined,
  ): RunOperationResult {
    const donation = found(this.waiting.get(id), 'ExternalRedirectCallback');
    permit(token === donation.token);
    // Removed only after the token has matched, so a wrong token leaves the gift waiting. From
    // here on it is used up, even if nothing was paid, and a second callback with the same id
    // finds nothing.
    this.waiting.delete(id);
    if (!this.bank.use(OutsideSite).isPaid(data)) return notice('Nothing was charged.', 'warning');
    return {
      ...notice(`Thank you for your gift of ${donation.amount}, ${donation.donor.name}.`),
      backToRoot: true,
    };
  }
}
