import { findByCommand, type MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { NotificationEntityTypeEnum, NotificationTypeEnum } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import { isBlank } from '@/utils/MobileUtils';

export interface EntityPage {
  readonly anchor: MobilePageAnchor;
  readonly parameters: Parameters;
}

type Text = string | null | undefined;

/**
 * The page that shows what a notification is about; null if there is none. `entityType` and `notificationType` are the
 * names that the server sends.
 */
export function resolveEntityPage(
  entityId: Text,
  entityType: Text,
  notificationType: Text,
): EntityPage | null {
  if (isBlank(entityId)) return null;
  const names = [
    nameOf(NotificationEntityTypeEnum, entityType),
    nameOf(NotificationTypeEnum, notificationType),
  ];
  const [anchor] = names.flatMap((name) => (name && findByCommand(name)) || []);
  return anchor ? { anchor, parameters: Parameters.ofIds(entityId) } : null;
}

/** Like `resolveEntityPage`, for the link of a push message. */
export function resolveLinkedEntityPage(link: Parameters): EntityPage | null {
  return resolveEntityPage(
    link.getString('entityId'),
    link.getString('entityType'),
    link.getString('notificationType'),
  );
}
