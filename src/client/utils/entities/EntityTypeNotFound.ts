import type { PlainKey } from '@/client/utils/text/KeyArguments';

const KEYS: Readonly<Record<string, PlainKey>> = { USER: 'GENERAL.error.entityNotFound.USER' };

/** The kinds of things whose absence has a text of its own. */
export const EntityTypeNotFound = {
  getMessageKey: (entityType: string | null | undefined): PlainKey =>
    KEYS[(entityType ?? '').toUpperCase()] ?? 'GENERAL.error.entityNotFound',
};
