/*
 * Collects what is needed for a new user and hands the finished record to a handler. The
 * constructor lays out the frame, and build then adds the blocks in the order in which they
 * appear. On submit, a reCAPTCHA or credential may first take the place of the fields. After the
 * uploads, buildUser reads the widgets and completeUser adds the token and the location on the
 * map. Widgets that the data doesn't call for stay null, and the hidden state of the fields' view
 * tells which view is shown.
 */
import type { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { getRegistrationCaptchaInput } from '@/client/utils/compatibility/users';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { isUnreadableField, refusesFields } from '@/client/utils/errorQueries';
import { locateAddress } from '@/client/utils/maps/locateAddress';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Actor } from '@/client/utils/store/Actor';
import { message } from '@/client/utils/text/TranslationHelper';
import { AgreementsList } from '@/client/widgets/confirmation/AgreementsList';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import { CaptchaField } from '@/client/widgets/confirmation/captcha/CaptchaField';
import { RecaptchaField } from '@/client/widgets/confirmation/captcha/RecaptchaField';
import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import type { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { CustomValueField } from '@/client/widgets/fields/custom/CustomValueField';
import { pageHint } from '@/client/widgets/forms/column';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { HasUpload } from '@/client/widgets/upload/HasUpload';
import { Upload } from '@/client/widgets/upload/Upload';
import type { UserNew } from '@/rest/api/users/UsersApi';
import { ImageTarget } from '@/rest/files/ContentHelper';
import { isOlderThan } from '@/rest/isOlderThan';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { AvailabilityEnum, CaptchaProviderEnum } from '@/rest/model/enums';
import type {
  PrefilledUser,
  ProviderRegistrationResult,
  UserDataForNew,
} from '@/rest/model/users/UserDataForNew';
import { isBlank } from '@/utils/MobileUtils';
import { createHeading, createSection, markAsBlock } from './blocks';
import { PasswordsSection } from './PasswordsSection';
import { ProfileFieldForm } from './ProfileFieldForm';
import { getProviderValues, getUserValues } from './prefilledValues';
import { type ContactObjects, getDefinitions, readProfile } from './profileOfNewUser';
import { SecurityQuestionSection } from './SecurityQuestionSection';

export interface RegistrationFormOptions extends ContactObjects {
  /** Without data, the form holds only the extra fields of a subclass. */
  readonly data?: UserDataForNew | null;
  /** Without a user, all fields are empty and editable. */
  readonly user?: PrefilledUser | null;
  /**
   * Ids of agreements that were accepted earlier. They are handed to the list of agreements as its
   * initial state.
   */
  readonly acceptedAgreements?: readonly string[] | null;
  readonly instructionText?: string | null;
  /** Whether the logged user won't manage the registered user. */
  readonly asMember?: boolean;
}

/** Called with the completed user, or with null by a form without data. */
export type UserHandler = (user: UserNew | null) => unknown;

/** The form for all that the server asks of a new user. */
export class RegistrationForm extends AbstractWidget {
  /** Holds the blocks of the form. Each has a style name "o-…" that tells its content. */
  protected readonly container = element('div', 'registrationContainer');
  /**
   * Initialized after the container, which it receives as an argument, so these two fields can't
   * swap places.
   */
  protected readonly fieldForm = new ProfileFieldForm(this.container, (field) =>
    this.onCustomFieldChanged(field),
  );
  protected readonly inputs: PageInputs;
  /**
   * Holds the hint and the container. Its hidden state is the only record of whether the fields or
   * the captcha or credential is shown.
   */
  private readonly fieldsView: HTMLElement;
  private upload: Upload | null = null;
  private securityQuestion: SecurityQuestionSection | null = null;
  private passwords: PasswordsSection | null = null;
  private agreements: AgreementsList | null = null;
  private captcha: CaptchaField | null = null;
  private recaptcha: RecaptchaField | null = null;
  private sendsActivationEmail: BooleanField | null = null;
  private confirmation: AuthenticationForm | null = null;
  private confirmationCompanion: Content | null = null;

  constructor(
    protected readonly page: Page,
    protected readonly options: RegistrationFormOptions,
  ) {
    super();
    this.inputs = page.inputs;
    const text = options.instructionText ?? '';
    this.fieldsView = createBlock('', !isBlank(text) && pageHint(text), this.container);
    // The extra block around the view gives the reCAPTCHA and the credential a place beside the
    // fields, where they stay visible while the fields are hidden.
    this.initWidget(createBlock('', this.fieldsView));
  }

  /** The key that separates a guest's uploaded pictures from those of other guests. Null for a logged user. */
  static getGuestKey(): string | null {
    // The device id alone would give two registrations on one device the same key, so the current
    // time is added. Each call therefore returns a new key.
    return Actor.current.kind === 'guest'
      ? DeviceHelper.toBase64(`${DeviceHelper.getDeviceId()}${Date.now()}`)
      : null;
  }

  static markPropertyError(property: string, form: CustomFieldForm): void {
    // The empty text marks the field without adding a message of its own. For "email" the form
    // receives the property errors { email: [''] }.
    form.markValidationErrors({ code: 'validation', propertyErrors: { [property]: [''] } });
  }

  /**
   * Separate from the constructor because it calls createExtraFields: the fields of a subclass are
   * initialized only after the constructor of this class has ended. Call it once, since each call
   * adds the blocks again.
   */
  build(): void {
    const { data, user } = this.options;
    if (data) {
      this.inputs.registerForm(this.fieldForm);
      this.fieldForm.setFields(getDefinitions(data, this.isMobileEnabled(), this.isLandLineEnabled()));
      this.addImages(data);
      // Runs after addImages, because a prefilled user also sets the picture of the upload.
      if (user) this.fillFromUser(user);
    }
    this.createExtraFields();
    // A form without data ends here, with nothing but the extra fields of its subclass.
    if (!data) return;
    this.addSecurityQuestion(data);
    this.addPasswords(data);
    this.addAgreements(data);
    this.addCaptcha(data);
    if (data.allowSetSendActivationEmail) this.addActivationChoice();
  }

  /** Adds buttons that are hidden together with the fields. */
  addActions(actions: Content): void {
    this.add(actions);
  }

  fillFromUser(user: PrefilledUser): void {
    const data = this.options.data ?? {};
    this.fieldForm.setCustomValues(getUserValues(user, data));
    // Has to follow the values: a field that may not be edited is shown only if it has one, so
    // with the reverse order prefilled fields would be judged while still empty.
    this.fieldForm.applyEditRules(data);
    // Takes at most the first picture, and none if the data has no list of images.
    this.upload?.setItems(data.images?.slice(0, 1) ?? null);
    // Only the element is removed. The upload itself is kept, so buildUser still sends the picture
    // that was set above.
    if (!data.profileFieldActions?.image?.edit) this.upload?.element.remove();
  }

  fillFromProvider(known: ProviderRegistrationResult): void {
    this.fieldForm.setCustomValues(getProviderValues(known, this.options.data ?? {}));
    // Without a picture from the provider, one that the user has already uploaded is kept.
    // Otherwise the reset clears it before the new one is set.
    if (!known.image) return;
    this.upload?.reset();
    this.upload?.setItems([known.image]);
  }

  /** Calls the handler with the user, once the captcha or credential was entered and the uploads have ended. */
  submit(handler: UserHandler): void {
    void UploadHandler.runAfterUploads(() => this.confirmAndSubmit(handler));
  }

  private confirmAndSubmit(handler: UserHandler): void {
    // The user is built after the uploads, so that it includes the uploaded pictures.
    const proceed = (token?: string) =>
      UploadHandler.runAfterUploads(async () => {
        try {
          await handler(await this.completeUser(token));
        } catch (error) {
          // The error concerns a field that the user can't see at the moment, so the fields are
          // shown again. The error is still thrown on for the usual handling.
          if (isUnreadableField(error) && this.fieldsView.hidden) this.toggleSubView();
          throw error;
        }
      }, this.getUploads());
    if (this.recaptcha) {
      // The handler is set on each submission, so the token goes to the latest handler. The fields
      // return before the user is sent, because the reCAPTCHA has done its part.
      this.recaptcha.setTokenHandler((token) => {
        this.toggleSubView();
        proceed(token);
      });
    } else if (this.confirmation) {
      // Unlike the reCAPTCHA, the credential stays on screen while the request runs, so that a
      // wrong one can be entered again.
      this.confirmation.setSubmitHandler(() => proceed());
    } else {
      proceed();
      return;
    }
    // Reached only if something has to be asked first. The check keeps a second submission from
    // switching back to the fields.
    if (!this.fieldsView.hidden) this.toggleSubView();
  }

  /** Switches between the fields and the captcha or credential. */
  toggleSubView(): void {
    // Read before the change: if the fields are visible, the other view opens and the fields are
    // hidden; if they are hidden, the reverse happens.
    const opens = !this.fieldsView.hidden;
    this.fieldsView.hidden = opens;
    // The reCAPTCHA takes precedence if both exist, in line with the order in confirmAndSubmit.
    (this.recaptcha ?? this.confirmation)?.setVisible(opens);
    // The companion makes way for the credential but stays visible beside a reCAPTCHA.
    if (this.confirmationCompanion && !this.recaptcha) elementOf(this.confirmationCompanion).hidden = opens;
    ScriptBridge.refreshScroll(true);
  }

  isShowingRecaptcha(): boolean {
    // The page asks this when the user goes back, to return to the fields instead of leaving the
    // registration.
    return this.recaptcha !== null && this.fieldsView.hidden !== false;
  }

  isShowingConfirmation(): boolean {
    return this.confirmation !== null && this.fieldsView.hidden !== false;
  }

  /** Sets content outside the form that is hidden while the credential is asked for. */
  setConfirmationCompanion(companion: Content): void {
    this.confirmationCompanion = companion;
  }

  getConfirmationPassword(): string | null {
    return this.confirmation?.getConfirmationPassword() ?? null;
  }

  protected addConfirmationForm(input: PasswordInput | null | undefined): void {
    if (!input) return;
    this.confirmation = new AuthenticationForm(input);
    this.confirmation.setDependentStyle('mediumSpace', true);
    // Appended beside the fields' view and not to the container, as it would otherwise be hidden
    // together with the fields.
    this.element.append(this.confirmation.element);
    // Registers an object that only listens for validation errors. If the server refuses a field
    // while the credential is shown, the fields come back so that the user can see which one.
    this.inputs.registerForm({
      markValidationErrors: (error) => {
        // In a wizard, a later step may have replaced this form: then the error isn't about this form.
        const isAsking = this.element.isConnected && this.isShowingConfirmation();
        // An error about the credential itself doesn't refuse fields, so the user stays where it
        // can be corrected.
        if (isAsking && refusesFields(error)) this.toggleSubView();
      },
    });
  }

  protected add(block: Content): void {
    this.container.append(elementOf(block));
  }

  /** Subclasses add their own fields here, below the fields of the profile. */
  protected createExtraFields(): void {}

  /** Called while the user types into a field of the profile. */
  protected onCustomFieldChanged(_field: CustomValueField): void {}

  /** The uploads for which `submit` waits. */
  protected getUploads(): (HasUpload | null)[] {
    // An entry may be null, as the upload for pictures exists only if the data allows it. A
    // subclass with uploads of its own has to include these two as well.
    return [this.upload, this.fieldForm];
  }

  protected isMobileEnabled(): boolean {
    const phones = this.options.data?.phoneConfiguration;
    // Without a phone configuration the phone counts as disabled. With one, anything but an
    // explicit DISABLED enables it.
    return !!phones && phones.mobileAvailability !== AvailabilityEnum.DISABLED;
  }

  protected isLandLineEnabled(): boolean {
    const phones = this.options.data?.phoneConfiguration;
    return !!phones && phones.landLineAvailability !== AvailabilityEnum.DISABLED;
  }

  protected buildUser(): UserNew | null {
    const { options, fieldForm, upload, captcha } = this;
    if (!options.data) return null;
    const values = fieldForm.getCustomValues();
    const accepted = this.agreements?.getAccepted() ?? [];
    // Later entries replace earlier ones, so what was typed wins over the prefilled user. Blocks
    // that don't exist add no member of their own. Pictures without an id are left out: the ids 5,
    // none and 7 give [5, 7]. Without the choice of an activation e-mail, undefined === false
    // yields false, so the e-mail isn't skipped.
    return {
      ...options.user,
      ...(values && readProfile(values, options.data, options, fieldForm.hasAddress)),
      ...(upload && { images: upload.getItems().flatMap(({ id }) => id ?? []) }),
      skipActivationEmail: this.sendsActivationEmail?.getValue() === false,
      ...(this.agreements &&
        (isOlderThan(13, 0) ? { acceptAgreement: accepted.length > 0 } : { acceptAgreements: accepted })),
      ...(captcha && { captcha: captcha.getValue() }),
      ...this.securityQuestion?.getValues(),
      passwords: this.passwords?.getPasswords(),
    };
  }

  private async completeUser(recaptchaToken?: string): Promise<UserNew | null> {
    const built = this.buildUser();
    // A token from the reCAPTCHA is sent in the same member as the answer to the internal captcha.
    // With a blank token the user stays as built.
    const user =
      built && !isBlank(recaptchaToken) ? { ...built, captcha: { response: recaptchaToken ?? null } } : built;
    const address = user?.addresses?.[0];
    // The location is looked up only if there is an address and the configuration uses a map. A
    // form without data has no user and returns null here.
    if (!address || !this.options.data?.addressConfiguration?.useMap) return user;
    const location = await this.page.loadForWrite(locateAddress, address);
    // Creates new objects, so the location isn't written into the address that buildUser returned.
    return { ...user, addresses: [{ ...address, location }] };
  }

  private addImages({ profileFieldActions, imageConfiguration }: UserDataForNew): void {
    // Pictures need both an action for the image in the profile and the right to manage them. If
    // either is missing, upload stays null and no images are sent.
    if (!profileFieldActions?.image || !imageConfiguration?.manage) return;
    this.upload = Upload.temporary(true);
    this.upload.setLabel(message('USERS.images'));
    this.upload.setRequired(imageConfiguration.availability === AvailabilityEnum.REQUIRED);
    this.upload.setMaxItems(imageConfiguration.maxImages ?? null);
    // Null for a logged user. It is fixed when the upload is created, so all pictures of this form
    // share one key.
    this.upload.addParameter('guestKey', RegistrationForm.getGuestKey());
    this.upload.addParameter('target', ImageTarget.REGISTRATION);
    markAsBlock(this.upload, 'image');
    this.add(this.upload);
  }

  private addSecurityQuestion({ securityQuestions }: UserDataForNew): void {
    if (!securityQuestions?.length) return;
    // Also receives the prefilled user, which is undefined or null in a form that starts empty.
    this.securityQuestion = new SecurityQuestionSection(this.inputs, securityQuestions, this.options.user);
    this.add(this.securityQuestion);
  }

  private addPasswords({
    passwordTypes,
    profileFieldActions = {},
    phoneConfiguration,
  }: UserDataForNew): void {
    if (!passwordTypes?.length) return;
    // New users with an e-mail address or a mobile phone can choose their passwords later.
    const hasMobile =
      'phone' in profileFieldActions && phoneConfiguration?.mobileAvailability !== AvailabilityEnum.DISABLED;
    // All three conditions have to hold. For example, a member who registers a user to manage,
    // with an e-mail field in the profile, sees the switch; a guest or someone registering a plain
    // member has to enter the passwords.
    const isOptional =
      !this.options.asMember &&
      Actor.current.kind !== 'guest' &&
      ('email' in profileFieldActions || hasMobile);
    // A guest may have chosen the login name in an earlier step of a wizard, or leave that to the server.
    const loginName = this.container.querySelector('[autocomplete=username]')
      ? null
      : (this.options.user?.username ?? '');
    // Without a login name, browsers would save the password under the text of another field.
    const isSaved = Actor.current.kind === 'guest' && loginName !== '';
    // A guest with a username field has the login name null, so the passwords count as new and no
    // box is added. A guest without that field whose chosen name is "anna" gets a box with "anna".
    // With an empty name, or for a logged user, the passwords are treated as those of somebody
    // else.
    const options = isSaved ? { isNew: true, loginName } : { isForOtherUser: true };
    this.passwords = new PasswordsSection(this.inputs, passwordTypes, isOptional, options);
    this.add(this.passwords);
  }

  private addAgreements({ agreements }: UserDataForNew): void {
    if (!agreements?.length) return;
    const acceptedIds = this.options.acceptedAgreements;
    // Versions before 13.0 take one flag for all agreements, so the list then offers a common
    // acceptance. buildUser makes the same distinction when it sends the result.
    this.agreements = AgreementsList.forAccepting(agreements, { acceptAll: isOlderThan(13, 0), acceptedIds });
    this.inputs.registerField(this.agreements.acceptAllField, 'acceptAgreement', true);
    this.add(createSection('agreements', createHeading(message('USERS.agreements')), this.agreements));
  }

  private addCaptcha(data: UserDataForNew): void {
    const provider = getRegistrationCaptchaInput(data)?.provider;
    if (provider === CaptchaProviderEnum.INTERNAL) {
      // This captcha is an ordinary field among the others, so its answer is read in buildUser and
      // no second view is needed.
      this.captcha = this.inputs.registerField(
        new CaptchaField(EntityHelper.getIdentifier(data.group)),
        'captchaText',
        true,
      );
      this.add(createSection('captcha', createHeading(message('USERS.confirmRegistration')), this.captcha));
    } else if (provider === CaptchaProviderEnum.RECAPTCHA_V_2) {
      this.recaptcha = new RecaptchaField();
      // If the reCAPTCHA fails, the user returns to the fields and can submit again, which opens
      // it anew.
      this.recaptcha.setFailureHandler(() => this.toggleSubView());
      this.element.append(this.recaptcha.element);
    }
  }

  private addActivationChoice(): void {
    this.sendsActivationEmail = new BooleanField({ label: message('USERS.sendActivationEmail') });
    // The e-mail is sent unless the person who registers the user turns this off.
    this.sendsActivationEmail.setValue(true);
    // The field is registered under the member that the server knows, which has the opposite
    // meaning. buildUser inverts the value: a field set to false gives skipActivationEmail true.
    this.add(this.inputs.registerField(this.sendsActivationEmail, 'skipActivationEmail'));
  }
}
