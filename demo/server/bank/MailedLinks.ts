import { randomUUID } from 'node:crypto';
import type { DemoRequest } from '../http/DemoRequest';
import { permit } from '../http/refusals';
import type { Bank } from './Bank';

/** For what the application has no page for: only who got the mail can follow its link. */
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
