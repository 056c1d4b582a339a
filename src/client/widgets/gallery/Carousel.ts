import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { pause } from '@/utils/pause';
import { createBlock } from '../core/parts';

/** The slides rest if they didn't move for this time, in ms. Older web views have no event for the end of a scroll. */
const REST_TIME = 150;

/** Slides side by side, each as wide as the screen, with a bullet for each. The browser's own scrolling swipes them. */
export class Carousel extends AbstractWidget {
  readonly pagination = element('div', 'carouselPagination');
  private readonly wrapper = element('div', 'carouselWrapper');
  private index = 0;
  private lastMove = Number.NEGATIVE_INFINITY;

  /** @param onSlideChange runs when another slide has become the current one */
  constructor(private readonly onSlideChange: () => void) {
    super();
    this.wrapper.tabIndex = 0;
    this.wrapper.addEventListener('scroll', () => this.followScrolling(), { passive: true });
    this.wrapper.addEventListener('touchstart', () => this.limitStops(1), { passive: true });
    // The limit of a swipe ends with it. Older web views have no `scrollend`: there, keys and the wheel lift the limit.
    for (const type of ['scrollend', 'keydown', 'wheel']) {
      this.wrapper.addEventListener(type, () => this.limitStops(Infinity), { passive: true });
    }
    this.initWidget(createBlock('', this.wrapper, this.pagination));
  }

  getIndex(): number {
    return this.index;
  }

  /** @param label what a screen reader says for its bullet */
  appendSlide(content: AbstractWidget, label: string): void {
    const slide = createBlock('carouselSlide', content);
    const bullet = element('button', 'carouselBullet');
    bullet.setAttribute('aria-label', label);
    ComponentEventHelper.addTapHandler(bullet, () => {
      this.limitStops(Infinity);
      this.wrapper.scrollTo({ left: slide.offsetLeft, behavior: 'smooth' });
    });
    this.wrapper.append(slide);
    this.pagination.append(bullet);
  }

  removeSlide(index: number): void {
    for (const row of [this.wrapper, this.pagination]) row.children[index]?.remove();
  }

  moveToFront(index: number): void {
    for (const row of [this.wrapper, this.pagination]) row.prepend(row.children[index] ?? '');
  }

  /**
   * Waits until a swipe has ended. Before that, `getIndex` may return the previous slide, and `slideTo` can't stop the
   * swipe.
   */
  async untilRest(): Promise<void> {
    while (performance.now() - this.lastMove < REST_TIME) {
      await pause(REST_TIME);
    }
  }

  /** Shows a slide without animation. Call it again once the carousel is shown, as it can't scroll before. */
  slideTo(index: number): void {
    this.limitStops(Infinity);
    this.wrapper.scrollLeft = index * this.wrapper.clientWidth;
    this.setIndex(index);
  }

  /**
   * Lets scrolling stop only at slides within this distance of the current one. During a swipe the distance is 1,
   * because a fast swipe would otherwise skip slides.
   */
  private limitStops(distance: number): void {
    for (const [place, slide] of [...this.wrapper.children].entries()) {
      slide.classList.toggle('carouselSlide-far', Math.abs(place - this.index) > distance);
    }
  }

  private followScrolling(): void {
    this.lastMove = performance.now();
    const { scrollLeft, clientWidth, childElementCount } = this.wrapper;
    if (clientWidth === 0) return;
    const index = Math.max(0, Math.min(Math.round(scrollLeft / clientWidth), childElementCount - 1));
    if (index !== this.index) this.setIndex(index);
  }

  private setIndex(index: number): void {
    this.index = index;
    for (const [place, bullet] of [...this.pagination.children].entries()) {
      bullet.setAttribute('aria-current', String(place === index));
    }
    this.onSlideChange();
  }
}
