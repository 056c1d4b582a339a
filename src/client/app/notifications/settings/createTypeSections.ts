/*
 * Builds the rows for notification types, grouped into sections. The draft's notifications are
 * matched against the names in `NOTIFICATION_TYPES`, and a matched setting becomes a row with
 * channels or, if there are entities to choose from, a row with a chooser. Changes in a row update
 * the draft, and choosers that store in the same member are kept in step.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import {
  NotificationTypeField,
  readNotificationType,
} from '@/client/widgets/fields/choice/NotificationTypeField';
import { NOTIFICATION_TYPES, NotificationTypeEnum } from '@/rest/model/enums';
import type {
  NotificationSettingsDataForEdit,
  NotificationTypeMediums,
} from '@/rest/model/messaging/NotificationSettings';
import { getAdministrativeOptions, type TypeOptions } from './administrativeOptions';
import type { SettingsDraft } from './SettingsDraft';
import { SettingsSection } from './SettingsSection';

const SECTIONS = Object.keys(NOTIFICATION_TYPES) as (keyof typeof NOTIFICATION_TYPES)[];

/** A row for each type of notification that the server lists, in a section for each subject. */
export function createTypeSections(
  data: NotificationSettingsDataForEdit,
  draft: SettingsDraft,
): SettingsSection[] {
  const options = getAdministrativeOptions(data);
  // Filled while the rows are created and read only on a change, so a chooser also reaches those
  // created after it.
  const choosers: { readonly member: string; readonly row: NotificationTypeField }[] = [];

  // If the row gives no value, the setting with which it was created is stored.
  function createChannelsRow(setting: NotificationTypeMediums, isAdministrative: boolean) {
    const row = new NotificationTypeField(setting, null, isAdministrative);
    row.addChangeHandler(() => draft.setChannels(row.getValue() ?? setting));
    return row;
  }

  function createChooserRow(setting: NotificationTypeMediums, [offered = [], member]: TypeOptions) {
    const row = new NotificationTypeField(setting, {
      options: offered,
      selectedKeys: draft.value[member] ?? [],
    });
    choosers.push({ member, row });
    row.addChangeHandler(() => {
      const chosen = row.getSelectedEntities() ?? [];
      draft.change({ [member]: chosen.map(EntityHelper.getIdentifier) });
      // The notifications of expiring and of expired vouchers share one stored selection, so update both rows.
      for (const other of choosers) if (other.member === member) other.row.setSelectedEntities(chosen);
    });
    return row;
  }

  return SECTIONS.flatMap((section) => {
    const isAdministrative = section === 'general';
    const names: readonly (keyof typeof NotificationTypeEnum)[] = NOTIFICATION_TYPES[section];
    // Rows keep the order of the draft's list, sections that of `NOTIFICATION_TYPES`. Returning
    // `[]` makes `flatMap` drop a setting whose type is unreadable or belongs to another section.
    const rows = (draft.value.notifications ?? []).flatMap((setting) => {
      const type = readNotificationType(setting.type);
      if (!type || !names.some((name) => NotificationTypeEnum[name] === type)) return [];
      // An empty or missing offer falls back to the row with channels: `userRegistration` without
      // user groups has nothing to choose.
      const choice = options[type];
      return choice?.[0]?.length
        ? createChooserRow(setting, choice)
        : createChannelsRow(setting, isAdministrative);
    });
    return rows.length > 0
      ? new SettingsSection(`NOTIFICATION_SETTINGS.${section}`, rows, !isAdministrative)
      : [];
  });
}
