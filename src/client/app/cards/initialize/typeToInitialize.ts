import { HandOver } from '@/client/model/HandOver';
import type { TokenType } from '@/rest/model/access/Permissions';

/** Waits while the card's holder is chosen. */
export const typeToInitialize = new HandOver<TokenType>();
