import { getLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import type { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import type { TransferType } from '@/rest/model/banking/Transaction';
import type { PaymentTypeFields } from './PaymentTypeFields';

interface TypeChoiceOptions {
  /** Loads the data of a type. The turn drops the response if the user has chosen another type meanwhile. */
  readonly loadType: (turn: Turn, type: string | null) => Promise<PaymentData>;
  /** Puts the fields of a type on the page. */
  readonly showFields: (type: TransferType, typeData: PaymentTypeData) => PaymentTypeFields;
}

/** Lets the user choose the type of a payment, and shows the fields of the chosen type. */
export class TypeChoice {
  private readonly choice = new RadioButtonGroupField<TransferType>(
    'paymentTypes',
    entityChoice(message('PAYMENTS.selectTransferType')),
  );
  readonly panel = new FormPanel(this.choice);
  fields: PaymentTypeFields | null = null;
  private readonly turn: Turn;

  constructor(
    private readonly page: Page,
    private readonly options: TypeChoiceOptions,
  ) {
    this.turn = page.createTurn();
    this.panel.addStyleName('noBottomSpace');
    this.choice.addChangeHandler(() => this.changeType());
  }

  /** Shows the types and selects the first one. Its data are loaded unless they're given. */
  async offer(types: readonly TransferType[], firstData?: PaymentTypeData): Promise<void> {
    this.choice.setOptions(types);
    this.choice.selectFirst(false);
    this.panel.setVisible(types.length > 1);
    if (types[0]) await this.show(types[0], firstData);
  }

  tellMaturityPolicy(): void {
    if (this.fields?.isAllowed() !== false) return;
    shell().notices.showError(message('PAYMENTS.error.maturityPolicy'));
    getLayout().mainPanel.notificationPanel.pageOnly = true;
  }

  /**
   * Calls `send` once pending uploads have ended. Does nothing while a newly chosen type is loading, because the fields
   * are still those of the former type.
   */
  submit(send: (fields: PaymentTypeFields) => unknown): void {
    const { fields } = this;
    if (!fields || this.turn.isRunning) return;
    this.page.inputs.clearValidationMarks();
    UploadHandler.runAfterUploads(() => send(fields), [fields.customFields]);
  }

  private async show(type: TransferType, known?: PaymentTypeData): Promise<void> {
    const { loadType, showFields } = this.options;
    const typeData =
      known ?? (await loadType(this.turn.renew(), EntityHelper.getIdentifier(type))).paymentTypeData;
    this.fields = showFields(type, typeData ?? {});
  }

  private async changeType(): Promise<void> {
    const type = this.choice.getValue();
    // Ignore a second tap on the chosen type: new fields would lose what the user typed.
    if (!type || (type === this.fields?.type && !this.turn.isRunning)) return;
    shell().notices.hideNotice();
    try {
      await this.show(type);
    } catch (error) {
      this.choice.setValue(this.fields?.type ?? null);
      throw error;
    }
    // The installation's script hasn't seen the new fields yet.
    this.page.callPageHandler();
    this.tellMaturityPolicy();
    ScriptBridge.refreshScroll(false);
  }
}
