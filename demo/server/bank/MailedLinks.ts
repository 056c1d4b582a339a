import { randomUUID } from 'node:crypto';
import type { DemoRequest } from '../http/DemoRequest';
import { permit } from '../http/refusals';
import type { Bank } from './Bank';

/**
 * Links to actions for which the application has no page. Each has a secret key, so that only the receiver of the mail
 * can follow it.
 */
export class MailedLinks {
  private readonly keys = new Map<string, string>();

  constructor(private readonly bank: Bank) {}

  create(path: string): string {
    const key = randomUUID();
    this.keys.set(key, path);
    return `${this.bank.address}${path}?key=${key}`;
  }

  check({ url, query }: DemoRequest): void {
    permit(this.keys.get(query.get('key') ?? '') === url.pathname);
  }
}
