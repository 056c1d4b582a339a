/*
 * Loads a record and presents it read-only on the view page, or in a form for editing or creating
 * it. `createWidget` waits for `loadRecord`, which fills `data` and `view`, and these two
 * determine the title, the details and the buttons. Saving and removing both pass through the
 * credential step, which supplies the password, and then lead back with a notice. Creating and
 * removing also update the remembered single records.
 */
import { OperationsHelper } from '@/client/app/operations/OperationsHelper';
import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { saveOrFind } from '@/client/widgets/fields/custom/saveOrFind';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { OperationScopeEnum, RecordLayoutEnum } from '@/rest/model/enums';
import type { CustomRecord, RecordData, RecordType } from '@/rest/model/operations/CustomRecord';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { describeCreation, describeLastChange } from './describeAudit';
import { RecordForm } from './RecordForm';
import { forgetSingleRecord, isOwn, rememberSingleRecord } from './singleRecords';

/** Shows, edits or creates a record. Types with a view page have separate pages for showing and editing. */
export class RecordDetailsPage extends Page {
  /**
   * This is a function because the hint doesn't exist until `createWidget` has run.
   */
  protected override readonly floatsNotices = () => this.hint;
  private readonly credential = this.inputs.registerForm(new CredentialStep());
  /**
   * An empty parameter becomes null as well. Outside the view page, null stands for a new record.
   */
  private readonly id = this.parameters.getText('id') || null;
  private readonly isView = this.anchor === 'RECORD_VIEW';
  /** Absent for a new record. */
  private view: CustomRecord | null = null;
  /** Absent on the view page. */
  private data: RecordData | null = null;
  private hint: FormPanel | null = null;

  /**
   * Empty until `loadRecord` has finished, so that the title and other readers need no null check.
   */
  private get type(): RecordType {
    return this.data?.type ?? this.view?.type ?? {};
  }

  /**
   * Without the parameter "userId", a new record belongs to the logged-in user, but an existing one may belong to
   * anybody. As the owner of such a record is unknown, this returns the record's id, so that `isOwn` is false.
   */
  private get owner(): string {
    return this.parameters.getString('userId') ?? this.id ?? 'self';
  }

  private get passwordInput(): PasswordInput | undefined {
    return this.view?.confirmationPasswordInput ?? this.data?.confirmationPasswordInput;
  }

  /**
   * The order of the checks matters. The single layout shows the plain type name even for a new
   * record. After that, a missing `view` means a new record. An existing record opened as
   * RECORD_DETAILS is headed as being edited if its type has a view page, and as details
   * otherwise.
   */
  protected override readonly title = () => {
    const { name = '', layout, useViewPage } = this.type;
    if (layout === RecordLayoutEnum.SINGLE) return name;
    if (!this.view) return message('RECORDS.headingNew', name);
    if (this.isView && !isBlank(this.view.display)) return this.view.display ?? '';
    return message(useViewPage && !this.isView ? 'RECORDS.headingEdit' : 'RECORDS.headingDetails', name);
  };

  /** Empty for the user's own records and those of the system. */
  private getOwnerName(): string {
    const isOther = this.owner !== 'system' && !isOwn(this.owner);
    return isOther ? formatter().formatDisplayName(this.data?.user ?? this.view?.user) : '';
  }

  protected override async createWidget(): Promise<PageContent> {
    // The type is read in `then`, because before loading it would be an empty object.
    const loading = this.loadRecord().then(() => this.type);
    // The user may come back from a page on which they have removed the record.
    const type = await (this.entry.isRevisited ? loading.catch(nullIfNotFound) : loading);
    // Only a record that wasn't found on a return visit gives null here. A missing type is an
    // empty object, which is truthy.
    if (!type) return this.leadBack();
    const { data, view } = this;
    const { informationText = '' } = type;
    // Null for a new record, and also on the edit page of a type with a view page. Details and
    // operations are then left out, as they belong to the view page.
    const shown = this.isView || !type.useViewPage ? view : null;
    this.hint = isBlank(informationText) ? null : new FormPanel(new HintField(Html.trust(informationText)));

    const fields = new FormPanel().addFormStyle('mediumSpace').setDependentStyle('view', this.isView);
    const form = this.inputs.registerForm(new RecordForm(fields, type));
    // `data` is absent just on the view page, so the fields are locked there. With `data` but no
    // `view`, the record is new.
    if (data) form.edit(data, !view);
    else form.view(view?.customValues ?? []);

    const operations = OperationsHelper.createOperationButtons(
      shown?.operations,
      view?.id,
      OperationScopeEnum.RECORD,
    );
    const actions = data ? this.createFormActions(data, form) : this.createViewActions(view ?? {});
    this.credential.addStyleName(
      CssClassPrefix.getCssClass(CssClassPrefix.RECORD, type.internalName, type.id),
    );
    return this.credential.around(
      this.hint,
      shown && this.createDetails(shown),
      fields,
      new MenuList(operations).setDependentStyle('mediumSpace'),
      actions.hasActions() && actions.addFormStyle('mediumSpace'),
    );
  }

