import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { createLoginNameBox } from '@/client/widgets/confirmation/inputs/createLoginNameBox';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock, createPart, present } from '@/client/widgets/core/parts';
import { type Principal, PrincipalField } from '@/client/widgets/fields/principal/PrincipalField';
import { createPicture, pictureOf } from '@/client/widgets/images/createPicture';
import type { User } from '@/rest/model/users/User';
import { getDefaultPrincipalType, getTypedPrincipalTypes } from './loginData';

export interface PrincipalAreaOptions {
  readonly onEnter: () => void;
  readonly onChange: () => void;
  readonly onSwitch: () => void;
}

/** Shows who logs in: the user whom the device remembers, or a field for the login name. */
export class PrincipalArea extends AbstractWidget {
  /** Null if the device remembers the user's login name, and the server hasn't refused it. */
  private field: PrincipalField | null = null;
  private rememberedUser: HTMLElement | null = null;

  constructor(private readonly options: PrincipalAreaOptions) {
    super();
    this.initWidget(element('div'));
  }

  getValue(): Principal | null {
    if (this.field?.isChanged()) return this.field.getValue();
    const { principal, principalType } = Configuration.getSettings();
    return principal === null ? null : { principal, principalType: principalType ?? '' };
  }

  showCurrentUser(): void {
    const { principal } = Configuration.getSettings();
    const user = Configuration.getCurrentUser();
    this.field = principal === null ? this.createField() : null;
    this.field?.addChangeHandler(this.options.onChange);
    this.rememberedUser = this.field && !user ? null : this.createRememberedUser(user, principal);
    const nameBox = this.field?.element ?? createLoginNameBox(principal);
    this.element.replaceChildren(...present([nameBox, this.rememberedUser]));
  }

  /**
   * Called when the server has refused the login: the name that the device remembers may be a former one, or of a type that
   * the bank no longer takes.
   */
  letNameBeCorrected(): void {
    if (this.field) return;
    const name = this.getValue();
    this.field = this.createField();
    this.field.setValue(name);
    this.field.keepStored();
    this.element.firstElementChild?.replaceWith(this.field.element);
    this.setNameNeeded(true);
  }

  /** Members who log in only through an identity provider have no login name, and need none for their PIN. */
  setNameNeeded(isNeeded: boolean): void {
    if (!this.field || !this.rememberedUser) return;
    this.field.setVisible(isNeeded);
    this.rememberedUser.hidden = isNeeded;
  }

  private createField(): PrincipalField {
    const { onEnter, onSwitch } = this.options;
    const field = new PrincipalField({
      types: getTypedPrincipalTypes(),
      defaultType: getDefaultPrincipalType(),
      isLogin: true,
    });
    field.setEnterHandler(onEnter);
    if (Configuration.hasStoredUsers())
      field.setAction(Icon.SWITCH, message('LOGIN.selectOrRemoveUser'), onSwitch);
    return field;
  }

  private createRememberedUser(user: User | null, principal: string | null): HTMLElement {
    const name = formatter().formatDisplayName(user);
    const line = createBlock(
      'inputTextfield inputTextfield-withAction',
      createPicture(pictureOf(user), 'listPicture'),
      createBlock(
        'rememberedUser',
        createPart('name', name !== principal && name),
        createPart('principal', principal),
      ),
      glyphButton('select select-small', Icon.SWITCH, message('LOGIN.selectOrRemoveUser')),
    );
    line.addEventListener('click', this.options.onSwitch);
    return line;
  }
}
