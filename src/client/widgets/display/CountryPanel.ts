import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { host } from '@/host/HostLibrary';
import { createBlock } from '../core/parts';

/** A country with its flag. */
export class CountryPanel extends AbstractWidget {
  constructor(code: string, name: string) {
    super();
    loadFlags();
    this.initWidget(
      createBlock(
        'textEllipsis',
        element('span', `flag flag:${code.toLowerCase()}`),
        element('span', 'label', name),
      ),
    );
  }
}

/** Loads the style sheet of the flags, which is larger than the whole theme, only when a page shows a flag. */
function loadFlags(): void {
  if (document.getElementById('flags')) return;
  const href = host.packageAddress('css/flags.css');
  const link = Object.assign(element('link'), { id: 'flags', rel: 'stylesheet', href });
  // First in the head, so that the theme can override it.
  document.head.prepend(link);
}