  private async loadRecord(): Promise<void> {
    // The view page never creates a record, so even without an id it goes on to the part that
    // requires one.
    if (this.id === null && !this.isView) {
      this.data = await this.load(RecordsApi.getRecordDataForNew, this.getTypePath());
      return;
    }
    const id = this.parameters.getRequiredString('id');
    // An existing record in a form needs both requests: `data` feeds the fields, while `view`
    // provides the details, the operations and the title.
    if (!this.isView) this.data = await this.load(RecordsApi.getRecordDataForEdit, { id });
    this.view = await this.load(RecordsApi.viewRecord, { id });
  }

  private getTypePath() {
    return { owner: this.owner, type: this.parameters.getRequiredString('recordTypeId') };
  }

  private createDetails(view: CustomRecord): DetailsBox {
    return new DetailsBox({ title: message('RECORDS.details') }).addRows(
      [message('RECORDS.user'), this.getOwnerName()],
      ...describeCreation(view),
      ...describeLastChange(view),
    );
  }

  /**
   * The copied parameters carry the id and the owner over to the edit page.
   */
  private createViewActions({ canEdit, canRemove }: CustomRecord): ActionPanel {
    const edit = () => this.navigation.open('RECORD_DETAILS', this.parameters.copy());
    return new ActionPanel(
      canEdit && { key: 'RECORDS.edit', onTap: edit },
      canRemove && this.createRemoveButton(),
    );
  }

  private createFormActions({ canEdit, canRemove }: RecordData, form: RecordForm): ActionPanel {
    const save = () => this.credential.run(this.passwordInput, (password) => this.save(form, password));
    // If a password is needed, the button says "next", because the credential step still follows.
    const saveButton = new ActionButton({
      key: this.passwordInput ? 'GENERAL.next' : 'RECORDS.save',
      // Saving starts only after the form's uploads, so that `getRecord` reads the form when they
      // are done.
      onTap: () => UploadHandler.runAfterUploads(save, [form]),
    });
    // A new record can be saved without a look at `canEdit`, and there is nothing to remove yet.
    if (!this.view) return new ActionPanel(saveButton);
    // For a type with a view page, the button for removing is on that page and isn't repeated
    // here.
    return new ActionPanel(
      canEdit && saveButton,
      canRemove && !this.type.useViewPage && this.createRemoveButton(),
    );
  }

  /**
   * The user confirms the removal first, and only then does the credential step run.
   */
  private createRemoveButton(): ActionButton {
    const remove = () => this.credential.run(this.passwordInput, (password) => this.remove(password));
    return new ActionButton({
      key: 'RECORDS.remove',
      isSecondary: true,
      onTap: () => this.notificationHandler.confirm(message('RECORDS.removeConfirm'), remove),
    });
  }

  private async save(form: RecordForm, confirmationPassword: string | null): Promise<void> {
    const record = form.getRecord();
    if (this.id === null) {
      const request = { ...this.getTypePath(), recordNew: record, confirmationPassword };
      const id = await this.write(RecordsApi.createRecord, request);
      // A record is remembered only if the server has returned an id for it.
      if (id) rememberSingleRecord(this.type, this.owner, id);
    } else {
      // The local constant keeps its non-null type inside the callback below, which `this.id`
      // wouldn't.
      const { id } = this;
      const request = { id, recordEdit: record, confirmationPassword };
      // Nothing is fetched here: the stored record is requested only if `saveOrFind` calls this
      // function.
      const findStored = async () => (await RecordsApi.getRecordDataForEdit({ id })).record;
      await this.write(saveOrFind(RecordsApi.updateRecord, form, findStored), request);
    }
    this.leaveWith('RECORDS.recordSaved');
  }

  private async remove(confirmationPassword: string | null): Promise<void> {
    const id = this.parameters.getRequiredString('id');
    await this.write(RecordsApi.deleteRecord, { id, confirmationPassword });
    // This follows the awaited request, so a rejected one leaves the remembered record alone and
    // the user on the page.
    forgetSingleRecord(id);
    this.leaveWith('RECORDS.recordRemoved');
  }

  private leaveWith(notice: 'RECORDS.recordSaved' | 'RECORDS.recordRemoved'): void {
    this.backWithInfo(message(notice, this.type.name ?? ''));
  }
}
