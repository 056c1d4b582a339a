import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock, createPart } from '@/client/widgets/core/parts';
import { type Principal, PrincipalField } from '@/client/widgets/fields/principal/PrincipalField';
import { createPicture, pictureOf } from '@/client/widgets/images/createPicture';
import { getDefaultPrincipalType, getTypedPrincipalTypes } from './loginData';

export interface PrincipalAreaOptions {
  readonly onEnter: () => void;
  readonly onChange: () => void;
  readonly onSwitch: () => void;
}

/** Shows who logs in: the user whom the device remembers, or a field for the login name. */
export class PrincipalArea extends AbstractWidget {
  private field: PrincipalField | null = null;

  constructor(private readonly options: PrincipalAreaOptions) {
    super();
    this.initWidget(element('div'));
  }

  getValue(): Principal | null {
    if (this.field) return this.field.getValue();
    const { principal, principalType } = Configuration.getSettings();
    return principal === null ? null : { principal, principalType: principalType ?? '' };
  }

  showCurrentUser(): void {
    const { principal } = Configuration.getSettings();
    this.field = principal === null ? this.createField() : null;
    this.element.replaceChildren(this.field?.element ?? this.createRememberedUser(principal));
  }

  private createField(): PrincipalField {
    const { onEnter, onChange, onSwitch } = this.options;
    const field = new PrincipalField({
      types: getTypedPrincipalTypes(),
      defaultType: getDefaultPrincipalType(),
    });
    field.setEnterHandler(({ key }) => {
      if (key === 'Enter') onEnter();
    });
    field.addChangeHandler(onChange);
    if (Configuration.hasStoredUsers())
      field.setAction(Icon.SWITCH, message('LOGIN.selectOrRemoveUser'), onSwitch);
    return field;
  }

  private createRememberedUser(principal: string | null): HTMLElement {
    const user = Configuration.getCurrentUser();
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
