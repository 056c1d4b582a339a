import type { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { DescribedKey, PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { opens } from '@/client/widgets/core/opens';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';

/** A menu entry with a description. It opens a page or runs an action. */
export function describedEntry(
  icon: Icon,
  key: DescribedKey & PlainKey,
  target: MobilePageAnchor | (() => void),
): MenuEntry {
  return {
    icon,
    key,
    description: message(`${key}.description`),
    onTap: typeof target === 'string' ? opens(target) : target,
  };
}
