import { Icon } from '@/client/model/Icon';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { toStringValues } from '@/client/utils/customFields/valueMaps';
import { toCustomFieldValue } from '@/client/utils/customFields/valueTexts';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import { listenForEnter } from '@/client/widgets/core/listenForEnter';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import { Upload } from '@/client/widgets/upload/Upload';
import { OperationResultTypeEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import { isBlank } from '@/utils/MobileUtils';
import type { PrefilledParameters, RunRequest } from '../operationRequests';

/** What the user entered for a run of the operation. */
export type RunInput = Pick<RunRequest, 'body' | 'file'>;

/** The form of a custom operation: its parameters, a file to upload, and the button or credential that runs it. */
export class OperationForm {
  readonly panel = new FormPanel();
  readonly confirmation: AuthenticationForm;
  private readonly fields: CustomFieldForm;
  private readonly upload: Upload | null = null;

  constructor(
    inputs: PageInputs,
    private readonly operation: CustomOperation,
    private readonly prefilled: PrefilledParameters,
    onSubmit: () => void,
  ) {
    const { confirmationPasswordInput = null, confirmationText, submitWithQrCodeScan } = operation;
    this.confirmation = new AuthenticationForm(confirmationPasswordInput, {
      confirmText: getSubmitLabel(operation),
      confirmIcon: submitWithQrCodeScan ? Icon.SCAN_QR : null,
      question: confirmationText,
      onSubmit: () => UploadHandler.runAfterUploads(onSubmit, [this.fields]),
    });
    if (!confirmationPasswordInput) this.confirmation.addStyleName('operationSubmit');

    // Like the button, the keyboard's Go key submits the form, and so does a scan into a field that is set to do this.
    const confirm = () => void this.confirmation.confirm();
    this.fields = inputs.registerForm(new CustomFieldForm(this.panel, confirm));
    listenForEnter(this.panel.element, (event) => isTypedInto(event) && confirm());

    if (CompatibilityHelper.hasFileUpload(operation)) {
      this.upload = new Upload();
      this.upload.setMaxItems(1);
      this.upload.setLabel(message('UI.addFile'));
    }
    this.panel.setVisible(false);
    this.reset();
  }

  hasContent(): boolean {
    return this.panel.hasContent();
  }

  setVisible(isVisible: boolean): void {
    const hasFields = isVisible && this.hasContent();
    this.panel.setVisible(hasFields);
    this.confirmation.setDependentStyle('noSpace', hasFields).setDependentStyle('mediumSpace', !hasFields);
    this.setConfirmationVisible(isVisible);
  }

  /** Leaves a visible confirmation as it is, because a refresh could send the user another one-time password. */
  setConfirmationVisible(isVisible: boolean): void {
    this.confirmation.configure({ takesFocus: !this.hasContent() });
    if (!isVisible) this.confirmation.setVisible(false);
    else if (!this.confirmation.isVisible()) this.confirmation.refresh(false);
  }

  /** Resets the form to what it was before the user filled it in. */
  reset(): void {
    this.confirmation.setVisible(false);
    this.fields.setFields(this.operation.formParameters);
    for (const field of this.fields.getFields()) {
      const { definition } = field;
      const text = this.prefilled.get(EntityHelper.getInternalNameOrId(definition) ?? '');
      if (!isBlank(text)) {
        field.setValue(toCustomFieldValue(text, definition));
        field.removeFromParent();
      } else if (definition.readonly) {
        this.fields.showAsReadOnly(field);
      }
    }
    if (!this.upload) return;
    this.upload.reset();
    this.panel.add(this.upload);
  }

  read(): RunInput {
    const formParameters = { ...toStringValues(this.fields.getCustomValues()) };
    // Also send prefilled values that their fields can't hold, so that the server validates them.
    for (const [name, text] of this.prefilled) formParameters[name] ||= text;
    const confirmationPassword = this.confirmation.getConfirmationPassword();
    return { body: { confirmationPassword, formParameters }, file: this.upload?.getPendingFiles()[0] };
  }
}

function getSubmitLabel({
  customSubmitLabel = '',
  resultType,
  submitWithQrCodeScan,
}: CustomOperation): string {
  if (!isBlank(customSubmitLabel)) return customSubmitLabel;
  if (resultType === OperationResultTypeEnum.RESULT_PAGE) return message('UI.search');
  return message(submitWithQrCodeScan ? 'UI.scan' : 'UI.submit');
}

function isTypedInto({ target }: KeyboardEvent): boolean {
  return target instanceof HTMLInputElement && target.selectionStart !== null;
}
