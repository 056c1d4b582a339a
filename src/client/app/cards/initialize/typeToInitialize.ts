import { HandOver } from '@/client/model/HandOver';
import type { TokenType } from '@/rest/model/access/Permissions';

/** The type of the new card, kept while the user chooses who gets the card. */
export const typeToInitialize = new HandOver<TokenType>();
