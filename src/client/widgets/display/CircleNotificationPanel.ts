import { Icon } from '@/client/model/Icon';
import type { CircleNotice } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { type Html, setContent } from '@/utils/Html';
import { createBlock } from '../core/parts';
import { CircleBox } from './CircleBox';

/** How long the notification panel takes to slide in or out, in ms. */
const SLIDE_TIME = 500;

export interface CircleNotificationOptions extends Omit<CircleNotice, 'displayTime'> {
  /** Called once, when the panel has slid out or was closed: its owner must then remove it from the screen. */
  readonly onHide: () => void;
}

/** A card that slides in, notifies the user of an event and disappears by itself. */
export class CircleNotificationPanel extends AbstractWidget {
  private readonly toast: HTMLElement;
  private timer = 0;
  private isOver = false;

  constructor(private readonly options: CircleNotificationOptions) {
    super();
    const { status, title, description, tapAction, isLarge = false } = options;
    const circle = new CircleBox();
    circle.setStatus(status);
    const info = createBlock('info', part('title', title), part('description', description));
    const close = glyphButton('close', Icon.CROSS, message('UI.close'));
    ComponentEventHelper.addTapHandler(close, () => this.hide(), true);
    this.toast = createBlock(`toast toast-${status}`, circle, info, close);
    const panel = createBlock('circleNotification', this.toast);
    panel.setAttribute('role', 'status');
    this.initWidget(panel);
    this.setDependentStyle('large', isLarge);
    if (!tapAction) return;
    panel.addEventListener('click', () => {
      tapAction();
      this.hide();
    });
  }

  /** Slides in after the delay and out after the display time. */
  start(delay: number, displayTime: number): void {
    const slideOut = () => {
      this.toast.classList.add('slideOut');
      this.wait(SLIDE_TIME, () => this.hide());
    };
    this.wait(delay, () => {
      this.toast.classList.add('slideIn');
      this.wait(displayTime, slideOut);
    });
  }

  /** Closes the panel at once, without sliding out. Further calls have no effect. */
  hide(): void {
    clearTimeout(this.timer);
    if (this.isOver) return;
    this.isOver = true;
    this.options.onHide();
  }

  private wait(time: number, action: () => void): void {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(action, time);
  }
}

function part(styleName: string, content: string | Html): HTMLElement {
  const block = element('div', styleName);
  setContent(block, content);
  return block;
}
