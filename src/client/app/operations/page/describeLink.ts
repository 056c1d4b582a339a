import { LoggedUser } from '@/client/ui/LoggedUser';
import type { Page } from '@/client/ui/Page';
import { getCustomFieldText } from '@/client/utils/customFields/customFieldTexts';
import { toCustomFieldValue, toStringValue } from '@/client/utils/customFields/valueTexts';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { nullIfForbidden, nullIfNotFound } from '@/client/utils/errorQueries';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import type { DetailsRow } from '@/client/widgets/forms/DetailsBox';
import { UsersApi } from '@/rest/api/users/UsersApi';
import type { OperationScopeEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import { isBlank } from '@/utils/MobileUtils';
import type { DataForRunRequest, PrefilledParameters } from '../operationRequests';

/** With these, the context is a user. Internal operations pass it on to those to which they lead. */
const SCOPES_OF_USERS: readonly OperationScopeEnum[] = ['internal', 'system', 'user'];

/** On whom the operation of a link runs, if it isn't the user, and the values that the link has filled in. */
export async function describeLink(
  page: Page,
  { scope, contextId }: Pick<DataForRunRequest, 'scope' | 'contextId'>,
  { formParameters }: CustomOperation,
  prefilled: PrefilledParameters,
): Promise<DetailsRow[]> {
  const nameUser = async (user: string) => {
    const found = page.load(UsersApi.locateUser, { user }).catch(nullIfNotFound).catch(nullIfForbidden);
    return formatter().formatDisplayName(await found) || user;
  };
  const rows: DetailsRow[] = [];
  const isForUser = ['self', 'system'].includes(contextId) || LoggedUser.isCurrentUser(contextId);
  if (SCOPES_OF_USERS.includes(scope) && !isForUser)
    rows.push([message('UI.user'), await nameUser(contextId)]);
  // The operation's own fields come first: a link can add any number of others, also with their names.
  const own = [...prefilled].filter(([name]) => EntityHelper.findByKey(formParameters, name));
  for (const [name, text] of new Map([...own, ...prefilled])) {
    if (isBlank(text)) continue;
    const field = EntityHelper.findByKey(formParameters, name) ?? {};
    // Beside an id, a link can write any name, which isn't sent: so read again what is.
    const sent = toStringValue(toCustomFieldValue(text, field)) || (text ?? '');
    const value = toCustomFieldValue(sent, field);
    const shown = value && getCustomFieldText(value, formatter());
    rows.push([
      field.name ?? name,
      shown || (field.linkedEntityType === 'user' ? await nameUser(sent) : sent),
    ]);
  }
  return rows;
}
