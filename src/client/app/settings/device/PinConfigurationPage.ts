/*
 * Leads the user through entering a PIN twice and, where needed, proving who they are, and then
 * creates, changes or removes the PIN on the server. All steps are built into one widget: the step
 * field says which is current, and goTo switches their visibility. A token from the login can
 * stand in for the credential until the server refuses it. The stored PIN is read when the page is
 * created and decides between setting and changing. As a wizard, the page leads on to trusting the
 * phone or to HOME, otherwise back.
 */
import { FingerprintType } from '@/client/model/access/FingerprintType';
import { Session } from '@/client/model/Session';
import { tellKept } from '@/client/ui/notices/tellKept';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { getPasswordInputMethod } from '@/client/utils/compatibility/passwords';
import { isLogout, isStatus, nullIfNotFound } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { PinPadField } from '@/client/widgets/confirmation/inputs/PinPadField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { type CreateDevicePin, DevicePinsApi } from '@/rest/api/access/DevicePinsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { PinResult } from '@/rest/model/access/DevicePin';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { PasswordInputMethodEnum } from '@/rest/model/enums';
import { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { getLoginPasswordInput } from '../../login/loginData';
import { PinCredentialStep } from './PinCredentialStep';
import { PinEntryStep } from './PinEntryStep';
import { getDeviceName, getTrustedDeviceId } from './thisDevice';
import { unlessGone } from './unlessGone';

/**
 * The usual way is newPin, confirmation and, if a credential is asked for, credential. The removal
 * step branches off from newPin and shows the same credential widget.
 */
type Step = 'newPin' | 'confirmation' | 'credential' | 'removal';

/**
 * The length of a PIN if the server sends none, because it no longer offers PINs. Even then the user needs this page,
 * to remove the PIN of this phone.
 */
const USUAL_DIGITS = 4;

/**
 * Both tables are keyed by the step, so isComplete can look up the text with its own argument.
 */
const EMPTY_ERRORS = {
  newPin: 'PIN.error.newPinEmpty',
  confirmation: 'PIN.error.newPinConfirmEmpty',
} as const;
const LENGTH_ERRORS = {
  newPin: 'PIN.error.newPinLength',
  confirmation: 'PIN.error.newPinConfirmLength',
} as const;

/** Sets, changes or removes the PIN of this phone. As a wizard, the page is shown after the login. */
export class PinConfigurationPage extends Page {
  protected override readonly floatsNotices = true;
  private readonly isWizard = this.parameters.getBoolean('wizard');
  /**
   * Keeps the PIN that existed on arrival. After saving, the settings may hold the new one, but
   * save still has to know whether there was one before.
   */
  private readonly formerPin = Configuration.getSettings().pinResult;
  /**
   * Replaces the password right after the login, and for members who have none: they log in only through an identity
   * provider, so the phone knows no login name of theirs.
   */
  private token =
    this.isWizard || (!this.formerPin && Configuration.getSettings().principal === null)
      ? Session.pinCreationToken
      : null;
  private readonly leadsToTrust = this.isWizard && Configuration.shouldOfferTrustedDeviceActivation();
  private readonly digits = Configuration.getAuth()?.pinInput?.maxLength ?? USUAL_DIGITS;
  private readonly hint = pageHint();
  /**
   * The two steps are built from the fields above, among them the token, the former PIN and the
   * number of digits. Field initializers run in order, so these must stay below them.
   */
  private readonly newPin = this.createNewPinStep();
  private readonly confirmation = this.createConfirmationStep();
  private credential: PinCredentialStep | null = null;
  private step: Step = 'newPin';

  protected override readonly title = () => {
    if (this.step === 'removal') return message('CONFIGURATION.removePIN');
    if (this.step === 'confirmation') return message('CONFIGURATION.confirmPin');
    return message(this.formerPin ? 'CONFIGURATION.changePinHeading' : 'CONFIGURATION.setPinHeading');
  };

  protected override readonly onBack = () => {
    // From credential the way back leads to confirmation, and from confirmation or removal to
    // newPin. Only from newPin does it leave the page.
    if (this.step !== 'newPin') this.goTo(this.step === 'credential' ? 'confirmation' : 'newPin');
    else if (this.isWizard) this.navigation.open('HOME');
    else this.navigation.back();
  };

  override onShown(): void {
    // Users who log in with biometrics aren't offered a PIN again, because they already have a quick login.
    if (this.isWizard && FingerprintHelper.isPasswordStored(FingerprintType.LOGIN))
      Configuration.disablePinPrompt();
  }

  protected override onLeave(next: Page): void {
    // The prompt counter and the notices below concern a member, so leaving the page as another
    // kind of actor skips them all.
    if (Actor.current.kind !== 'member') return;
    if (Configuration.getPinPrompt() !== 0) Configuration.decrementPinPrompt();
    // The outcome is told only when the wizard ends at HOME. If it goes on to the activation of
    // the trusted device, no notice is given here.
    if (!this.isWizard || next.anchor !== 'HOME') return;
    // Reads the settings again instead of using formerPin, because the PIN may have been saved on
    // this very page.
    if (Configuration.getSettings().pinResult) tellKept('PIN.pinActivated');
    else this.tellOnNextPage('PIN.pinCanceled');
  }

  protected override async createWidget(): Promise<PageContent> {
    if (await this.isPinGone()) {
      // Has to happen before the page opens again. The new page then finds no former PIN, so
      // isPinGone answers false at once and the page doesn't reopen itself forever.
      Configuration.setPinResult(null);
      this.notificationHandler.deferToNextPage().showWarning(message('PIN.warningPinNotActive'));
      return { leadOn: () => this.navigation.open(this.anchor, this.parameters) };
    }
    if (this.asksCredential) {
      this.credential = await this.loadCredentialStep().catch((error: unknown) => {
        // In the wizard, a credential step that can't be loaded isn't fatal: null makes the page
        // skip itself below. A logout is still passed on, as are all failures outside the wizard.
        if (!this.isWizard || isLogout(error)) throw error;
        return null;
      });
    }
    this.showStep();
    const widget = column(this.hint, this.newPin, this.confirmation, this.credential);
    // From here on the credential is needed but couldn't be loaded, which happens only in the
    // wizard. The page then moves on by itself, and the direct call of onShown still does the
    // check for biometrics.
    if (!this.asksCredential || this.credential) return widget;
    const leadOn = () => {
      this.goOn();
      this.onShown();
    };
    return { becomesCurrent: true, leadOn, widget };
  }

  /** Whether the PIN of this phone was removed elsewhere: then there is none to change. */
  private async isPinGone(): Promise<boolean> {
    // Without a PIN there is nothing to check, and servers older than 13.0 aren't asked.
    if (!this.formerPin || isOlderThan(13, 0)) return false;
    const key = this.formerPin.pin?.id ?? '';
    return (await this.load(DevicePinsApi.viewDevicePin, { key }).catch(nullIfNotFound)) === null;
  }

  /** Old servers never ask for the password. */
  private get asksCredential(): boolean {
    // Worked out at each use, so the answer can change from false to true when replaceToken drops
    // the token.
    return !this.token && !isOlderThan(13, 0);
  }

  private async loadCredentialStep(): Promise<PinCredentialStep> {
    return new PinCredentialStep({
      passwordInput: await this.loadPasswordInput(),
      pinInput: this.formerPin && PinPadField.createPinInput(this.digits),
      // The step is read at the time of submitting, since one credential widget serves both saving
      // and removing.
      onSubmit: () => (this.step === 'removal' ? this.remove() : this.save()),
    });
  }

  /** Loaded again for each use of a virtual keyboard, because the server changes the order of its keys. */
  private async loadPasswordInput(): Promise<PasswordInput | null> {
    const input = getLoginPasswordInput();
    if (getPasswordInputMethod(input) !== PasswordInputMethodEnum.VIRTUAL_KEYBOARD) return input;
    // For a first PIN the keyboard comes from the request for creating one, and for a change from
    // the data of the existing PIN.
    if (!this.formerPin) return this.load(DevicePinsApi.getPasswordInputForCreateDevicePin, {});
    const pin = await this.load(DevicePinsApi.viewDevicePin, { key: this.formerPin.pin?.id ?? '' });
    return pin.passwordInput ?? null;
  }

  private createNewPinStep(): PinEntryStep {
    const next = () => this.isComplete('newPin') && this.goTo('confirmation');
    // If no credential is asked for, the PIN is removed at once without a further step.
    const remove = () => (this.asksCredential ? this.goTo('removal') : this.remove());
    return new PinEntryStep(
      this.formerPin ? 'CONFIGURATION.enterDevicePinNew' : 'CONFIGURATION.enterDevicePin',
      this.digits,
      { key: 'CONFIGURATION.next', onTap: next },
      this.isWizard && { key: 'CONFIGURATION.notNow', isSecondary: true, onTap: () => this.goOn() },
      this.formerPin && { key: 'CONFIGURATION.remove', isSecondary: true, onTap: remove },
    );
  }

  private createConfirmationStep(): PinEntryStep {
    // The label is submit only if this tap finishes everything. If a credential or the offer to
    // trust the phone follows, it is next.
    const key = this.asksCredential || this.leadsToTrust ? 'CONFIGURATION.next' : 'CONFIGURATION.submit';
    return new PinEntryStep(
      this.formerPin
        ? 'CONFIGURATION.enterDevicePinConfirmationNew'
        : 'CONFIGURATION.enterDevicePinConfirmation',
      this.digits,
      { key, onTap: () => this.confirm() },
    );
  }

  private isComplete(step: 'newPin' | 'confirmation'): boolean {
    const { length } = this[step].getPin();
    // The number of digits acts as a minimum here. With 4 digits, an empty entry gets the error
    // for empty, three digits get the one for the length, and four pass.
    if (length >= this.digits) return true;
    const error = length === 0 ? message(EMPTY_ERRORS[step]) : message(LENGTH_ERRORS[step], this.digits);
    this.notificationHandler.showError(error);
    return false;
  }

  private async confirm(): Promise<void> {
    if (!this.isComplete('confirmation')) return;
    if (this.confirmation.getPin() !== this.newPin.getPin()) {
      // Must come before the error is shown, because restart ends in goTo, which hides the notice.
      this.restart();
      this.notificationHandler.showError(message('PIN.error.pinDoNotMatch'));
      return;
    }
    try {
      // With a credential to ask for, the PIN is only checked at this point, and saving waits for
      // the next step. Otherwise it is saved right away.
      await (this.asksCredential ? this.validate() : this.save());
    } catch (error) {
      // A refused token doesn't discard the PIN already typed: the user just has to add the
      // password. After any other error all entries are cleared and the error is passed on.
      if (this.token && isStatus(error, ResponseHttpStatus.FORBIDDEN)) return this.replaceToken();
      this.restart();
      throw error;
    }
  }

  /** The login is too long ago, so the server wants the password after all. */
  private async replaceToken(): Promise<void> {
    this.token = null;
    // Cleared in the session as well, so that a page opened later doesn't pick up the refused
    // token.
    Session.pinCreationToken = null;
    this.credential = await this.loadCredentialStep();
    // The widget was built without a credential step, because the token made it unnecessary, so
    // the step is added now. It has to exist before goTo can show it.
    this.widget?.append(this.credential.element);
    this.goTo('credential');
  }

  private async validate(): Promise<void> {
    // An empty answer means that the server accepts the value. A fault is thrown, so that confirm
    // handles it like a failed request and starts over.
    const fault = await this.load(DevicePinsApi.validateDevicePinValue, { value: this.newPin.getPin() });
    if (fault) throw new ServerMobileRestException(ResponseHttpStatus.UNPROCESSABLE_ENTITY, { ...fault });
    // The user may have gone back while the PIN was being validated.
    if (this.step === 'confirmation') this.goTo('credential');
  }

  private async save(): Promise<void> {
    const createDevicePin = this.describePin();
    // The created PIN is stored by keepPin, which is handed to the request, and not by the lines
    // that follow.
    await this.write(DevicePinsApi.setDevicePin, { createDevicePin }, { keepSecret: keepPin });
    if (this.formerPin) {
      tellKept('PIN.pinChanged');
      this.navigation.back();
      return;
    }
    // In the wizard this notice is left to onLeave, which gives it on the way to HOME. Giving it
    // here too would announce the same thing twice.
    if (!this.isWizard) tellKept('PIN.pinActivated');
    this.goOn();
  }

  private describePin(): CreateDevicePin {
    // A token or credential that is null adds no properties when spread. The locator of the former
    // PIN goes along only with a credential and is undefined for a first PIN.
    return {
      deviceId: getTrustedDeviceId() ?? undefined,
      name: getDeviceName(),
      pin: this.newPin.getPin(),
      ...(this.token && { pinCreationToken: this.token }),
      ...(this.credential && { ...this.credential.getCredential(), pinLocator: this.formerPin?.principal }),
    };
  }

  private async remove(): Promise<void> {
    const key = this.formerPin?.principal ?? '';
    const devicePinRemoveParams = this.credential?.getCredential() ?? {};
    // The phone forgets its PIN only after this call has succeeded. If no credential was asked
    // for, the parameters are an empty object.
    await this.write(unlessGone(DevicePinsApi.deleteDevicePin), { key, devicePinRemoveParams });
    Configuration.setPinResult(null);
    this.tellOnNextPage('PIN.pinRemoved');
    // The PIN entry can stand in either of these menus, depending on how many security entries
    // there are, so both are named as targets.
    this.navigation.back({ anchors: ['SECURITY_SETTINGS', 'USER_CONFIGURATION'] });
  }

  private goOn(): void {
    if (this.leadsToTrust) {
      // The copy keeps the added parameter out of this page's own parameters.
      const parameters = this.parameters.copy();
      parameters.set('canActivatePin', 'true');
      this.navigation.open('TRUSTED_DEVICE_ACTIVATION', parameters);
    } else if (this.isWizard) {
      this.navigation.open('HOME');
    } else {
      this.navigation.back();
    }
  }

  private restart(): void {
    // The credential may not exist yet, for example while a token replaces it.
    for (const part of [this.newPin, this.confirmation, this.credential]) part?.clear();
    this.goTo('newPin');
  }

  private goTo(step: Step): void {
    // The step has to be set first, because both showStep and the title read it. The notice is
    // hidden here as well, so a caller that wants to show an error must do so after this call.
    this.step = step;
    this.showStep();
    this.notificationHandler.hideNotice();
    this.setTopBarTitle(this.getTitle());
    ScriptBridge.refreshScroll(true);
    // Comes last, because the credential is visible only once showStep has run for its step.
    if (this.credential?.isVisible()) this.credential.focus();
  }

  private showStep(): void {
    const { step } = this;
    this.hint.textContent =
      step === 'removal'
        ? message('CONFIGURATION.removePINHint')
        : message('CONFIGURATION.setPinHint', this.digits);
    this.newPin.setVisible(step === 'newPin');
    this.confirmation.setVisible(step === 'confirmation');
    // Visible in two steps, where it confirms either the new PIN or the removal.
    this.credential?.setVisible(step === 'credential' || step === 'removal');
  }

  private tellOnNextPage(key: PlainKey): void {
    this.notificationHandler.deferToNextPage().showInfo(message(key));
  }
}

function keepPin(pin: PinResult): Promise<boolean> {
  // A phone that has just received a PIN needn't be asked to set one, so the prompt is switched
  // off together with storing it.
  Configuration.disablePinPrompt();
  return Configuration.setPinResult(pin);
}
