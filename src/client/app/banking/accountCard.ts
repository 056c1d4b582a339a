/*
 * Builds the pieces from which an account's card is put together: a header with icon, name and
 * number, a main figure, and lines of label and value. The functions keep no state and attach
 * nothing to the page; each returns a new element that the caller places. AccountsSummaryRow
 * combines them and decides which lines appear.
 */
import { Icon } from '@/client/model/Icon';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock, createPart, type Part } from '@/client/widgets/core/parts';
import { createCopyable } from '@/client/widgets/display/createCopyable';
import type { AccountType } from '@/rest/model/banking/Account';

// The parts of the cards that show an account.

export const ACCOUNT_CARD_STYLE = 'listContent listContent-bordered contentRow accountCard';

export function createAccountHeader(type: AccountType | undefined, number?: string): HTMLElement {
  const name = element('h2', 'accountCardName', formatter().formatName(type));
  const header = createBlock(
    'accountCardHeader',
    glyph(Icon.ACCOUNTS, 'accountCardIcon'),
    createBlock('accountCardTitle', name, createPart('accountCardNumber', createCopyable(number))),
  );
  // The header gets an id attribute only if the helper finds a value for this type, so there is
  // never an empty one.
  const id = EntityHelper.getInternalNameOrId(type);
  if (id) header.id = id;
  return header;
}

/** The card's main amount, such as the balance, below its label. */
export function createMainFigure(label: string, figure: Part): HTMLElement {
  return createBlock(
    'infoBox accountCardFigure',
    createPart('accountCardLabel', label),
    createPart('', figure),
  );
}

/** Null when there is no value to show. */
export function createAccountLine(label: string, value: Part): HTMLElement | null {
  // The value is built first because it decides about the whole line: without it the label isn't
  // created either, so no label stands alone.
  const shown = createPart('accountCardValue', value);
  return shown && createBlock('accountCardLine', createPart('accountCardLabel', label), shown);
}
