import type { Scroller } from '@/host/HostLibrary';

/** How far a finger must move to pull the content, in pixels. A shorter movement is a tap or a slip. */
const PULL_DISTANCE = 40;
/** Without a scroll event for this long, in ms, scrolling has ended. */
const REST_DELAY = 100;
/** How far the content moves with a finger that pulls it down, as a share of the finger's movement. */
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
 * Uses the browser's own scrolling, and adds pulling down at the top and pulling up at the end. The listeners are
 * passive and the scroll listener reads no layout, so that long lists scroll smoothly.
 */
export class ContentScroller implements Scroller {
  startY = 0;
  private isEnabled = true;
  private bounces = true;
  private touched: Touched | null = null;
  private restTimer = 0;
  private restY = 0;
  /** The user has just pushed the content up, even if it was at its end and couldn't move. */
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

  /** Does nothing, since the browser itself measures the content. */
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
    // Remember the position at each tap. A page that the tap opens scrolls to the top before the position of the former
    // page is stored.
    const rememberStart = () => {
      // While the loading panel replaces the page, `y` is 0: keep the position that the page had.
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
    // At the top `y` is 0, or above 0 while the web view itself bounces.
    const canPullDown = this.y >= 0 && !isScrolledInside(event.target, this.element);
    this.touched = { x: touch.clientX, y: touch.clientY, canPullDown, lowest: touch.clientY };
    this.movedByUser = true;
  }

  private onTouchMove(event: TouchEvent): void {
    const touch = event.touches[0];
    if (!this.touched || !touch) return;
    // Not a pull: a map or a slider has handled the movement itself.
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
    // The user still touches the content, so the pull hasn't ended.
    if (this.touched) return;
    const { y } = this;
    const towardsEnd = this.pushed || (this.movedByUser && y < this.restY);
    this.pushed = false;
    this.restY = y;
    // On dense screens `y` has fractions, so at the end it may differ slightly from `maxScrollY`.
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

/** Whether a text area or a list inside the page is scrolled down: pulling down then scrolls it back first. */
function isScrolledInside(target: EventTarget | null, end: HTMLElement): boolean {
  for (let inner = target as HTMLElement | null; inner && inner !== end; inner = inner.parentElement) {
    if (inner.scrollTop > 0) return true;
  }
  return false;
}
