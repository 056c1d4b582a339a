import type { PaymentMode } from '@/client/model/payments/PaymentMode';
import { PrincipalTypeHelper } from '@/client/utils/access/PrincipalTypeHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { MenuList } from '@/client/widgets/lists/MenuList';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import { IdentificationMethodEnum, TokenTypeEnum } from '@/rest/model/enums';
import { chooseParty, createPrincipalField } from './chooseParty';
import { getPartyOptions, type PartyOption } from './partyOptions';

const QUICK_TITLES: Readonly<Record<PaymentMode, PlainKey>> = {
  MAKE: 'PAYMENTS.quickPayment',
  RECEIVE: 'PAYMENTS.quickReceivePayment',
  REQUEST: 'TRANSACTIONS.quickRequestPayment',
  EXTERNAL: 'PAYMENTS.quickPayment',
};

/** Offers all ways to name the other party of a payment, and opens the next page for that party. */
export class SelectUserForPaymentPanel extends AbstractWidget {
  /** The only way to name the party, or null if the user must choose. */
  readonly singleOption: PartyOption['way'] | null;
  private readonly options: readonly PartyOption[];

  /** @param afterScan called when the user cancels the scan of a code, or when the scan fails */
  constructor(mode: PaymentMode, data: PaymentData, afterScan?: () => void) {
    super();
    const defaultType = getDefaultType(data);
    const isQuick = data.defaultIdMethod === IdentificationMethodEnum.PRINCIPAL_TYPE;
    const quickType = isQuick && defaultType && canBeTyped(defaultType) ? defaultType : null;
    this.options = getPartyOptions(mode, data, quickType, afterScan);
    const [first, second] = this.options;
    this.singleOption = first && !second && !quickType && first.way !== 'allowedUsers' ? first.way : null;
    const hint = quickType
      ? message('PAYMENTS.quickHint', formatter().formatTrimmedName(quickType))
      : message('PAYMENTS.hint');
    this.initWidget(
      column(pageHint(hint), quickType && createQuickInput(mode, quickType), new MenuList(this.options)),
    );
  }

  runSingleOption(isFromLink = false): void {
    const [only] = this.options;
    if (!this.singleOption || !only) return;
    if (isFromLink && only.onLink) only.onLink();
    else only.onTap();
  }
}

/** What identifies the other party by default, such as a card number. Null for the search by name or the contacts. */
function getDefaultType(data: PaymentData): PrincipalType | null {
  const method = data.defaultIdMethod;
  if (method === IdentificationMethodEnum.AUTOCOMPLETE && data.allowAutocomplete) return null;
  if (method === IdentificationMethodEnum.CONTACTS && data.allowContacts) return null;
  return PrincipalTypeHelper.findByKey(data.defaultPrincipalType, data.principalTypes);
}

function canBeTyped(type: PrincipalType): boolean {
  if (type.tokenType === TokenTypeEnum.NFC_TAG) return false;
  return !PrincipalTypeHelper.isScannable(type) || type.allowManualInput === true;
}

function createQuickInput(mode: PaymentMode, type: PrincipalType): FormPanel {
  const next = () => chooseParty(field.getValue(), type, mode);
  const field = createPrincipalField(type, (): void => void next());
  const panel = new FormPanel(field, new ActionButton({ key: 'GENERAL.next', onTap: next }));
  panel.addFormStyle('bordered');
  panel.insertFirst(element('h2', 'formTitle', message(QUICK_TITLES[mode])));
  panel.addStyleName('quickInput');
  return panel;
}
