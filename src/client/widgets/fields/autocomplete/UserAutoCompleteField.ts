import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { ChangeEvent, Field } from '@/client/widgets/fields/Field';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { UsersApi } from '@/rest/api/users/UsersApi';
import { UserNotFoundException } from '@/rest/model/errors/exceptions';
import type { User } from '@/rest/model/users/User';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { AbstractAutoCompleteField } from './AbstractAutoCompleteField';
import type { LabelResolver } from './AutocompleteOptionList';
import { registerLookUp } from './afterLookUps';

/** The pause in ms after which a typed identifier is looked up. It is long, as the look-up interrupts the typing. */
export const IDENTIFIER_DELAY = 1000;

type UserQuery = Parameters<typeof UsersApi.searchUsers>[0];
export type UserSearchParams = { -readonly [M in keyof UserQuery]: UserQuery[M] };

export interface UserAutoCompleteOptions {
  readonly label?: string | null;
  /** The placeholder of the box for an identifier. */
  readonly placeholder?: string | null;
  /** Whether the field offers a search. By default, this depends on the permissions of the logged user. */
  readonly maySearch?: boolean;
  /** Whether a typed identifier is looked up on the server. By default, this depends on the permissions, too. */
  readonly mayLocate?: boolean;
}

/** A user, selected from a search or, if the logged user may not search, by a complete identifier. */
export class UserAutoCompleteField extends AbstractAutoCompleteField<User> {
  /** The box for an identifier; null if the user may search. */
  readonly textBox: TextField | null;
  private readonly mayLocate: boolean;
  private readonly searchParams: UserSearchParams = {};
  /** Counts the calls of `lookUpTyped`, of which only the newest has an effect. */
  private calls = 0;

  constructor(options: UserAutoCompleteOptions = {}) {
    super();
    const {
      label = null,
      placeholder = null,
      maySearch = MobilePermissions.hasPermission('usersSearch'),
      mayLocate = MobilePermissions.hasPermission('viewUserProfile'),
    } = options;
    this.mayLocate = mayLocate;
    this.setNoValueText(message('USERS.noUserSelected'));
    const self = Configuration.getCurrentUser();
    if (self?.id && !self.user) this.searchParams.usersToExclude = [self.id];
    this.textBox = maySearch ? null : this.createTextBox(placeholder);
    if (this.textBox) registerLookUp(this);
    this.setLabel(label);
  }

  /** The parameters of every user search. The page that uses the field can change them. */
  getSearchParams(): UserSearchParams {
    return this.searchParams;
  }

  override setValue(user: User | null): void {
    super.setValue(user);
    this.textBox?.setText(user && this.optionList.getLabel(user));
    this.textBox?.setValidMarkVisible(user !== null);
  }

  override searchAndSelect(text: string): Promise<void> {
    return this.selectUserByIdentifierAndRun(text, false, null);
  }

  async selectUserByIdentifier(identifier: string | null | undefined): Promise<void> {
    if (identifier && !isBlank(identifier)) await this.searchAndSelect(identifier);
  }

  /** @param command runs only when the user was found */
  async selectUserByIdentifierAndRun(
    identifier: string,
    fire: boolean,
    command: (() => void) | null,
  ): Promise<void> {
    const [user] = await this.lookUp(() => this.resolve(identifier));
    if (!user) return;
    this.setValue(user);
    if (fire || this.textBox) Field.fireChangeEvent(this);
    command?.();
  }

  hasOpenText(): boolean {
    return this.getValue() === null && !isBlank(this.textBox?.getText());
  }

  async lookUpTyped(): Promise<boolean> {
    const text = this.textBox?.getText() ?? '';
    const call = ++this.calls;
    // Use another turn: typing renews the field's own, and this promise has to settle then, too.
    const [user] = await this.find(() => this.resolve(text, new Turn()));
    if (call !== this.calls || text !== this.textBox?.getText()) return false;
    if (!user) {
      this.markAsError();
      throw new UserNotFoundException();
    }
    this.takeTyped(user);
    return true;
  }

  override setError(isWrong: boolean): void {
    super.setError(isWrong);
    this.textBox?.setError(isWrong);
  }

  protected override createLabelResolver(): LabelResolver<User> {
    // In a stored value, the server may send only the user's id.
    return { getText: (user) => firstPresent(formatter().formatDisplayName(user), user.id) };
  }

  protected override async search(keywords: string): Promise<readonly User[]> {
    const query = { ...this.searchParams, keywords, ignoreProfileFieldsInList: true };
    return (await this.turn.load(UsersApi.searchUsers, query)).rows;
  }

  private createTextBox(placeholder: string | null): TextField {
    const box = new TextField();
    box.element.classList.replace('inputWrapper', 'inputWrapper-noSpace');
    box.element.querySelector('input')?.setAttribute('aria-labelledby', this.label.element.id);
    box.setPlaceholder(placeholder);
    box.disableAutoCorrection();
    if (this.mayLocate) box.setInstantChangeDelay(IDENTIFIER_DELAY);
    // Clear the value at once, not when the typing has stopped: the user may tap "pay" before that.
    ChangeEvent.addHandler(box, () => {
      this.clearValidationError();
      this.takeTyped(null);
    });
    box.addInstantChangeHandler(() => this.resolveTyped(box.getText()));
    this.holder.replaceChildren(box.element);
    return box;
  }

  private async resolveTyped(text: string): Promise<void> {
    // If there is a value, `setValue` was called after the last key press: the box shows a name, not an identifier.
    if (this.getValue() !== null) return;
    if (isBlank(text)) {
      this.clear();
      return;
    }
    const [user = null] = await this.lookUp(() => this.resolve(text));
    this.takeTyped(user);
  }

  /** Sets or clears the user and runs the change handlers, but leaves the typed text in the box. */
  private takeTyped(user: User | null): void {
    const changes = user !== this.getValue();
    super.setValue(user);
    this.textBox?.setValidMarkVisible(user !== null);
    if (changes) Field.fireChangeEvent(this);
  }

  private async resolve(typed: string, turn = this.turn): Promise<User[]> {
    const text = typed.trim();
    if (text === '') return [];
    const user = this.mayLocate ? await locate(text, turn) : { id: text, display: text };
    // For the text "map", the request is "/users/map". That is another operation, whose response isn't a user.
    const isUser = EntityHelper.getUserKey(user) !== null;
    return isUser && !this.searchParams.usersToExclude?.includes(user.id ?? null) ? [user] : [];
  }
}

function locate(user: string, turn: Turn): Promise<User> {
  return turn
    .load(UsersApi.locateUser, { user }, { progress: true })
    .catch(() => turn.load(UsersApi.viewUser, { user }, { progress: true }));
}
