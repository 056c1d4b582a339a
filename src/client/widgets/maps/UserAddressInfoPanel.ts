import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { canViewProfile } from '@/client/utils/compatibility/users';
import { MobileCustomFieldHelper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { User } from '@/rest/model/users/User';
import { isBlank } from '@/utils/MobileUtils';

/** What the server shows of users in lists. */
export interface UserListData {
  readonly fieldsInList?: readonly string[];
  readonly customFields?: readonly CustomField[];
}

/** What a marker on the map tells of the users at its place. */
export class UserAddressInfoPanel extends AbstractWidget {
  constructor(users: readonly User[], data: UserListData) {
    super();
    const panel = element('div', 'infoWindowForm');
    panel.append(...users.map((user) => createInfo(user, data)));
    this.initWidget(panel);
  }
}

function createInfo(user: User, { fieldsInList, customFields }: UserListData): HTMLElement {
  const texts = MobileCustomFieldHelper.getUserFieldTexts(user, fieldsInList, customFields);
  // The pages after the map call him by the same name.
  Object.assign(user, { display: texts[0] });
  const info = element('div', 'fieldContainer gm-iw');
  info.append(...texts.map((text) => new LabelField(text).element));
  info.firstElementChild?.setAttribute('class', 'gm-title');

  const summary = user.address ? formatter().formatAddressSummary(user.address) : '';
  if (!isBlank(summary)) info.append(new LabelField(summary).element);
  if (canViewProfile(user)) {
    const link = new LabelField(message('USERS.viewProfile'));
    link.addStyleName('anchor');
    const open = () => shell().navigation.open(MobilePageAnchor.USER_PROFILE, Parameters.ofIds(user.id));
    ComponentEventHelper.addTapHandler(link, open);
    info.append(link.element);
  }
  return info;
}
