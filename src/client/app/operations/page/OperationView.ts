/*
 * Shows one operation in a single column of widgets and switches between three states by
 * visibility: the form, a text result, or rows. `showTextResult` and `showRows` hide the form and
 * refill the information and the action buttons from the result, while `showForm` brings back
 * those of the operation. The states share one close timer, which returns a text result to the
 * form after a configured time. The class sends no requests itself: loading more rows and
 * exporting go out through the callbacks in the options.
 */
import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { Icon } from '@/client/model/Icon';
import { printPdf } from '@/client/utils/device/printPdf';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import type { Optional } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { createSheet } from '@/client/widgets/display/createSheet';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { PrintHelper, type ReceiptSupplier } from '@/client/widgets/print/PrintHelper';
import { OperationResultTypeEnum } from '@/rest/model/enums';
import type { CustomOperation, OperationAction } from '@/rest/model/operations/CustomOperation';
import type { Receipt } from '@/rest/model/operations/Receipt';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import { Html } from '@/utils/Html';
import { isBlank, isTrue } from '@/utils/MobileUtils';
import type { RunResult } from '../operationRequests';
import { createActionButton, dress, runRowAction } from './actions';
import { CustomOperationDataList } from './CustomOperationDataList';
import type { OperationForm } from './OperationForm';

/** How long the result is shown before the printer's popup covers it, in ms. */
const AUTO_PRINT_DELAY = 1000;

export interface OperationViewOptions {
  readonly operation: CustomOperation;
  /** On what the operation runs. Those to which it leads run on the same. */
  readonly ownerId: string;
  /**
   * Created by the caller, which also reads the input from it; the view places its panel and
   * confirmation, and shows, hides and resets it.
   */
  readonly form: OperationForm;
  readonly onNextPage: () => void;
  readonly onExport: () => void;
}

/** What an operation's page shows: the form, then the result as a text or as rows. Each has its own action buttons. */
export class OperationView extends AbstractWidget {
  readonly form: OperationForm;
  readonly list: CustomOperationDataList;
  readonly information: FormPanel;
  private readonly operation: CustomOperation;
  private readonly hint = new HintField('');
  private readonly text = new FormPanel();
  /**
   * Not readonly, because `showActions` puts a new menu in its place each time.
   */
  private actions = new MenuList([]);
  /**
   * Id of the last timer started. The initial 0 belongs to no timer, so clearing it does nothing.
   */
  private closeTimer = 0;

  constructor(private readonly options: OperationViewOptions) {
    super();
    const { operation, ownerId, form, onNextPage } = options;
    this.operation = operation;
    this.form = form;
    this.information = new FormPanel(this.hint);
    this.list = new CustomOperationDataList(onNextPage);
    if (operation.rowAction) this.list.setRowClickHandler((row) => runRowAction(operation, row, ownerId));
    this.text.setVisible(false);
    // The empty menu holds the place of the buttons. This must come before `showActions`, which
    // swaps the menu's element and needs it to have a parent by then.
    this.initWidget(
      column(this.information, form.panel, form.confirmation, this.text, this.actions, this.list),
    );
    this.addStyleName(
      CssClassPrefix.getCssClass(CssClassPrefix.OPERATION, operation.internalName, operation.id),
    );
    this.showInformation(operation.informationText);
    this.showActions(operation.actions);
  }

  showsResult(): boolean {
    return this.text.isVisible() || this.list.isVisible();
  }

  /**
   * Also runs when the close timer fires. If the user comes here earlier, stopping the timer keeps
   * it from resetting the scroll position and the buttons later on.
   */
  showForm(): void {
    this.stopCloseTimer();
    this.text.setVisible(false);
    this.list.setVisible(false);
    this.showInformation(this.operation.informationText);
    this.form.setVisible(true);
    this.showActions(this.operation.actions);
    ScriptBridge.refreshScroll(true);
  }

  /**
   * Prepares the form for another run, after a result that is only a notice. Does nothing while a list of results is
   * shown.
   */
  resetForm(): void {
    if (this.list.isVisible()) return;
    // Resetting the form doesn't make it visible. After a text result `showForm` does that;
    // otherwise the form is still on screen and only its confirmation has to come back.
    this.form.reset();
    if (this.text.isVisible()) this.showForm();
    else this.form.setConfirmationVisible(true);
  }

