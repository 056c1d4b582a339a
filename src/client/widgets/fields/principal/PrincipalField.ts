import type { Icon } from '@/client/model/Icon';
import { isSupported } from '@/client/utils/customFields/fieldKinds';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { User } from '@/rest/model/users/User';
import { isBlank, trimToEmpty } from '@/utils/MobileUtils';
import { createTextInput, getPrompt } from './principalInputs';

export type Principal = Pick<User, 'principal' | 'principalType'>;

export interface PrincipalFieldOptions {
  readonly types: readonly PrincipalType[];
  /** The type that is selected at first. Without it, the user can't select a type, and the server tries all of them. */
  readonly defaultType?: PrincipalType | null;
  /** Whether the placeholder asks for the value instead of only naming it, if there is a single type. */
  readonly promptsEntry?: boolean;
  /** Whether the user logs in with it, so that browsers may fill in and save it. */
  readonly isLogin?: boolean;
}

/** The field for what identifies a user: a login name, an address, or the number of a phone, an account or a card. */
export class PrincipalField extends Field<Principal> {
  private readonly types: readonly PrincipalType[];
  private readonly choice: SingleSelectionField<PrincipalType> | null = null;
  private readonly inputPanel = element('div', 'principalInput');
  private input: Field<string>;
  private action: HTMLElement | null = null;
  private enterHandler: (() => void) | null = null;

  constructor(private readonly options: PrincipalFieldOptions) {
    super();
    this.types = options.types.filter(({ kind }) => kind !== 'trustedDevice');
    if (this.types.length === 0) throw new RangeError('No principal type can be typed');
    this.initWidget(element('div', 'principalContainer'));
    if (this.types.length > 1 && options.defaultType) this.choice = this.addChoice(options.defaultType);
    this.element.append(this.inputPanel);
    this.input = this.createInput();
    this.inputPanel.append(this.input.element);
  }

  override getValue(): Principal | null {
    // Keyboards add a blank after a suggestion.
    const principal = trimToEmpty(this.input.getValue());
    if (!principal) return null;
    const principalType = this.getType()?.internalName;
    return principalType ? { principal, principalType } : { principal };
  }

  override setValue(value: Principal | null): void {
    const key = value?.principalType ?? this.options.defaultType?.internalName;
    const type = EntityHelper.findByKey(this.types, key);
    if (this.choice && type && type !== this.getType()) {
      this.choice.setValue(type);
      // The input of the previous type may have a mask that doesn't let the user correct the new text.
      this.rebuildInput();
    }
    this.input.setValue(value?.principal ?? null);
  }

  /** Replaces the input by an empty one for the current type. */
  rebuildInput(): void {
    this.replaceInput(this.createInput());
  }

  /** @param label what a screen reader says for the icon */
  setAction(icon: Icon, label: string, onTap: () => void): void {
    this.action?.remove();
    this.action = glyphButton('select select-small', icon, label);
    this.action.addEventListener('click', onTap);
    this.inputPanel.append(this.action);
    this.inputPanel.classList.add('iconActionContainer-sameLine');
  }

  setEnterHandler(handler: () => void): void {
    this.enterHandler = handler;
  }

  protected override get marked(): Field<unknown> | null {
    return this.input;
  }

  /** Null if there are several types, but no selection field: then the text can be of any of them. */
  private getType(): PrincipalType | null {
    return this.types.length === 1 ? (this.types[0] ?? null) : (this.choice?.getValue() ?? null);
  }

  private addChoice(defaultType: PrincipalType): SingleSelectionField<PrincipalType> {
    const choice = new SingleSelectionField<PrincipalType>({
      resolver: optionResolver(({ name }) => name ?? ''),
      comparator: EntityHelper.areEquals,
      options: this.types,
    });
    choice.setValue(defaultType);
    if (!choice.getValue()) choice.selectFirst();
    choice.addChangeHandler(() => {
      this.rebuildInput();
      Field.fireChangeEvent(this);
    });
    this.element.append(choice.element);
    return choice;
  }

  private createInput(): Field<string> {
    const type = this.getType();
    const input = createTextInput(type);
    input.setPlaceholder(this.getPlaceholder(type));
    if (this.options.isLogin) input.setAutoComplete('username');
    input.element
      .querySelector('input')
      ?.setAttribute('aria-label', (type && getPrompt(type)?.label) || message('UI.user'));
    input.addInstantChangeHandler(() => Field.fireChangeEvent(this));
    input.addEnterHandler(() => this.enterHandler?.());
    const field = type?.kind === 'customField' ? type.customField : null;
    if (field && isSupported(field)) void this.loadCustomInput(field, input);
    return input;
  }

  /**
   * Loads the input for a custom field only when needed, because its module imports the fields of all types. Until
   * then, a text input is shown.
   */
  private async loadCustomInput(field: CustomField, standIn: Field<string>): Promise<void> {
    const { CustomPrincipalInput } = await import('./CustomPrincipalInput');
    if (this.input !== standIn) return;
    const input = new CustomPrincipalInput(field, {
      hint: this.choice ? null : this.getPlaceholder(this.getType()),
      onChange: () => Field.fireChangeEvent(this),
      onEnter: () => this.enterHandler?.(),
    });
    if (this.options.isLogin) input.element.querySelector('input')?.setAttribute('autocomplete', 'username');
    const hasFocus = standIn.element.contains(document.activeElement);
    input.setValue(standIn.getValue());
    this.replaceInput(input);
    if (hasFocus) input.element.querySelector('input')?.focus();
  }

  private replaceInput(input: Field<string>): void {
    input.setRequired(this.isRequired());
    this.input.element.replaceWith(input.element);
    this.input = input;
  }

  private getPlaceholder(type: PrincipalType | null): string {
    if (!type) return message('UI.user');
    const prompt = getPrompt(type);
    if (!prompt) return '';
    const { label, detail = '' } = prompt;
    if (this.choice) return detail;
    if (!isBlank(detail)) return `${label} - ${detail}`;
    if (!this.options.promptsEntry) return label;
    return type.tokenType === 'swipe' ? message('UI.enterCardNumberHere') : message('UI.enterHere', label);
  }
}
