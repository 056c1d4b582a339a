/*
 * Lets the user choose a phone, has it verified with a code if necessary, and then enables text
 * messages for it. The selected phone decides what is visible: when the selection changes,
 * `showWhatIsNeeded` shows or hides the code field and the button that sends a code. On
 * confirmation, an unverified phone goes through `verify` first, and enabling is requested only if
 * that succeeds. Phones verified here are kept in a set, so that another attempt after a failed
 * enabling skips the code.
 */
import { Icon } from '@/client/model/Icon';
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { Page } from '@/client/ui/Page';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { PlainTextField } from '@/client/widgets/fields/text/PlainTextField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { PhonesApi } from '@/rest/api/users/PhonesApi';
import { CodeVerificationStatusEnum as Status } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { ListedPhone } from '@/rest/model/users/Phone';
import { isBlank } from '@/utils/MobileUtils';
import { phonesToEnable } from './phonesForSms';

/** The texts for refused codes. For any other refusal there is no valid code, and the user needs a new one. */
const REFUSALS = new Map<Status | null, PlainKey>([
  [Status.FAILED, 'PHONES.verify.error.invalidCode'],
  [Status.MAX_ATTEMPTS_REACHED, 'PHONES.verify.error.maxAttemptsReached'],
]);

/** Enables text messages for a mobile phone. A phone that isn't verified yet is first verified with a code. */
export class EnablePhoneForSmsPage extends Page {
  protected override readonly title = 'PHONES.enablePhoneForSmsHeading';
  protected override readonly floatsNotices = true;
  private readonly hint = new HintField();
  /**
   * Number and name are joined by a dash. A missing part is dropped along with the dash, so a
   * phone without a name shows just its number.
   */
  private readonly selection = new SingleSelectionField<ListedPhone>({
    resolver: optionResolver(({ number, name }) => [number, name].filter(Boolean).join(' - ')),
    comparator: EntityHelper.areEquals,
  });
  /**
   * The name 'code' is also the one that `refuseCode` uses to mark this field, so the two must
   * stay the same.
   */
  private readonly code = this.inputs.registerField(
    new PlainTextField(message('PHONES.verificationCode')),
    'code',
    true,
  );
  private readonly sendButton = new ActionButton({
    icon: Icon.SMS,
    key: 'PHONES.sendVerificationCode',
    isSecondary: true,
    onTap: () => this.sendCode(),
  });
  /**
   * The phones that were already verified on this page. They aren't verified again, because the server accepts a code
   * only once.
   */
  private readonly verifiedHere = new Set<ListedPhone>();

  protected override async createWidget(): Promise<Content> {
    const phones = await this.getPhones();
    if (phones.length === 0) throw new PageNotAvailableException('There is no phone to enable');
    this.code.setAutoComplete('one-time-code');
    this.selection.setLabel(message(phones.length === 1 ? 'PHONES.phone' : 'PHONES.phones'));
    this.selection.setOptions(phones);
    // The first phone is preselected, so `phone` has a real value before the user touches the
    // selection.
    this.selection.setValue(phones[0] ?? null);
    // The handler covers later changes, and the direct call below sets up the page for the
    // preselected phone.
    this.selection.addChangeHandler(() => this.showWhatIsNeeded());
    this.showWhatIsNeeded();
    return column(
      new FormPanel(this.hint),
      new FormPanel(this.selection, this.code, this.sendButton).addFormStyle('mediumSpace'),
      new ActionPanel(
        { key: 'PHONES.confirm', onTap: () => this.confirm() },
        createCancelButton('PHONES.cancel'),
      ),
    );
  }

  /**
   * With the parameter "id", that phone is loaded and is the only option. Without it, or if it's
   * empty, the list must have been put into `phonesToEnable` before.
   */
  private async getPhones(): Promise<readonly ListedPhone[]> {
    const idOrNumber = this.parameters.getText('id');
    return idOrNumber ? [await this.load(PhonesApi.viewPhone, { idOrNumber })] : phonesToEnable.require(this);
  }

  /**
   * Without a selection this is an empty object, so that callers can read properties without a
   * null check.
   */
  private get phone(): ListedPhone {
    return this.selection.getValue() ?? {};
  }

  /**
   * The listed phone keeps its old `verified` value after a verification on this page, so the set
   * has to be asked as well. The set compares by identity, not by id.
   */
  private isVerified(): boolean {
    return this.phone.verified === true || this.verifiedHere.has(this.phone);
  }

  private showWhatIsNeeded(): void {
    const isVerified = this.isVerified();
    this.hint.setText(message(isVerified ? 'PHONES.verifiedHint' : 'PHONES.verifyHint'));
    this.code.setVisible(!isVerified);
    this.sendButton.setVisible(!isVerified);
    ScriptBridge.refreshScroll(false);
  }

  private async sendCode(): Promise<void> {
    await this.write(PhonesApi.sendPhoneVerificationCode, { idOrNumber: this.phone.id ?? '' });
    this.notificationHandler.showInfo(message('PHONES.verifyCodeSent'));
  }

  private async confirm(): Promise<void> {
    const { id = '', number } = this.phone;
    // This has to be read before `verify` adds the phone to the set. Afterwards `isVerified` would
    // be true in both cases, and the notice couldn't say whether the phone was verified just now.
    const wasVerified = this.isVerified();
    if (!wasVerified && !(await this.verify(this.phone))) return;
    await this.write(PhonesApi.enablePhoneForSms, { idOrNumber: id });
    const key = wasVerified ? 'PHONES.infoEnabledForSMS' : 'PHONES.infoVerifiedAndEnabledForSMS';
    // The notice is deferred to the next page because this one is left right after it.
    this.notificationHandler.deferToNextPage().showInfo(message(key, number));
    this.navigation.backOrOpen('USER_CONFIGURATION');
  }

  /**
   * The phone is a parameter, so that the one added to the set is the one whose code was checked,
   * even if the selection changes during the request.
   */
  private async verify(phone: ListedPhone): Promise<boolean> {
    const code = this.code.getText();
    this.notificationHandler.hideNotice();
    // A blank code is refused without a request to the server.
    if (isBlank(code))
      return this.refuseCode(message('GENERAL.error.required', message('PHONES.verificationCode')));
    const status = await this.write(PhonesApi.verifyPhone, { idOrNumber: phone.id ?? '', code });
    // SUCCESS passes at once. FAILED and MAX_ATTEMPTS_REACHED are refused without another request.
    // Any other status, or none, leads to a look at the stored phone, which may be verified
    // already.
    if (status !== Status.SUCCESS && !(await this.isVerifiedMeanwhile(phone, status))) {
      return this.refuseCode(message(REFUSALS.get(status) ?? 'PHONES.verify.error.expiredCode'));
    }
    this.verifiedHere.add(phone);
    this.showWhatIsNeeded();
    return true;
  }

  /** The server forgets a code that it has accepted: the response to an earlier request may have been lost. */
  private async isVerifiedMeanwhile({ id = '' }: ListedPhone, status: Status | null): Promise<boolean> {
    if (REFUSALS.has(status)) return false;
    return (await this.load(PhonesApi.viewPhone, { idOrNumber: id })).verified === true;
  }

  /**
   * Returns the literal false, so that `verify` can mark the field and end in one statement.
   */
  private refuseCode(reason: string): false {
    this.inputs.refuseField('code', reason);
    return false;
  }
}
