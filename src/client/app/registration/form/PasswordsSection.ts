/*
 * Shows a pair of password fields for each password type and returns their texts in the form that
 * the request for a new user takes. The constructor registers the fields with the page's inputs
 * and puts them into one block, which a switch may hide. The hidden state of that block is the
 * only link between the switch and getPasswords.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { createLoginNameBox } from '@/client/widgets/confirmation/inputs/createLoginNameBox';
import { PasswordField, type PasswordFieldOptions } from '@/client/widgets/confirmation/inputs/PasswordField';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { NewPassword } from '@/rest/api/users/UsersApi';
import type { PasswordType } from '@/rest/model/access/PasswordInput';
import { Html } from '@/utils/Html';
import { createHeading, createSection } from './blocks';

interface PasswordValue {
  readonly type: PasswordType;
  readonly password: PasswordField;
  readonly confirmation: PasswordField;
}

/** Asks twice for each password of a new user. */
export class PasswordsSection extends AbstractWidget {
  private readonly values: readonly PasswordValue[];
  private readonly fields: HTMLElement;

  /** @param isOptional the fields are hidden until the person who registers the user chooses to assign passwords */
  constructor(
    inputs: PageInputs,
    types: readonly PasswordType[],
    isOptional: boolean,
    options: PasswordFieldOptions,
  ) {
    super();
    this.values = types.map((type) => {
      // The second argument becomes part of the name under which the field is registered. A type
      // with the internal name "pin" gives "pin.value" and "pin.confirmationValue", so errors for
      // several types can be told apart.
      const createField = (label: string, member: string) =>
        inputs.registerField(
          new PasswordField({ ...options, label, passwordType: type, loginName: null }),
          `${type.internalName}.${member}`,
          true,
        );
      return {
        type,
        password: createField(message('USERS.enter', type.name), 'value'),
        confirmation: createField(message('USERS.enterConfirmation', type.name), 'confirmationValue'),
      };
    });
    this.fields = createBlock(
      '',
      ...this.values.flatMap(({ type, password, confirmation }) => [
        createHeading(type.name ?? '', type.description && Html.trust(type.description)),
        password,
        confirmation,
      ]),
    );
    // One for all passwords: with a second login name, Chromium believes neither.
    const { loginName = '-' } = options;
    // If the options name no login name, the box gets '-'. With null there is no box, which suits
    // a form that already has a field for the login name.
    const nameBox = loginName !== null && createLoginNameBox(loginName);
    this.initWidget(
      createSection('passwords', isOptional && createToggle(this.fields), nameBox, this.fields),
    );
  }

  /** Hidden fields are sent as empty texts, because the server doesn't assign an empty password. */
  getPasswords(): NewPassword[] {
    // Read at the time of the call, so passwords that were typed before the switch was turned off
    // again are not sent.
    const shownText = (field: PasswordField) => (this.fields.hidden ? '' : field.getValue());
    // Returns an entry for each type even while the fields are hidden.
    return this.values.map(({ type, password, confirmation }) => ({
      type: EntityHelper.getIdentifier(type),
      value: shownText(password),
      checkConfirmation: true,
      confirmationValue: shownText(confirmation),
    }));
  }
}

function createToggle(fields: HTMLElement): BooleanField {
  const toggle = new BooleanField({ label: message('USERS.assignPassword'), collapsable: true });
  // Matches the switch, which starts without a value. From then on the change handler keeps the
  // two in step.
  fields.hidden = true;
  toggle.addChangeHandler(() => {
    fields.hidden = !toggle.getValue();
    // Showing or hiding the fields changes the height of the page, so the scroll area is
    // refreshed.
    ScriptBridge.refreshScroll(false);
  });
  return toggle;
}
