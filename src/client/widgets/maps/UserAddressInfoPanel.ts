/*
 * Turns users into the content of a map info window, with one block per user. `createInfo` gets a
 * user's texts from the configured list fields, styles the first as the heading, then adds the
 * address summary and a profile link where they apply. The blocks are built once, in the
 * constructor, so later changes to a user don't show up in an open panel.
 */
import { canViewProfile } from '@/client/utils/compatibility/users';
import { MobileCustomFieldHelper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { User } from '@/rest/model/users/User';
import { isBlank } from '@/utils/MobileUtils';
import { createBlock } from '../core/parts';

/** The profile fields that the server configures for lists of users. */
export interface UserListData {
  readonly fieldsInList?: readonly string[];
  readonly customFields?: readonly CustomField[];
}

/** Shown when the user taps a marker on the map: the users at that place. */
export class UserAddressInfoPanel extends AbstractWidget {
  constructor(users: readonly User[], data: UserListData) {
    super();
    this.initWidget(createBlock('infoWindowForm', ...users.map((user) => createInfo(user, data))));
  }
}

function createInfo(user: User, { fieldsInList, customFields }: UserListData): HTMLElement {
  const texts = MobileCustomFieldHelper.getUserFieldTexts(user, fieldsInList, customFields);
  // This writes to the caller's user object, not to a copy. `display` becomes undefined if there
  // are no texts.
  Object.assign(user, { display: texts[0] });
  const info = createBlock('fieldContainer gm-iw', ...texts.map((text) => new LabelField(text).element));
  // Replaces the label's own classes instead of adding one. It runs before the address and the
  // link are appended, so neither becomes the title when there are no texts.
  info.firstElementChild?.setAttribute('class', 'gm-title');

  // A user without an address gets an empty summary, which the blank check below leaves out.
  const summary = user.address ? formatter().formatAddressSummary(user.address) : '';
  if (!isBlank(summary)) info.append(new LabelField(summary).element);
  if (canViewProfile(user)) {
    const link = new LabelField(message('USERS.viewProfile'));
    link.addStyleName('anchor');
    const open = () => shell().navigation.open('USER_PROFILE', { id: user.id });
    ComponentEventHelper.addTapHandler(link, open);
    info.append(link.element);
  }
  return info;
}
