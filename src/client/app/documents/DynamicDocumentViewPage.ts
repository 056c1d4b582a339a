/*
 * Shows a document whose markup the server produces on request. If the document has form fields,
 * the user fills them in first and the result then takes the place of the form; otherwise it is
 * processed at once. Both ways end in `process`, which builds the sheet and the print button.
 */
import { Icon } from '@/client/model/Icon';
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { toStringValues } from '@/client/utils/customFields/valueMaps';
import { printPdf } from '@/client/utils/device/printPdf';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { createSheet } from '@/client/widgets/display/createSheet';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { DocumentsApi } from '@/rest/api/customization/DocumentsApi';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Entity } from '@/rest/model/common/Entity';
import { Html } from '@/utils/Html';

/** A document that the server creates for the user, with the values that they fill in. */
export class DynamicDocumentViewPage extends Page {
  private document: Entity = {};

  /**
   * A function, because the name is known only after `createWidget` has loaded the document.
   */
  protected override readonly title = () => this.document.name ?? '';

  protected override async createWidget(): Promise<Content> {
    const path = this.getPath();
    const { document, formFields = [] } = await this.load(DocumentsApi.getDataForDynamicDocument, path);
    // The id from the page's parameters is the default; an id in the server's answer replaces it,
    // because it is spread later.
    this.document = { id: path.id, ...document };
    return formFields.length > 0 ? this.createForm(formFields) : this.process();
  }

  private getPath() {
    return {
      id: this.parameters.getRequiredString('id'),
      user: this.parameters.getString('userId') ?? 'self',
    };
  }

  private createForm(fields: readonly CustomField[]): Content {
    const panel = new FormPanel();
    const form = this.inputs.registerForm(new CustomFieldForm(panel));
    form.setFields(fields);
    const submit = async () => {
      // Processing comes before any change to the page, so if it fails the form stays with the
      // values entered.
      const result = await this.process(toStringValues(form.getCustomValues()));
      this.notificationHandler.hideNotice();
      // `content` is declared further down, which works because this runs only after a tap. The
      // spread copies the live collection first, as moving the children would otherwise shrink it
      // on the way. The page keeps its outer element.
      content.replaceChildren(...result.children);
      ScriptBridge.refreshScroll(true);
    };
    // Submitting waits for uploads of the form, so that the values are read only after those are
    // through.
    const onTap = () => UploadHandler.runAfterUploads(submit, [form]);
    const content = column(panel, new ActionPanel({ key: 'UI.submit', onTap }));
    return content;
  }

  private async process(formFields?: CustomValues): Promise<HTMLElement> {
    // Without a form `formFields` is undefined, and the document is requested with its id and user
    // alone.
    const request = { ...this.getPath(), processDynamicDocument: { formFields } };
    const markup = await this.load(DocumentsApi.processDynamicDocument, request);
    const text = Html.trust(markup ?? '');
    const print = new ActionButton({
      icon: Icon.PRINT_PDF,
      key: 'UI.printPdf',
      // Prints the markup that is already here, without asking the server again.
      onTap: () => printPdf(text, this.document),
    });
    print.setNoIconStyle();
    return column(new FormPanel(createSheet(new ContentHTML(text))), new ActionPanel(print));
  }
}
