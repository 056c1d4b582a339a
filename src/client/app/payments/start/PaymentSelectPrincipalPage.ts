/*
 * Shows one input for the identifier type that was handed over in `principalTypeToAsk`, either a
 * search for users or a field for that type. The value goes to `chooseParty`, which opens the
 * following page or reports that the party is missing.
 */
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { Page } from '@/client/ui/Page';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { afterLookUps } from '@/client/widgets/fields/autocomplete/afterLookUps';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { getFlowTitle } from '../getFlowTitle';
import {
  AUTOCOMPLETE,
  chooseParty,
  createPrincipalField,
  PARTY_FOLLOWERS,
  principalTypeToAsk,
} from './chooseParty';

/** Asks for the other party's login name, number or the like. */
export class PaymentSelectPrincipalPage extends Page {
  protected override readonly keptFor = PARTY_FOLLOWERS;

  private get mode(): PaymentMode | null {
    return this.parameters.getEnum('paymentMode', PaymentMode);
  }

  protected override readonly title = () => getFlowTitle(this.mode);

  protected override createWidget(): Content {
    const type = principalTypeToAsk.require(this);
    const next = (): void => {
      this.inputs.clearValidationMarks();
      // On false, `chooseParty` has already shown the message, so only the field is left to mark.
      if (!chooseParty(field.getValue(), type, this.mode)) this.inputs.markFieldAsError('user');
    };
    // Both conditions are needed: a type with an id gets an ordinary field, even if its internal
    // name is the same.
    const isLookUp = !type.id && type.internalName === AUTOCOMPLETE;
    const field = isLookUp
      ? new UserAutoCompleteField({ label: type.name })
      : createPrincipalField(type, next);
    // The name must match the one that `next` marks as wrong.
    this.inputs.registerField(field, 'user', true);
    return column(
      new FormPanel(!isLookUp && element('h2', 'formTitle', type.name ?? ''), field),
      new ActionPanel({ key: 'GENERAL.next', onTap: () => afterLookUps(next) }),
    );
  }
}
