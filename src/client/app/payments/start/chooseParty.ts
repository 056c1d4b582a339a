import { HandOver } from '@/client/model/HandOver';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { type Party, selectedParty } from '@/client/model/payments/selectedParty';
import { PrincipalTypeHelper } from '@/client/utils/access/PrincipalTypeHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { PrincipalField } from '@/client/widgets/fields/principal/PrincipalField';
import type { PrincipalType } from '@/rest/model/access/Auth';

/** The type of identifier for which `PaymentSelectPrincipalPage` asks. */
export const principalTypeToAsk = new HandOver<PrincipalType>();

/** The internal name of a pseudo type of identifier, which stands for a search by the user's name. */
export const AUTOCOMPLETE = 'autocomplete';

export function withMode(mode: PaymentMode | null): Parameters {
  return Parameters.of({ paymentMode: mode });
}

export function createPrincipalField(type: PrincipalType, next: () => void): PrincipalField {
  const field = new PrincipalField({ types: [type] });
  field.setEnterHandler(() => {
    ScriptBridge.hideKeyboard();
    next();
  });
  return field;
}

/** The pages that follow the choice of a party, which is kept for them: Back finds what was typed. */
export const PARTY_FOLLOWERS: readonly MobilePageAnchor[] = [
  'MAKE_PAYMENT',
  'FINISH_RECEIVE_PAYMENT',
  'CONFIRM_RECEIVE_PAYMENT',
];

/** Opens the payment form for the party. Without a party, shows an error and returns false. */
export function chooseParty(party: Party | null, type: PrincipalType, mode: PaymentMode | null): boolean {
  const { navigation, notices } = shell();
  notices.hideNotice();
  if (!party) {
    notices.showError(message('PAYMENTS.error.principalRequired', PrincipalTypeHelper.getLabel(type)));
    return false;
  }
  selectedParty.give(party);
  if (mode === PaymentMode.RECEIVE) navigation.open('FINISH_RECEIVE_PAYMENT');
  else navigation.open('MAKE_PAYMENT', withMode(mode));
  return true;
}
