import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { whileShown } from '@/client/widgets/core/whileShown';
import { host } from '@/host/HostLibrary';
import { Html } from '@/utils/Html';
import { boxWideParts } from './boxWideParts';
import { keepShape } from './keepShape';

/** Shows a piece of markup in sizes that follow the user's scale factor. */
export class ContentHTML extends AbstractWidget {
  private isMeasured = false;

  constructor(html: Html | null = null) {
    super();
    this.initWidget(element('div'));
    if (html) this.setHtml(html);
  }

  get html(): Html {
    return Html.trust(this.element.innerHTML);
  }

  setHtml(html: Html | null): void {
    this.element.classList.toggle('foreignMarkup', html?.isForeign === true);
    const markup = html?.markup ?? '';
    const hasTags = /<[a-z]/i.test(markup);
    // `applyScaleFactor` takes a text without tags for a style sheet, and would change a "10px" in it.
    this.element.innerHTML = hasTags ? host.applyScaleFactor(markup) : markup;
    for (const image of this.element.querySelectorAll('img')) {
      keepShape(image);
      image.addEventListener('load', () => ScriptBridge.refreshScroll(false));
    }
    // What members write scrolls as a whole: long lists show many small pieces of it.
    if (hasTags && !html?.isForeign) this.measure();
  }

  private measure(): void {
    if (this.isMeasured) return;
    this.isMeasured = true;
    const observer = new ResizeObserver(() => boxWideParts(this.element));
    whileShown(this.element, () => {
      observer.observe(this.element);
      return () => observer.disconnect();
    });
  }
}
