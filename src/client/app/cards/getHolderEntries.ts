/*
 * Loads the operators of a user and builds one menu entry for the user and, if there are
 * operators, a second one for them. Tapping an entry either hands the holder to the page that
 * writes the card or opens a search among several operators.
 */
import { Icon } from '@/client/model/Icon';
import type { Page } from '@/client/ui/Page';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { OperatorsApi } from '@/rest/api/users/OperatorsApi';
import type { User } from '@/rest/model/users/User';
import type { Writer } from './chosenUsers';
import { openCardFor } from './chosenUsers';

/** The choice between a card for the user and one for their operators. Operators that fail to load aren't offered. */
export async function getHolderEntries(
  page: Page,
  user: User,
  writer: Writer,
): Promise<Optional<MenuEntry>[]> {
  const name = formatter().formatDisplayName(user);
  // Two rows are enough to decide. With none, `operator` is undefined and its entry drops out;
  // with one, the tap goes straight to that operator's card; with two or more, it opens the
  // search.
  const [operator, another] = await page.load(OperatorsApi.searchUserOperators, { user: user.id ?? '' }).then(
    ({ rows }) => rows,
    (): User[] => [],
  );
  // `personalize` is true or null, never false: for `NFC_FINISH_INITIALIZE` it is null.
  const search = { id: user.id, personalize: writer === 'NFC_PERSONALIZE' || null };
  return [
    {
      icon: Icon.PROFILE,
      text: message('CONFIGURATION.personalizeFor', name),
      description: message('CONFIGURATION.personalizeFor.description', name),
      onTap: () => openCardFor(user, writer),
    },
    operator && {
      icon: Icon.GROUP,
      key: 'CONFIGURATION.personalizeForOperator',
      description: message('CONFIGURATION.personalizeForOperator.description', name),
      onTap: () =>
        another
          ? shell().navigation.open('PERSONALIZE_OPERATOR_SEARCH_SELECT', search)
          : openCardFor(operator, writer),
    },
  ];
}
