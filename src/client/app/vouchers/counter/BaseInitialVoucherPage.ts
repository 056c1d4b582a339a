/*
 * Gets a voucher code from the user and passes it to the subclass. Once loadData has delivered the
 * mask, buildForm creates two panels, the choice of ways and the form for typing, and switchFields
 * shows one of them at a time. A scanned and a typed code take separate paths, but both end in
 * proceed, and neither passes on a blank code.
 */
import { Icon } from '@/client/model/Icon';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { Page } from '@/client/ui/Page';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { MaskedField } from '@/client/widgets/fields/text/MaskedField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { MenuList } from '@/client/widgets/lists/MenuList';
import type { InitialVoucherData } from '@/rest/model/vouchers/voucherData';
import { isBlank } from '@/utils/MobileUtils';

/** The first page for redeeming or topping up a voucher: the user scans or types the voucher's code. */
export abstract class BaseInitialVoucherPage extends Page {
  protected override readonly floatsNotices = true;
  private readonly choice = column();
  private readonly codeForm = column();
  /**
   * Only a stand-by until buildForm puts the registered field in its place, so that the member is
   * never null.
   */
  private codeField = new TextField();

  protected abstract loadData(): Promise<InitialVoucherData>;

  /**
   * Called with a code that is not blank, but otherwise unchecked.
   */
  protected abstract proceed(token: string): void;

  protected override async createWidget(): Promise<Content> {
    return this.buildForm(await this.loadData());
  }

  private buildForm({ mask }: InitialVoucherData): Content {
    const ways = new MenuList([
      describedEntry(Icon.SCAN_QR, 'VOUCHERS.scanQr', () =>
        DeviceHelper.scanQrCode((text) => this.useScannedToken(text)),
      ),
      describedEntry(Icon.HASH, 'VOUCHERS.enterToken', () => this.switchFields()),
    ]);
    this.choice.replaceChildren(pageHint(message('UI.pleaseSelectOption')), ways.element);

    this.codeField = this.createCodeField(mask);
    const next = new ActionPanel({ key: 'GENERAL.next', onTap: () => this.submitToken() });
    this.codeForm.replaceChildren(column(new FormPanel(this.codeField), next));
    // The page starts with the choice. switchFields reads its state from this flag, so the two
    // panels must always have opposite values.
    this.codeForm.hidden = true;
    this.choice.hidden = false;
    return column(this.choice, this.codeForm);
  }

  /**
   * A missing or blank mask gives a plain text field, which accepts a code of any form.
   */
  private createCodeField(mask = ''): TextField {
    const label = message('VOUCHERS.token');
    const field = isBlank(mask) ? new TextField(label) : new MaskedField(mask, label);
    field.setPlaceholder(message('VOUCHERS.enterToken'));
    field.disableAutoCorrection();
    field.addEnterHandler(() => {
      ScriptBridge.hideKeyboard();
      this.submitToken();
    });
    return this.inputs.registerField(field, 'token', true);
  }

  /**
   * Toggles between the two panels. The text, the marks and the notice are cleared in both
   * directions, so nothing from an earlier attempt remains.
   */
  private switchFields(): void {
    const opens = this.codeForm.hidden;
    this.codeField.setText('');
    this.inputs.clearValidationMarks();
    this.notificationHandler.hideNotice();
    this.choice.hidden = Boolean(opens);
    this.codeForm.hidden = !opens;
    // While the form is open, going back returns to the choice and does not leave the page.
    // Closing the form removes this action again.
    this.navigation.setBackAction(opens ? () => this.switchFields() : null);
    // Comes last, because a field cannot take the focus while its panel is hidden.
    if (opens) this.codeField.focus();
  }

  private useScannedToken(text: string): void {
    this.notificationHandler.hideNotice();
    // A scan without a result is ignored silently, whereas an empty field is refused with a
    // message in submitToken.
    if (!isBlank(text)) this.proceed(text);
  }

  /**
   * Shared by the button and the Enter key. Old marks and notices go first, so that a corrected
   * code is not shown with the previous error.
   */
  private submitToken(): void {
    this.inputs.clearValidationMarks();
    this.notificationHandler.hideNotice();
    const token = this.codeField.getText();
    if (isBlank(token)) {
      this.inputs.refuseField('token', message('VOUCHERS.error.tokenRequired'));
    } else {
      this.proceed(token);
    }
  }
}
