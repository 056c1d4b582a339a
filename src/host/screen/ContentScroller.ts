import type { Scroller } from '@/host/HostLibrary';

/** A shorter way of the finger is a tap or a slip. */
const PULL_DISTANCE = 40;
/** Without a scroll event for this long, the content rests. */
const REST_DELAY = 100;
/** The content follows a pulling finger at this share of its way. */
const PULL_SHARE = 0.4;

export interface PullActions {
  onPullDown(): void;
  onPullUp(): void;
}

interface Touched {
  readonly x: number;
  readonly y: number;
  readonly canPullDown: boolean;
  lowest: number;
}

/**
 * The browser's own scrolling with the pulls at its ends. Listeners are passive and the scroll listener reads nothing of
 * the page, so that long lists run smoothly.
 */
export class ContentScroller implements Scroller {
  startY = 0;
  private isEnabled = true;
  private bounces = true;
  private touched: Touched | null = null;
  private restTimer = 0;
  private restY = 0;
  /** The last movement came from the user and asked for more at the end. */
  private pushed = false;
  private movedByUser = false;

  readonly options: Scroller['options'];

  constructor(
    private readonly element: HTMLElement,
    private readonly actions: PullActions,
  ) {
    const scroller = this;
    this.options = {
      get bounce() {
        return scroller.bounces;
      },
      set bounce(bounce) {
        scroller.bounces = bounce;
        element.style.overscrollBehaviorY = bounce ? 'contain' : 'none';
      },
    };
    this.options.bounce = true;
    this.enable();
    this.listen();
  }

  get y(): number {
    return 0 - this.element.scrollTop;
  }

  get maxScrollY(): number {
    return Math.min(0, this.element.clientHeight - this.element.scrollHeight);
  }

  get enabled(): boolean {
    return this.isEnabled;
  }

  enable(): void {
    this.isEnabled = true;
    this.element.style.overflow = 'hidden auto';
  }

  disable(): void {
    this.isEnabled = false;
    this.element.style.overflow = 'hidden';
  }

  /** The browser measures the content itself. */
  refresh(): void {}

  scrollTo(x: number, y: number): void {
    this.movedByUser = false;
    this.element.scrollTo(-x, -y);
    this.restY = this.y;
  }

  private listen(): void {
    const { element } = this;
    const passive = { passive: true };
    const passiveFirst = { passive: true, capture: true };
    // A page that opens after this tap scrolls the content to the top: what is kept of the old page is this position.
    const rememberStart = () => {
      // While the loading panel stands in place of the page, a second tap says nothing about the page.
      if (document.getElementById('pullDown')?.hidden === false) return;
      this.startY = this.y;
      this.movedByUser = true;
    };
    document.addEventListener('pointerdown', rememberStart, passiveFirst);
    document.addEventListener('keydown', rememberStart, passiveFirst);
    element.addEventListener('touchstart', (event) => this.onTouchStart(event), passive);
    element.addEventListener('touchmove', (event) => this.onTouchMove(event), passive);
    element.addEventListener('touchend', (event) => this.onTouchEnd(event), passive);
    element.addEventListener('touchcancel', () => this.letGo(), passive);
    element.addEventListener('wheel', (event) => this.onWheel(event), passive);
    element.addEventListener('scroll', () => this.waitForRest(), passive);
  }

  private onTouchStart(event: TouchEvent): void {
    const touch = event.touches[0];
    this.letGo();
    if (!touch || event.touches.length > 1 || !this.isEnabled) return;
    // Above 0 while the web view itself bounces.
    const canPullDown = this.y >= 0 && !isScrolledInside(event.target, this.element);
    this.touched = { x: touch.clientX, y: touch.clientY, canPullDown, lowest: touch.clientY };
    this.movedByUser = true;
  }

  private onTouchMove(event: TouchEvent): void {
    const touch = event.touches[0];
    if (!this.touched || !touch) return;
    // A map or a slider uses the movement itself.
    if (event.defaultPrevented) {
      this.letGo();
      return;
    }
    this.touched.lowest = Math.max(this.touched.lowest, touch.clientY);
    if (this.touched.canPullDown && this.bounces) this.follow(touch.clientY - this.touched.y);
  }

  private onTouchEnd(event: TouchEvent): void {
    const touched = this.touched;
    const touch = event.changedTouches[0];
    this.letGo();
    if (!touched || !touch) return;
    const way = touch.clientY - touched.y;
    if (Math.abs(way) < Math.abs(touch.clientX - touched.x)) return;
    const stillDown = touched.lowest - touch.clientY < way / 2;
    if (touched.canPullDown && way >= PULL_DISTANCE && stillDown) {
      this.actions.onPullDown();
    } else if (way < 0) {
      this.pushed = true;
      this.waitForRest();
    }
  }

  private onWheel(event: WheelEvent): void {
    if (!this.isEnabled || event.ctrlKey) return;
    this.movedByUser = true;
    this.pushed = event.deltaY > 0;
    this.waitForRest();
  }

  private waitForRest(): void {
    clearTimeout(this.restTimer);
    this.restTimer = window.setTimeout(() => this.onRest(), REST_DELAY);
  }

  private onRest(): void {
    // A finger that holds the content hasn't ended its pull.
    if (this.touched) return;
    const { y } = this;
    const towardsEnd = this.pushed || (this.movedByUser && y < this.restY);
    this.pushed = false;
    this.restY = y;
    // Positions on dense screens have fractions.
    if (this.isEnabled && towardsEnd && y - this.maxScrollY < 1) this.actions.onPullUp();
  }

  private follow(way: number): void {
    const content = this.element.firstElementChild as HTMLElement | null;
    if (content) content.style.transform = way > 0 ? `translateY(${way * PULL_SHARE}px)` : '';
  }

  private letGo(): void {
    this.touched = null;
    const content = this.element.firstElementChild as HTMLElement | null;
    const { transform } = content?.style ?? {};
    if (!content || !transform) return;
    content.style.transform = '';
    content.animate([{ transform }, { transform: 'none' }], { duration: 200, easing: 'ease-out' });
  }
}

/** A text area or a list inside the page scrolls back first. */
function isScrolledInside(target: EventTarget | null, end: HTMLElement): boolean {
  for (let inner = target as HTMLElement | null; inner && inner !== end; inner = inner.parentElement) {
    if (inner.scrollTop > 0) return true;
  }
  return false;
}
