/*
 * Builds the settings section for forwarded messages and mailings. The server's data and the
 * user's role decide which rows exist, the draft supplies their first values, and a change in a
 * row goes straight back into the draft.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { present } from '@/client/widgets/core/parts';
import type { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { createSwitch } from '@/client/widgets/fields/choice/createSwitch';
import { nameResolver } from '@/client/widgets/fields/selection/entityChoice';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import type { Entity } from '@/rest/model/common/Entity';
import type { NotificationSettingsDataForEdit } from '@/rest/model/messaging/NotificationSettings';
import type { SettingsDraft } from './SettingsDraft';
import { SettingsSection } from './SettingsSection';

/**
 * A name from this union serves both as the member of the draft and as the end of the translation
 * key.
 */
type Switch = 'forwardMessages' | 'notifyActionsByMyself' | 'emailMailings' | 'smsMailings' | 'appMailings';

export function createMailingsSection(
  data: NotificationSettingsDataForEdit,
  draft: SettingsDraft,
): SettingsSection | null {
  const isAdministrator = LoggedUser.isAdministrator();
  // Conditions that fail leave `false` or `null` in the list, and `present` drops these, so the
  // length below counts real rows. Without `forwardMessagesAllowed`, a choice of categories takes
  // the place of the switch.
  const rows = present<Content>([
    data.forwardMessagesAllowed
      ? createMemberSwitch('forwardMessages', draft)
      : createCategories(data, draft),
    isAdministrator && createMemberSwitch('notifyActionsByMyself', draft),
    data.emailMailingsAllowed && createMemberSwitch('emailMailings', draft),
    data.smsMailingsAllowed && createMemberSwitch('smsMailings', draft),
    data.appMailingsAllowed && createMemberSwitch('appMailings', draft),
  ]);
  return rows.length > 0
    ? new SettingsSection('NOTIFICATION_SETTINGS.mailings', rows, !isAdministrator)
    : null;
}

/**
 * Reads the draft once, when the row is created; afterwards the draft follows the field. Turning
 * on `smsMailings`, for example, calls `draft.change({ smsMailings: true })`.
 */
function createMemberSwitch(member: Switch, draft: SettingsDraft): BooleanField {
  const field = createSwitch(`NOTIFICATION_SETTINGS.${member}`, draft.value[member]);
  field.addChangeHandler(() => draft.change({ [member]: field.getValue() }));
  return field;
}

function createCategories(
  { messageCategories: options = [] }: NotificationSettingsDataForEdit,
  draft: SettingsDraft,
): Content | null {
  if (options.length === 0) return null;
  const field = new MultiSelectionField<Entity>({
    label: message('NOTIFICATION_SETTINGS.forwardMessages'),
    resolver: nameResolver(),
    options,
    isClearable: true,
  });
  // The draft holds keys but the field works with entities, so the keys are looked up among the
  // options here and turned back into identifiers on a change.
  field.setValue(EntityHelper.filterByKeys(options, draft.value.forwardMessageCategories));
  field.addChangeHandler(() => {
    const chosen = field.getValue() ?? [];
    // An emptied field stores an empty list. A category without an identifier is skipped, since
    // `flatMap` flattens `[]` to nothing.
    draft.change({
      forwardMessageCategories: chosen.flatMap((category) => EntityHelper.getIdentifier(category) ?? []),
    });
  });
  return field;
}
