/*
 * Takes one registration from loading the form data to showing the result. createWidget loads the
 * data for the chosen group, builds the form and, if there are identity providers, hides it behind
 * their buttons. Both register buttons end in register, which submits the form and lets send write
 * the user. A provider's answer arrives through handleUrl and fills the form, logs the new user in
 * or shows an error. These paths share the provider's request id and the visibility of the
 * provider panel.
 */
import { AppCompatibility } from '@/client/model/AppCompatibility';
import type { Parameters } from '@/client/model/Parameters';
import { HomePageAction } from '@/client/ui/HomePageAction';
import { openProvider, takeProviderResult } from '@/client/ui/identityProviders';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Page } from '@/client/ui/Page';
import type { PageConfiguration, PageContent } from '@/client/ui/PageConfiguration';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { checkCompatibility } from '@/client/utils/compatibility/checkCompatibility';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { withCountries } from '@/client/utils/entities/withCountries';
import { isTokenInUse } from '@/client/utils/errorQueries';
import type { Place } from '@/client/utils/failureNotes';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import { createBlock, createPart } from '@/client/widgets/core/parts';
import { ApiClient } from '@/rest/ApiClient';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { IdentityProvidersApi } from '@/rest/api/access/IdentityProvidersApi';
import { type UserNew, UsersApi } from '@/rest/api/users/UsersApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import { IdentityProviderCallbackStatusEnum as Status } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { ProviderRegistrationResult, UserDataForNew } from '@/rest/model/users/UserDataForNew';
import type { UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import { isBlank } from '@/utils/MobileUtils';
import { RegistrationForm } from './form/RegistrationForm';
import { IdentityProviderSelectionForm } from './IdentityProviderSelectionForm';
import { showRegistrationResult } from './showRegistrationResult';

/** A guest registers, or a logged user registers somebody else. */
export class RegistrationPage extends Page {
  protected override readonly floatsNotices = true;
  private readonly group = this.parameters.getString('group') ?? '';
  private readonly asMember = this.parameters.getChoice('asMember');
  /**
   * Shared by all card readings. Each new reading and each submission renews it, so an older wait
   * doesn't go on to submit the form.
   */
  private readonly cardTurn = this.createTurn();
  private cardReader: NfcHelper | null = null;
  private form!: RegistrationForm;
  /**
   * Null if there are no providers. Otherwise its hidden state tells whether the user sees the
   * form or the provider buttons.
   */
  private providerPanel: HTMLElement | null = null;
  /**
   * Guards against a provider's answer that this page didn't ask for.
   */
  private hasAskedProvider = false;
  /**
   * Set when a provider has returned data for the form. It is then sent with the user, so the
   * server can connect the new user with that request.
   */
  private identityProviderRequestId: string | null = null;

  protected override readonly title = () =>
    message(
      Actor.current.kind === 'member' ? 'USERS.userRegistrationHeading' : 'USERS.publicRegistrationHeading',
    );

  /**
   * Goes back one layer at a time: from the captcha to the fields, from the form to the provider
   * buttons, and only then to the page before.
   */
  protected override readonly onBack = () => {
    this.notificationHandler.hideNotice();
    if (this.form.isShowingRecaptcha()) this.form.toggleSubView();
    else if (this.providerPanel?.hidden) this.showForm(false);
    else this.navigation.back();
  };

  override handleUrl(command: string, parameters: Parameters): (() => void) | null {
    return command === 'identityProviderRegister' ? () => this.onProviderAnswer(parameters) : null;
  }

  protected override async createWidget(): Promise<PageContent> {
    const { group, asMember } = this;
    if (isBlank(group)) return this.openWithoutGroup();
    const data = await this.load(withCountries(UsersApi.getUserDataForNew), { group, asMember });
    this.form = new RegistrationForm(this, {
      data,
      user: data.user,
      address: data.addressConfiguration?.address,
      mobilePhone: data.phoneConfiguration?.mobilePhone,
      landLinePhone: data.phoneConfiguration?.landLinePhone,
      instructionText: message('USERS.registrationInstructionText'),
      asMember,
    });
    // The fields have to be built before the buttons are added, because both are appended to the
    // same container in the order of these calls.
    this.form.build();
    this.form.addActions(this.createActions(data));
    this.providerPanel = data.identityProviders?.length
      ? this.createProviderPanel(data.identityProviders)
      : null;
    this.form.setVisible(!this.providerPanel);
    return createBlock('', this.providerPanel, this.form);
  }

  /**
   * Runs when the identity provider sends the user back after the phone has ended the application. The user group that
   * was chosen for the registration is lost by then, so the user continues on the login page.
   */
  private openWithoutGroup(): PageConfiguration {
    const answer = this.parameters.has('result') && takeAnswer(this.parameters);
    if (!answer) throw new PageNotAvailableException('A registration needs its group');
    const isDone = answer.status === Status.REGISTRATION_DONE;
    // Both cases end on the login page, but only a finished registration brings a notice along.
    // For example, a denied request opens the login page without one.
    return { leadOn: () => (isDone ? this.leadToLogin() : this.navigation.open('LOGIN')) };
  }

  private createActions({ nfcTokenTypes = [] }: UserDataForNew): ActionPanel {
    // A card can be personalized only if a logged member registers the user, the server names at
    // least one token type and the device supports NFC. A guest is offered just the plain button.
    const offersCard =
      Actor.current.kind === 'member' && nfcTokenTypes.length > 0 && Configuration.isNfcSupported();
    return new ActionPanel(
      { key: 'USERS.register', onTap: () => this.register() },
      offersCard && {
        key: 'USERS.registerAndPersonalize',
        isSecondary: true,
        onTap: () => this.registerWithCard(),
      },
    ).addFormStyle('smallSpace');
  }

  private createProviderPanel(providers: readonly IdentityProvider[]): HTMLElement {
    const selection = new IdentityProviderSelectionForm(
      providers,
      message('USERS.registerWith'),
      (provider) => this.askProvider(provider),
    );
    // Added after the provider buttons, so filling in the form by hand is the last choice in the
    // panel.
    selection.panel.add(
      new ActionButton({ key: 'USERS.fillInRegistrationForm', onTap: () => this.showForm(true) }),
    );
    return createBlock('', selection, createPart('disclaimer', messageHtml('USERS.registrationDisclaimer')));
  }

  private showForm(isShown: boolean): void {
    this.form.setVisible(isShown);
    // The form and the panel exclude each other. Without providers there is no panel, and the form
    // simply stays visible.
    if (this.providerPanel) this.providerPanel.hidden = isShown;
    ScriptBridge.refreshScroll(true);
  }

  /** Also stops waiting for a card, because the user can tap "Register" while the page waits for one. */
  private register(nfcToken?: UserNew['nfcToken']): void {
    this.cardTurn.renew();
    this.cardReader?.cancel();
    this.notificationHandler.hideNotice();
    // The token is undefined for the plain button. The handler returns the promise of send, so the
    // form can still react if the request fails.
    this.form.submit((user) => this.send({ ...user, nfcToken }));
  }

  private async registerWithCard(): Promise<void> {
    const turn = this.cardTurn.renew();
    // The helper is imported on demand, so its module isn't loaded until a card is wanted. Waiting
    // through the turn also covers the time of this import.
    const { NfcHelper } = await turn.wait(import('@/client/widgets/cards/NfcHelper'));
    this.notificationHandler.showInfo(messageHtml('CONFIGURATION.personalizeHint'));
    this.cardReader = NfcHelper.getInstance();
    const card = await turn.wait(this.cardReader.readForPersonalization(this.group, this.asMember));
    // A cancelled reading or a missing card ends here without a message, and the form stays as the
    // user left it.
    if (NfcHelper.isCancelled() || !card) return;
    this.register({ type: card.tokenTypeId, token: card.tokenValue, tesmarChallenge: card.challenge });
  }

  private async send(user: UserNew): Promise<void> {
    const userNew = {
      ...user,
      identityProviderRequestId: this.identityProviderRequestId,
      userAgentId: isOlderThan(16, 0) ? undefined : DeviceHelper.getDeviceId(),
    };
    try {
      // The place where the user can check whether the registration went through, handed to the
      // write call along with the user.
      const checkAt = this.getPlaceOfUsers();
      this.conclude(await this.write(UsersApi.createUser, { userNew }, { checkAt }));
    } catch (error) {
      // Only a card token that is already in use is handled here. Other errors are thrown on to
      // the form, which may have to show its fields again.
      if (!isTokenInUse(error)) throw error;
      this.notificationHandler.showError(message('USERS.error.tokenAlreadyInUse'));
    }
  }

  private getPlaceOfUsers(): Place | null {
    if (Actor.current.kind !== 'member') return { title: message('LOGIN.login'), anchor: 'LOGIN' };
    // A member without permission to search users has no page to check on, so null is returned.
    const maySearch = MobilePermissions.hasPermission('usersSearch');
    return maySearch ? { title: HomePageAction.getLabel('SEARCH_USERS'), anchor: 'USER_SEARCH' } : null;
  }

  private conclude(result: UserRegistrationResult): void {
    showRegistrationResult(result, (anchor, parameters) => this.navigation.open(anchor, parameters));
  }

  private async askProvider(provider: IdentityProvider): Promise<void> {
    const request = { identityProvider: provider.internalName ?? '', group: this.group };
    const { url } = await this.load(IdentityProvidersApi.prepareIdentityProviderRegistration, request);
    // Set after the request has succeeded and before the provider opens. If the preparation fails,
    // the page keeps ignoring answers.
    this.hasAskedProvider = true;
    openProvider('registration', provider, url);
  }

  private async onProviderAnswer(link: Parameters): Promise<void> {
    const answer = takeAnswer(link);
    // The answer is taken before the check, so it is read even if this page then ignores it.
    if (!answer || !this.hasAskedProvider) return;
    if (answer.status === Status.REGISTRATION_DATA) {
      this.identityProviderRequestId = answer.requestId ?? null;
      this.form.fillFromProvider(answer);
      // The form may still be hidden behind the provider buttons, so it is shown once it has been
      // filled. The user completes and submits it as usual.
      this.showForm(true);
    } else if (answer.status === Status.REGISTRATION_DONE) {
      await this.logIn(answer);
    } else if (
      (answer.status === Status.DENIED || answer.status === Status.ERROR) &&
      !isBlank(answer.errorMessage)
    ) {
      this.notificationHandler.showError(String(answer.errorMessage));
    }
  }

  private async logIn(answer: ProviderRegistrationResult): Promise<void> {
    const token = answer.sessionToken ?? null;
    const level = await this.createTurn().wait(checkCompatibility(), true);
    // Without full compatibility or a session token no login is attempted. The user is registered
    // all the same, so the login page opens with the notice of success.
    if (level !== AppCompatibility.FULL || isBlank(token)) {
      this.leadToLogin();
      return;
    }
    // The token has to be in place before the next request, which loads the login data of the new
    // session.
    ApiClient.setSessionToken(token);
    try {
      LoggedUser.loginAfterRegistration(await this.load(AuthApi.getAuth, {}), token, answer);
    } catch {
      // Removes the token that was set above, so the login page doesn't start with a session that
      // failed.
      LoggedUser.clearSession();
      // The user is registered, even if the new session can't be used.
      this.leadToLogin();
      return;
    }
    this.navigation.open('LOAD_GENERAL_DATA');
  }

  private leadToLogin(): void {
    // The notice is deferred because this page is left right away, and it has to be requested
    // before the navigation starts.
    this.notificationHandler
      .deferToNextPage()
      .showInfo(message('USERS.publicRegistrationCreatedWithProvider'));
    this.navigation.open('LOGIN');
  }
}

function takeAnswer(link: Parameters): ProviderRegistrationResult | null {
  // The word 'registration' has to match the one given to openProvider, since it tells for which
  // purpose the provider was asked.
  return takeProviderResult<ProviderRegistrationResult>('registration', link.getString('result'));
}
