/*
 * Collects several users as chips with the help of one inner `UserAutoCompleteField`. Each change
 * of the inner field is handed to `enter`, and `updateValue` empties that field for the next user
 * and adds a chip. Ids are unique among the chips.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { ChipsField } from '@/client/widgets/fields/selection/ChipsField';
import { createPicture, pictureOf } from '@/client/widgets/images/createPicture';
import type { User } from '@/rest/model/users/User';
import { IDENTIFIER_DELAY, UserAutoCompleteField } from './UserAutoCompleteField';

/** Users that are chosen one after the other, such as those to whom a message goes. */
export class MultiUserAutocompleteField extends ChipsField<User, UserAutoCompleteField> {
  private isReadOnly = false;

  constructor(label: string | null = null) {
    super(label, new UserAutoCompleteField());
    const { inner } = this;
    inner.removeStyleName('inputWrapper', 'selection');
    inner.addStyleName('inputWrapper-noSpace');
    // The inner field sets this delay itself only if it may locate users. It matters here in
    // either case: an accepted identifier becomes a chip and empties the box, which would cut off
    // slow typing.
    inner.textBox?.setInstantChangeDelay(IDENTIFIER_DELAY);
    inner.addChangeHandler(() => this.enter(inner.getValue()));
  }

  override updateValue(user: User | null): void {
    // Comes before the check for duplicates, so the box is emptied for a repeated user, too.
    // `clear` runs no change handler, so this doesn't lead back to `enter`.
    this.inner.clear();
    if (user && !this.getValue().some(({ id }) => id === user.id))
      this.addChip(user, this.resolveUserItem(user));
  }

  /** @param command runs once the user's chip is shown */
  selectUserByIdentifierAndRun(identifier: string, command: (() => void) | null): Promise<void> {
    return this.inner.selectUserByIdentifierAndRun(identifier, true, command);
  }

  setReadOnly(): void {
    this.isReadOnly = true;
    this.setRequired(false);
    this.showInner();
    for (const chip of this.chips.values()) {
      chip.hideRemove();
      // Exactly one chip gets this style; with two or more, none does.
      chip.setDependentStyle('noBorder', this.chips.size === 1);
    }
  }

  protected override takesMore(): boolean {
    return !this.isReadOnly;
  }

  protected override showInner(): void {
    super.showInner();
    this.inner.setNoValueText(message(this.chips.size > 0 ? 'UI.search' : 'USERS.noUserSelected'));
  }

  protected resolveUserItem(user: User): HTMLElement {
    const picture = createPicture(pictureOf(user), 'listPicture');
    picture.addStyleName('listPicture-tiny');
    const name = element('span', 'textEllipsis', formatter().formatDisplayName(user));
    return element('span', 'userItem', picture.element, name);
  }
}
