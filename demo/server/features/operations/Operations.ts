/*
 * Collects the custom operations from three sources and describes them to the application. A short
 * view tells what a button needs to know, and the data for running adds the full operation and the
 * views of the operations it links to. Both depend on which form parameters already have values,
 * because only the missing ones have to be asked for.
 */
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { found } from '../../http/refusals';
import type { Definition } from './Definition';
import { defineMenuOperations } from './menuOperations';
import { defineSubjectOperations } from './subjectOperations';
import { defineToolLibrary } from './toolLibrary';

/** The custom operations that the bank's administration defined, and the responses that describe them. */
export class Operations {
  readonly all: Definition[];

  constructor(private readonly bank: Bank) {
    this.all = [...defineMenuOperations(bank), ...defineToolLibrary(bank), ...defineSubjectOperations(bank)];
  }

  get(key: string | undefined): Definition {
    // The key may be the id or the internal name. If several operations match, the first in the
    // constructor's order wins.
    return found(
      this.all.find(({ operation }) => operation.id === key || operation.internalName === key),
      'CustomOperation',
    );
  }

  /**
   * What the application has to know to show a button for the operation, in the format of the server's version.
   * @param given the names of the form parameters that already have a value
   */
  view(
    { operation, isConfirmed }: Definition,
    context: Context,
    given: readonly string[] = [],
  ): CustomOperation {
    const { id, internalName, label, icon, scope, userMenu, adminMenu, resultType, submitWithQrCodeScan } =
      operation;
    const { formParameters = [], confirmationText, hasFileUpload = false } = operation;
    const basics = {
      id,
      internalName,
      label,
      icon,
      scope,
      userMenu,
      adminMenu,
      resultType,
      submitWithQrCodeScan,
    };
    const missing = formParameters.filter(({ internalName: name = '' }) => !given.includes(name));
    // Returns the missing names of one sort, with unmarked parameters counting as optional. If
    // "amount" is required and "note" is not, and "note" is given, then true yields "amount" and
    // false yields an empty list.
    const namesOf = (isRequired: boolean) =>
      missing.flatMap(({ internalName: name = '', required = false }) =>
        required === isRequired ? name : [],
      );
    // Needs both: the operation asks for confirmation, and the context has a confirmation input to
    // offer.
    const requireConfirmationPassword = Boolean(isConfirmed && context.confirmationInput());
    // Before 4.11 the format has a single flag in place of the lists of names. It is true only if
    // no parameter is missing, optional ones included, and no password is needed.
    if (this.bank.isOlderThan('4.11')) {
      const canRunDirectly = missing.length === 0 && !requireConfirmationPassword;
      return { ...basics, canRunDirectly, hasConfirmationText: confirmationText !== undefined };
    }
    return {
      ...basics,
      confirmationText,
      hasFileUpload,
      requireConfirmationPassword,
      missingRequiredParameters: namesOf(true),
      missingOptionalParameters: namesOf(false),
    };
  }

  dataForRun(definition: Definition, context: Context): CustomOperation {
    const { operation, isConfirmed } = definition;
    const { rowOperation, rowParameters, actions } = operation;
    // The view is spread after the operation, so its fields win. Parameters in the request's query
    // count as given, and linked operations count those that the row or action supplies. Linked
    // operations get only a view, which follows no further links, so two operations that refer to
    // each other cause no endless recursion.
    return {
      ...operation,
      ...this.view(definition, context, [...context.request.query.keys()]),
      confirmationPasswordInput: isConfirmed ? context.confirmationInput() : undefined,
      rowOperation: rowOperation && this.view(this.get(rowOperation.id), context, rowParameters),
      actions: actions?.map(({ action, parameters }) => ({
        action: this.view(this.get(action?.id), context, Object.keys(parameters ?? {})),
        parameters,
      })),
    };
  }
}
