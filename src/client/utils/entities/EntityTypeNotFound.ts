import type { PlainKey } from '@/client/utils/text/KeyArguments';

const KEYS: Readonly<Record<string, PlainKey>> = { USER: 'GENERAL.error.entityNotFound.USER' };

/** The message for an entity that the server didn't find. Some kinds of entities have a message of their own. */
export const EntityTypeNotFound = {
  getMessageKey: (entityType: string | null | undefined): PlainKey =>
    KEYS[(entityType ?? '').toUpperCase()] ?? 'GENERAL.error.entityNotFound',
};
