import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { Popup } from '@/client/widgets/popups/Popup';
import type { MobilePage } from '@/rest/model/common/MobileData';

/** Shows a content page of the server in all the space below the top bar. The content scrolls within the popup. */
export class ContentPopup extends Popup {
  override closesOnOutsideClick = false;
  override closesOnBack = false;
  override hasNoBackground = true;
  private readonly panel: HTMLElement;

  constructor(
    { id, internalName, name, useFullSpace }: MobilePage,
    readonly content: HTMLElement,
  ) {
    super(name);
    content.classList.add(
      'contentPage',
      CssClassPrefix.getCssClass(CssClassPrefix.MOBILE_PAGE, internalName, id),
    );
    // This element grows with the keyboard, so that a form's last field can be scrolled above it.
    const keyboard = element('div');
    keyboard.id = 'keyboardContent';
    this.panel = createBlock(
      'richTextPopup',
      createBlock('relativeContent', createBlock('absoluteContent', content, keyboard)),
    );
    this.addContent(this.panel);
    this.setDependentStyle('fullSpace', useFullSpace === true);
  }

  override keepsNotificationOnTop(): boolean {
    return true;
  }

  override onShow(): void {
    const height = `${ScriptBridge.getMainContentHeight()}px`;
    Object.assign(this.panel.style, { width: '100%', height });
    if (this.content instanceof HTMLIFrameElement) this.content.style.height = height;
  }
}
