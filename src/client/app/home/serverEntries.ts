/*
 * Turns the records, operations, wizards and pages in the server's data into menu entries.
 * `createSectionEntries` is called once for each section and once with null, and picks the items
 * whose `userMenu` matches. Each kind of item then goes to its own builder, which chooses the
 * text, icon and target. Records, pages and wizards become links to a page with parameters,
 * whereas an operation is launched by code when its entry is tapped.
 */
import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { Icon } from '@/client/model/Icon';
import { Parameters } from '@/client/model/Parameters';
import { HomePageAction } from '@/client/ui/HomePageAction';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { getItemIcon } from '@/client/utils/entities/getItemIcon';
import type { MenuAction } from '@/client/widgets/buttons/MenuAction';
import type { RecordPermissions } from '@/rest/model/access/Permissions';
import type { MenuItem } from '@/rest/model/common/MenuItem';
import type { MobilePage, UserData } from '@/rest/model/common/MobileData';
import { OperationScopeEnum, RecordLayoutEnum, UserMenuEnum } from '@/rest/model/enums';
import { constantOf, nameOf } from '@/rest/model/enums/serverEnum';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { Wizard } from '@/rest/model/operations/Wizard';
import { OperationsHelper } from '../operations/OperationsHelper';
import { WizardsHelper } from '../wizards/WizardsHelper';

/**
 * The entries that the administration added to a section of the menu: records, then operations, then wizards.
 * @param section null for the entries without a section
 */
export function createSectionEntries(data: UserData, section: UserMenuEnum | null): MenuAction[] {
  // The default lets a record permission without a type be tested like an item that names no
  // section, instead of failing on undefined.
  const isHere = (item: MenuItem = {}) => constantOf(UserMenuEnum, item.userMenu) === section;
  const { user = [], system = [] } = data.auth?.permissions?.records ?? {};
  // In the null section, system records take the place of an administrator's own records and
  // aren't filtered by `userMenu`. An administrator with two system records and three own ones
  // without a section gets two entries here. If there are no system records, the own ones are
  // shown as for other users.
  const records =
    section === null && LoggedUser.isAdministrator() && system.length > 0
      ? system.map((record) => createRecordEntry(record, 'system'))
      : user.filter(({ type }) => isHere(type)).map((record) => createRecordEntry(record, 'self'));
  // Operations of any other scope never reach the menu. Those marked `adminMenu` are taken into
  // the null section whatever their `userMenu` says.
  const operations = (data.operations ?? [])
    .filter(({ scope }) => scope === OperationScopeEnum.SYSTEM || scope === OperationScopeEnum.USER)
    .filter((operation) => isHere(operation) || (section === null && operation.adminMenu));
  const wizards = (data.wizards ?? []).filter((wizard) => isHere(wizard));
  return [...records, ...operations.map(createOperationEntry), ...wizards.map(createWizardEntry)];
}

export function createPageEntry(page: MobilePage): MenuAction {
  return HomePageAction.createEntityLink(
    { prefix: CssClassPrefix.MOBILE_PAGE, entity: page, text: page.name, icon: getItemIcon(page, Icon.PAGE) },
    'CUSTOM_CONTENT',
    { id: page.id },
  );
}

function createRecordEntry(
  { type = {}, singleRecordId }: RecordPermissions,
  owner: 'self' | 'system',
): MenuAction {
  const entry = { prefix: CssClassPrefix.RECORD, entity: type, icon: getItemIcon(type, Icon.RECORD) };
  const recordTypeId = type.id;
  // A type with a single record skips the list and uses the singular name. The view page needs an
  // existing record, so without `singleRecordId` the entry opens `RECORD_DETAILS` even if
  // `useViewPage` is set.
  if (type.layout === RecordLayoutEnum.SINGLE) {
    return HomePageAction.createEntityLink(
      { ...entry, text: type.name },
      type.useViewPage && singleRecordId ? 'RECORD_VIEW' : 'RECORD_DETAILS',
      { recordTypeId, id: singleRecordId, userId: owner },
    );
  }
  // The owner becomes part of the page's name here, not a parameter: a tiled type of the system
  // opens `RECORD_SYSTEM_TILED`, and a user's type with another list layout opens
  // `RECORD_MY_SEARCH`.
  const whose = owner === 'system' ? 'SYSTEM' : 'MY';
  return HomePageAction.createEntityLink(
    { ...entry, text: type.pluralName },
    type.layout === RecordLayoutEnum.TILED ? `RECORD_${whose}_TILED` : `RECORD_${whose}_SEARCH`,
    { recordTypeId },
  );
}

function createOperationEntry(operation: CustomOperation): MenuAction {
  const { id, label, scope } = operation;
  return HomePageAction.createEntityAction(
    {
      prefix: CssClassPrefix.OPERATION,
      entity: operation,
      text: label,
      icon: OperationsHelper.getIcon(operation),
    },
    () =>
      OperationsHelper.launch(
        operation,
        Parameters.of({ id, scope: nameOf(OperationScopeEnum, scope) }),
        true,
      ),
  );
}

function createWizardEntry(wizard: Wizard): MenuAction {
  return HomePageAction.createEntityLink(
    {
      prefix: CssClassPrefix.WIZARD,
      entity: wizard,
      text: wizard.label,
      icon: WizardsHelper.getIcon(wizard),
    },
    'RUN_CUSTOM_WIZARD',
    { id: wizard.id },
  );
}
