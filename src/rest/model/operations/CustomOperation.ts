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

/** Another operation, and the values for its form. */
export interface OperationAction {
  readonly action?: CustomOperation;
  readonly parameters?: Readonly<Record<string, string | null>>;
}

/** Where an operation's form, or its result, leads on to. */
export interface OperationActions {
  readonly actions?: readonly OperationAction[];
  /** This one runs without a tap. */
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
  /** Of 4.11 and 4.12. */
  readonly showFormForMissingOptionalParameters?: boolean;

  // Of its page
  readonly informationText?: string;
  readonly customSubmitLabel?: string;
  /** The page is made anew whenever the user returns to it. */
  readonly reRun?: boolean;
  readonly resultInformationText?: string;
  readonly allowPrint?: boolean;
  readonly allowExport?: boolean;
  /** When a text gives way to the form again. */
  readonly closeAfterSeconds?: number;
  readonly rowAction?: OperationRowActionEnum;
  /** The members of a tapped row that go along. */
  readonly rowParameters?: readonly string[];
  readonly rowUrl?: string;
  /** The command of a page. */
  readonly rowLocation?: string;
  readonly rowOperation?: CustomOperation;

  // Before 4.11
  readonly canRunDirectly?: boolean;
  readonly hasConfirmationText?: boolean;
  readonly showFormForMissingParameters?: boolean;
}