  showTextResult({ resultType, content = '', actions, receipt }: RunOperationResult): void {
    const { allowPrint } = this.operation;
    const isPlain = resultType === OperationResultTypeEnum.PLAIN_TEXT;
    // HTML collapses line breaks, so the printed copy of a plain text gets a wrapper that keeps
    // them. A blank text goes without one, and a rich text is used as markup both on screen and in
    // print.
    const keepsLines = isPlain && !isBlank(content);
    const printed = keepsLines
      ? Html.format`<div style="white-space: pre-wrap">${content}</div>`
      : Html.trust(content);
    // This also stops a running close timer, so the one started at the end is the only one.
    this.hideForm();
    this.list.setVisible(false);
    this.text.clear();
    this.text.add(
      createSheet(isPlain ? element('div', 'operationPlainText', content) : new ContentHTML(printed)),
    );
    this.text.setVisible(true);
    // Without an argument the information is emptied and hidden, so the form's text doesn't stand
    // above the result.
    this.showInformation();
    const onTap = () => printPdf(printed, this.operation);
    this.showActions(
      actions,
      offerReceipt(receipt),
      allowPrint && dress(new ActionButton({ icon: Icon.PRINT_PDF, key: 'UI.printPdf', onTap }), 'printPdf'),
    );
    ScriptBridge.refreshScroll(true);
    this.startCloseTimer();
  }

  showRows(result: RunResult): void {
    const { list, operation } = this;
    // Pages count from 0, so 0 means that no rows of this run have been taken in yet. Ask before
    // `receiveResult`, while the answer still concerns the page that just arrived. Later pages
    // leave the form alone and pass false to `refreshScroll`.
    const isFirst = list.getNextPage().page === 0;
    if (isFirst) this.hideForm();
    this.text.setVisible(false);
    this.showInformation(operation.resultInformationText);
    list.setVisible(true);
    list.receiveResult(result);
    const onTap = this.options.onExport;
    // Built after `receiveResult`, so `items` includes the new rows. A result without rows gets no
    // export button.
    this.showActions(
      result.actions,
      offerReceipt(result.receipt),
      operation.allowExport &&
        list.items.length > 0 &&
        dress(new ActionButton({ icon: Icon.DOWNLOAD, key: 'UI.downloadCsv', onTap }), 'downloadCsv'),
    );
    ScriptBridge.refreshScroll(isFirst);
  }

  /** Call it when the user comes back to the page. */
  resume(): void {
    // The full delay starts anew, since the page stops the timer when the user leaves. Rows never
    // close by themselves.
    if (this.text.isVisible()) this.startCloseTimer();
  }

  private startCloseTimer(): void {
    const { closeAfterSeconds } = this.operation;
    // Both null and undefined mean that the result stays open. A value of 5 closes it after 5000
    // ms, and 0 closes it almost at once. Starting overwrites the stored id, so an earlier timer
    // must have been stopped before.
    if (closeAfterSeconds == null) return;
    this.closeTimer = window.setTimeout(() => this.showForm(), closeAfterSeconds * 1000);
  }

  stopCloseTimer(): void {
    clearTimeout(this.closeTimer);
  }

  private hideForm(): void {
    this.stopCloseTimer();
    this.form.reset();
    this.form.setVisible(false);
  }

  private showInformation(markup = ''): void {
    this.hint.setText(Html.trust(markup));
    const isShown = !isBlank(markup);
    // A blank markup hides the panel, and the spacing follows: the form gets its small space only
    // below a visible information, the list only without one.
    this.information.setVisible(isShown);
    this.form.panel.setDependentStyle('smallSpace', isShown);
    this.list.setDependentStyle('noSpace', isShown).setDependentStyle('smallSpace', !isShown);
  }

  private showActions(entries: readonly OperationAction[] = [], ...more: Optional<ActionButton>[]): void {
    const former = this.actions;
    this.actions = new MenuList([
      ...entries.map((entry) => createActionButton(entry, this.options.ownerId)),
      ...more,
    ]);
    // Swapping the element in place keeps the buttons between the text and the list. The old menu
    // is dropped whole, so callers pass every button they want to see.
    former.element.replaceWith(this.actions.element);
  }
}

/** The button that prints the receipt, if there is a printer. With `autoPrint`, it's also printed without a tap. */
function offerReceipt(receipt: Receipt | undefined): ActionButton | null {
  if (!receipt) return null;
  const write: ReceiptSupplier = (builder) => builder.addReceipt(receipt);
  const button = PrintHelper.createPrintButton(write);
  // Without a button nothing prints by itself either. The button and the automatic print share
  // `write`, so both produce the same receipt.
  if (button && isTrue(receipt.autoPrint)) setTimeout(() => PrintHelper.print(write), AUTO_PRINT_DELAY);
  return button;
}
