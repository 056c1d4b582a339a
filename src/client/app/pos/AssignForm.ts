/*
 * Builds the inputs with which a device becomes a point of sale, and passes the entered code to
 * the callback `assign`. There are two ways: typing an activation code into a plain field with its
 * own button, or choosing a type and confirming with a verification code that is sent on demand.
 * All widgets are created once, and `showChosenWay` switches their visibility. The form doesn't
 * activate anything itself; the page that owns it does, and also marks a refused code.
 */
import type { Page } from '@/client/ui/Page';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { present } from '@/client/widgets/core/parts';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { ClientsApi } from '@/rest/api/access/ClientsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { AccessClientType, ClientActivationData } from '@/rest/model/access/AccessClient';
import type { DataForSendingOtp } from '@/rest/model/access/DeviceActivation';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { CredentialTypeEnum, PasswordInputMethodEnum, PasswordModeEnum } from '@/rest/model/enums';
import { AssignType, AssignTypeTranslationHandler } from './AssignType';

/**
 * @param newType the type of the access client to create; null activates the existing one that the code belongs to
 */
type Assign = (code: string, newType: AccessClientType | null) => Promise<void>;

/** Asks for the activation code of an access client, or for the verification code that creates one. */
export class AssignForm {
  /**
   * The widgets in the order in which the page should place them. Parts of the way not chosen are
   * included, but hidden.
   */
  readonly parts: readonly Content[];
  private readonly way = new RadioButtonGroupField<AssignType>('assignType', {
    label: message('CONFIGURATION.assignType'),
    resolver: optionResolver((way) => AssignTypeTranslationHandler.translate(way)),
  });
  private readonly newType = new SingleSelectionField<AccessClientType>(
    entityChoice(message('CONFIGURATION.selectAccessClient')),
  );
  /**
   * Kept beside the selection field because `showChosenWay` needs their number.
   */
  private readonly newTypes: readonly AccessClientType[];
  private readonly code = new IntegerField();
  private readonly actions = new ActionPanel({
    key: 'CONFIGURATION.assignPos',
    onTap: () => this.submitCode(),
  });
  private readonly verification: AuthenticationForm;

  constructor(
    private readonly page: Page,
    { types = [], dataForSendingOtp }: ClientActivationData,
    private readonly assign: Assign,
  ) {
    // Against an older server the list stays empty, which removes the way `CREATE_NEW` altogether.
    this.newTypes = isOlderThan(16, 0) ? [] : types.filter((type) => type.canActivateNew);
    this.newType.setOptions(this.newTypes);
    // The first type is preselected even if the field will be hidden. With a single type, the user
    // never sees the selection, yet `onSubmit` still reads that type from it.
    this.newType.setValue(this.newTypes[0] ?? null);
    // If one type has unassigned clients and another can be newly activated, both ways exist and
    // the radio buttons appear. If only the first is true, `ACTIVATE_UNASSIGNED` is the single way
    // and the buttons stay hidden.
    const ways = present([
      types.some((type) => type.hasUnassigned) && AssignType.ACTIVATE_UNASSIGNED,
      this.newTypes.length > 0 && AssignType.CREATE_NEW,
    ]);
    this.way.setOptions(ways);
    this.way.selectFirst(false);
    this.way.setVisible(ways.length > 1);
    // Notices and marks belong to the way just left, so they are removed before the other fields
    // appear. The scroll area is refreshed last, because the visible fields change its height.
    this.way.addChangeHandler(() => {
      shell().notices.hideNotice();
      page.inputs.clearValidationMarks();
      this.showChosenWay();
      ScriptBridge.refreshScroll(false);
    });

    page.inputs.registerField(this.code, 'code');
    // Lets the number field return its content as text, which `submitCode` reads.
    this.code.enableTextValue();
    this.code.setLabel(message('CONFIGURATION.assignCode'));
    this.code.setPlaceholder(message('CONFIGURATION.enterAssignCode'));
    this.code.setEnterCommand(() => this.submitCode());
    this.verification = this.createVerification(dataForSendingOtp ?? {}).setDependentStyle('noSpace');
    page.inputs.registerField(this.verification.field, 'code');
    this.parts = [
      new FormPanel(this.way, this.newType, this.code).addFormStyle('mediumSpace'),
      this.verification,
      this.actions,
    ];
    // Applies the initial choice. This must come after `verification` is created, because the
    // method changes that form as well.
    this.showChosenWay();
  }

  /**
   * The server sends no password input for this case, so one is put together here: a one-time
   * password typed into a text box. Without mediums or phones in the data, both are simply left
   * undefined.
   */
  private createVerification({ mediums, phones }: DataForSendingOtp): AuthenticationForm {
    const input: PasswordInput = {
      passwordType: {
        name: message('GENERAL.verificationCode'),
        mode: PasswordModeEnum.OTP,
        inputMethod: PasswordInputMethodEnum.TEXT_BOX,
      },
      allowedCredentials: [CredentialTypeEnum.PASSWORD],
      otpSendMediums: mediums,
    };
    return new AuthenticationForm(input, {
      title: '',
      confirmText: message('CONFIGURATION.assignPos'),
      allowsBiometrics: false,
      mobilePhones: phones,
      // Goes through the page's `write`, like other changes. The phone is optional, since not each
      // medium needs one; the answer tells where the code went.
      sendOtpHandler: async (medium, phone) => {
        const sendOtp = { medium, mobilePhone: phone?.id ?? null };
        const answer = await this.page.write(ClientsApi.sendClientActivationCode, { sendOtp });
        return answer.sentTo ?? '';
      },
      // A missing code becomes an empty one, which the page's own check then refuses as a required
      // field.
      onSubmit: (code) => this.assign(code ?? '', this.newType.getValue()),
    });
  }

  /**
   * Shows exactly one of the two code inputs. The choice of a type appears only when creating, and
   * only if there are at least two types.
   */
  private showChosenWay(): void {
    const createsNew = this.way.getValue() === AssignType.CREATE_NEW;
    this.code.setVisible(!createsNew);
    this.actions.setVisible(!createsNew);
    this.newType.setVisible(createsNew && this.newTypes.length > 1);
    this.verification.setVisible(createsNew);
    // Whichever code is refused, only the field that the user sees is marked.
    this.code.setPropertyNames(createsNew ? [] : ['code']);
    this.verification.field?.setPropertyNames(createsNew ? ['code'] : []);
  }

  /** Sends the code as text, because it may begin with zeros. */
  private submitCode(): Promise<void> {
    // Null as the type makes the page activate an existing client instead of creating one.
    return this.assign(this.code.getText(), null);
  }
}
