import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { MenuItem } from '@/rest/model/common/MenuItem';
import type {
  AdminMenuEnum,
  OperationResultTypeEnum,
  OperationRowActionEnum,
  OperationScopeEnum,
  OperationShowFormEnum,
} from '@/rest/model/enums';

/** An operation that can follow a form or a result, and the values with which its own form is filled. */
export interface OperationAction {
  readonly action?: CustomOperation;
  readonly parameters?: Readonly<Record<string, string | null>>;
}

/** The operations that can follow a form or a result. */
export interface OperationActions {
  readonly actions?: readonly OperationAction[];
  /** The identifier of the action that runs at once, without a tap. */
  readonly autoRunActionId?: string;
}

/** An operation that the server's administration defined. */
export interface CustomOperation extends MenuItem, OperationActions {
  readonly label?: string;
  readonly adminMenu?: AdminMenuEnum;
  readonly submitWithQrCodeScan?: boolean;
  readonly scope?: OperationScopeEnum;
  readonly resultType?: OperationResultTypeEnum;
  readonly formParameters?: readonly CustomField[];
  readonly confirmationText?: string;
  readonly confirmationPasswordInput?: PasswordInput;
  readonly requireConfirmationPassword?: boolean;
  readonly hasFileUpload?: boolean;
  readonly searchAutomatically?: boolean;
  readonly showForm?: OperationShowFormEnum;
  readonly missingRequiredParameters?: readonly string[];
  readonly missingOptionalParameters?: readonly string[];
  /** Sent by servers of 4.11 and 4.12. */
  readonly showFormForMissingOptionalParameters?: boolean;

  // For the operation's page
  readonly informationText?: string;
  readonly customSubmitLabel?: string;
  /** Whether the page is built again whenever the user returns to it. */
  readonly reRun?: boolean;
  readonly resultInformationText?: string;
  readonly allowPrint?: boolean;
  readonly allowExport?: boolean;
  /** After how many seconds the result, if it is a text, is replaced by the form. */
  readonly closeAfterSeconds?: number;
  readonly rowAction?: OperationRowActionEnum;
  /** The names of the row's values that are passed to the operation, link or page which a tap on the row opens. */
  readonly rowParameters?: readonly string[];
  readonly rowUrl?: string;
  /** The name of the page that a tapped row opens. */
  readonly rowLocation?: string;
  readonly rowOperation?: CustomOperation;

  // Sent by servers before 4.11
  readonly canRunDirectly?: boolean;
  readonly hasConfirmationText?: boolean;
  readonly showFormForMissingParameters?: boolean;
}
