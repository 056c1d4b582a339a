import type { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';

/** The keys that have a second text, for the line below them. */
type DescribedKey = { [K in PlainKey]: `${K}.description` extends PlainKey ? K : never }[PlainKey];

/** An entry of a menu with the line that explains it. It opens a page or does something. */
export function describedEntry(
  icon: Icon,
  key: DescribedKey,
  target: MobilePageAnchor | (() => void),
): MenuEntry {
  return {
    icon,
    key,
    description: message(`${key}.description`),
    onTap: typeof target === 'string' ? () => shell().navigation.open(target) : target,
  };
}
