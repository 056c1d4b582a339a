import { Icon } from '@/client/model/Icon';
import { Parameters } from '@/client/model/Parameters';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { getFileName } from '@/client/utils/entities/getFileName';
import { getItemIcon } from '@/client/utils/entities/getItemIcon';
import { getRunParameters } from '@/client/utils/entities/operationParameters';
import { shell } from '@/client/utils/shell';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { OperationResultTypeEnum, OperationScopeEnum } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import { loadDataForRun, type PrefilledParameters, run } from './operationRequests';
import { navigateAfterRun, showRunResult } from './runResults';
import { runWithoutPage } from './runWithoutPage';

const ICONS: Readonly<Partial<Record<OperationResultTypeEnum, Icon>>> = {
  notification: Icon.CUSTOM_OPERATION_NOTIFICATION,
  plainText: Icon.CUSTOM_OPERATION_TEXT,
  richText: Icon.CUSTOM_OPERATION_TEXT,
  url: Icon.CUSTOM_OPERATION_URL,
  externalRedirect: Icon.CUSTOM_OPERATION_URL,
  resultPage: Icon.CUSTOM_OPERATION_RESULT_PAGE,
};

/** The types of results that can be shown without the operation's page. */
const DIRECT_TYPES: readonly (OperationResultTypeEnum | undefined)[] = [
  OperationResultTypeEnum.NOTIFICATION,
  OperationResultTypeEnum.URL,
  OperationResultTypeEnum.FILE_DOWNLOAD,
  OperationResultTypeEnum.EXTERNAL_REDIRECT,
];

/** How every page starts an operation that the server's administration defined. */
export const OperationsHelper = {
  loadDataForRun,
  run,
  getFileName,
  navigateAfterRun,
  showRunResult,

  /**
   * The entries for a page's `MenuList`.
   * @param contextId the id of the record, advertisement or payment that the page shows
   */
  createOperationButtons(
    operations: readonly CustomOperation[] | undefined,
    contextId: string | undefined,
    scope: OperationScopeEnum,
  ): ActionButton[] {
    return (operations ?? []).map((operation) =>
      OperationsHelper.createOperationButton(operation, contextId, scope),
    );
  },

  createOperationButton(
    operation: CustomOperation,
    contextId: string | undefined,
    scope: OperationScopeEnum,
  ): ActionButton {
    return new ActionButton({
      icon: OperationsHelper.getIcon(operation),
      text: operation.label,
      id: operation.internalName ?? operation.id,
      onTap: () => OperationsHelper.launchFromButton(operation, contextId, scope),
    });
  },

  launchFromButton(
    operation: CustomOperation,
    contextId: string | undefined,
    scope: OperationScopeEnum,
  ): void {
    const parameters = Parameters.of({
      id: operation.id,
      ownerId: contextId,
      scope: nameOf(OperationScopeEnum, scope),
    });
    OperationsHelper.launch(operation, parameters, false);
  },

  /**
   * Runs the operation at once if it needs no page. If it needs one, opens that page with the parameters.
   * @param onStay called when the operation has ended without opening another page
   */
  launch(
    operation: CustomOperation,
    parameters: Parameters,
    isForLoggedUser: boolean,
    onStay?: () => void,
  ): void {
    if (OperationsHelper.needsPage(operation)) {
      shell().navigation.open('RUN_CUSTOM_OPERATION', parameters);
      return;
    }
    runWithoutPage({
      operation,
      scope: operation.scope ?? parameters.getScope(OperationScopeEnum),
      contextId: isForLoggedUser
        ? OperationsHelper.getLoggedUserOwner()
        : (parameters.getString('ownerId') ?? ''),
      prefilled: OperationsHelper.getPrefilledParameters(parameters),
      onStay,
    });
  },

  needsPage(operation: CustomOperation): boolean {
    return (
      !OperationsHelper.isDirectResultType(operation) || !CompatibilityHelper.canRunWithoutForm(operation)
    );
  },

  /** The owner for whom an operation of the home menu runs. */
  getLoggedUserOwner: (): 'self' | 'system' => (LoggedUser.isAdministrator() ? 'system' : 'self'),

  getIcon(operation: CustomOperation): string {
    return getItemIcon(operation, (operation.resultType && ICONS[operation.resultType]) || Icon.RUN);
  },

  isDirectResultType: ({ resultType }: CustomOperation): boolean => DIRECT_TYPES.includes(resultType),

  getPrefilledParameters(parameters: Parameters | null): PrefilledParameters | null {
    return parameters && getRunParameters(parameters);
  },
};
