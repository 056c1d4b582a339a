/*
 * Turns a user into the picture, title and actions that the base row takes. Nothing is kept here:
 * the options are read once, in the constructor.
 */
import { Icon } from '@/client/model/Icon';
import { getUserTitle } from '@/client/utils/customFields/userTexts';
import { message } from '@/client/utils/text/TranslationHelper';
import { pictureOf } from '@/client/widgets/images/createPicture';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { User } from '@/rest/model/users/User';
import { ListRow } from './ListRow';

export interface UserRowOptions {
  /** The first field is shown as the user's name, instead of the display name. */
  readonly fieldsInList?: readonly string[];
  /**
   * Without these, `fieldsInList` has no effect either: `customFields && fieldsInList` then passes
   * on undefined.
   */
  readonly customFields?: readonly CustomField[];
  readonly onRemove?: (user: User) => void;
}

/** The row of a user in every list. */
export class UserDetailedRow extends ListRow {
  /**
   * Without `onRemove`, the array of actions holds just undefined in place of the button.
   */
  constructor(user: User, { fieldsInList, customFields, onRemove }: UserRowOptions = {}) {
    super({
      picture: pictureOf(user),
      titleStyle: 'infoBoxLabelNormalLeft',
      title: getUserTitle(user, customFields && fieldsInList, customFields),
      actions: [
        onRemove && {
          icon: Icon.CROSS,
          label: message('UI.remove'),
          styleName: 'rowIcon-bottom rowRemove',
          onTap: () => onRemove(user),
        },
      ],
    });
    this.addStyleName('contentRowSmall');
  }
}
