import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { MenuItem } from '@/rest/model/common/MenuItem';
import type {
  AdminMenuEnum,
  OperationResultTypeEnum,
  OperationScopeEnum,
  OperationShowFormEnum,
} from '@/rest/model/enums';

/** An operation that the server's administration defined. */
export interface CustomOperation extends MenuItem {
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

  // Before 4.11
  readonly canRunDirectly?: boolean;
  readonly hasConfirmationText?: boolean;
  readonly showFormForMissingParameters?: boolean;
}
