/*
 * Turns the actions that the server attaches to an operation or its result into buttons, and
 * carries out taps on them and on result rows. Both ways collect their values with `toParameters`,
 * and those that start another operation end in `launch`, which adds the operation's id, scope and
 * owner.
 */
import { findByCommand } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { toRunParameter } from '@/client/utils/entities/operationParameters';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { OperationRowActionEnum } from '@/rest/model/enums';
import type {
  CustomOperation,
  OperationAction,
  OperationActions,
} from '@/rest/model/operations/CustomOperation';
import type { ResultRow } from '@/rest/model/operations/RunOperationResult';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { OperationsHelper } from '../OperationsHelper';

// The actions on the page of a custom operation: its buttons, and taps on the rows of its result.

export function getLabel({ label, name }: CustomOperation = {}): string {
  // The default lets callers pass an action's missing operation, which gives an empty label.
  return firstPresent(label, name) ?? '';
}

export function findAutoAction({ actions, autoRunActionId }: OperationActions): OperationAction | undefined {
  // An id that matches none of the actions gives undefined, just like a blank one.
  return isBlank(autoRunActionId) ? undefined : actions?.find(({ action }) => action?.id === autoRunActionId);
}

export function opensPage(entry: OperationAction | undefined): boolean {
  return entry?.action !== undefined && OperationsHelper.needsPage(entry.action);
}

export function createActionButton(entry: OperationAction, ownerId: string): ActionButton {
  const { action = {} } = entry;
  const id = action.internalName ?? action.id ?? '';
  const icon = OperationsHelper.getIcon(action);
  // The same id names the button and its theme style.
  return dress(
    new ActionButton({ icon, text: getLabel(action), id, onTap: () => runAction(entry, ownerId) }),
    id,
  );
}

/** Gives a button the style name by which a theme can select it. */
export function dress(button: ActionButton, name: string): ActionButton {
  // Whitespace would split the class name, so 'Pay now' becomes `opAction-Paynow`.
  button.addStyleName(`opAction-${name.replace(/\s/g, '')}`);
  return button;
}

/** @param onStay called when the operation has ended without opening another page */
export function runAction(
  { action, parameters = {} }: OperationAction,
  ownerId: string,
  onStay?: () => void,
): void {
  // An entry without an operation does nothing, and `onStay` isn't called then.
  if (action)
    launch(action, toParameters(Object.keys(parameters), parameters, toRunParameter), ownerId, onStay);
}

export function runRowAction(operation: CustomOperation, row: ResultRow, ownerId: string): void {
  // Only the boolean true disables a row; a text 'true' leaves it tappable.
  if (row.$actionDisabled === true) return;
  const { rowAction, rowParameters = [], rowUrl, rowOperation, rowLocation } = operation;
  if (rowAction === OperationRowActionEnum.OPERATION && rowOperation) {
    launch(rowOperation, toParameters(rowParameters, row, toRunParameter), ownerId);
  } else if (rowAction === OperationRowActionEnum.URL && rowUrl) {
    // `rowParameters` names the columns to send. Here they keep their names, while an operation
    // gets them converted by `toRunParameter`. A `rowUrl` ending in `view?tab=1` is continued with
    // `&`, one ending in `view` with `?`.
    const query = toParameters(rowParameters, row).toQueryString();
    ScriptBridge.openUrl(`${rowUrl}${rowUrl.includes('?') ? '&' : '?'}${query}`);
  } else if (rowAction === OperationRowActionEnum.LOCATION && rowLocation) {
    const anchor = findByCommand(rowLocation);
    // A location without a matching anchor makes the tap do nothing.
    if (anchor) shell().navigation.open(anchor, toParameters(rowParameters, row));
  }
}

function launch(
  operation: CustomOperation,
  parameters: Parameters,
  ownerId: string,
  onStay?: () => void,
): void {
  // `RunCustomOperationPage` reads these three entries to load the operation.
  parameters.putAll(Parameters.of({ id: operation.id, scope: 'INTERNAL', ownerId }));
  OperationsHelper.launch(operation, parameters, false, onStay);
}

function toParameters(
  names: readonly string[],
  values: ResultRow,
  toKey = (name: string) => name,
): Parameters {
  const parameters = new Parameters();
  for (const name of names) {
    // Only null and undefined count as missing, so 0 and false are sent as '0' and 'false'.
    const value = values[name] ?? '';
    const text = typeof value === 'object' ? JSON.stringify(value) : String(value);
    // ' 12 ' is sent as '12', and a text of mere spaces becomes null.
    parameters.set(toKey(name), text.trim() || null);
  }
  return parameters;
}
