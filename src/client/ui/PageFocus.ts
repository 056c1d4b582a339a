import { shell } from '@/client/utils/shell';
import { announce } from '@/client/widgets/core/announce';
import { speakView } from '@/client/widgets/core/speakView';
import { FIELDS } from '@/utils/fieldSelector';
import type { Page } from './Page';

const CONTROLS = 'a[href], button, input, select, textarea, [tabindex="0"]';

const getControls = ({ widget }: Page): Element[] => [...(widget?.querySelectorAll(CONTROLS) ?? [])];

/**
 * Moves the focus with the pages, because screen readers speak what gets it: the title of a new page or, when the user
 * comes back, the row or button that had led on.
 */
export class PageFocus {
  /** The control that the user has used last on the current page. */
  private used: Element | null = null;
  /** The title when the current view was entered. */
  private knownTitle: string | null = null;

  constructor(
    content: HTMLElement,
    private readonly title: HTMLElement,
  ) {
    title.tabIndex = -1;
    const remember = ({ target }: Event) => {
      this.used = (target instanceof Element && findControl(target)) || this.used;
    };
    // An iPhone doesn't focus a button that is tapped, so remember clicks, too.
    for (const type of ['click', 'focusin']) content.addEventListener(type, remember, true);
    // Only who moves by the tab key needs a frame around the focus: `:focus-visible` also matches after typing.
    const { classList } = document.documentElement;
    const follow = ({ key }: KeyboardEvent) => key === 'Tab' && classList.add('movesByTab');
    document.addEventListener('keydown', follow, true);
    document.addEventListener('pointerdown', () => classList.remove('movesByTab'), true);
  }

  /** To be called when another page replaces this one. */
  leave(page: Page): void {
    if (this.used) page.entry.usedControl = getControls(page).indexOf(this.used);
    this.forget();
  }

  /** To be called when the page is built anew: it may show something else now. */
  forget(): void {
    this.used = null;
  }

  /** Leaves the focus where it is if the page has focused a field, or a popup is open. */
  enter(page: Page): void {
    this.knownTitle = this.title.textContent;
    announceOutcome(page);
    if (page.widget?.contains(document.activeElement) || shell().popups.isShowing()) return;
    const used = this.used ?? getControls(page)[page.entry.usedControl];
    page.entry.usedControl = -1;
    // Focusing a field would open the keyboard.
    const target =
      used?.getClientRects().length && !used.matches(FIELDS) ? (used as HTMLElement) : this.title;
    target.focus({ preventScroll: true });
  }

  /**
   * To be called when the page shows another of its views: if that has hidden what was used last, speaks the view's own
   * title or, if the title hasn't changed, the first text. Never focuses a control: a second press of Enter would use it.
   */
  enterView(page: Page): void {
    const { activeElement } = document;
    const { textContent } = this.title;
    const isRenamed = textContent !== this.knownTitle;
    this.knownTitle = textContent;
    const hasOutcome = announceOutcome(page);
    // The title or a view that has the focus only to be spoken.
    const wasSpoken = activeElement?.matches('[tabindex="-1"]');
    const place = wasSpoken ? (this.used ?? activeElement) : activeElement;
    if (place !== document.body && place?.getClientRects().length) return;
    const text = !isRenamed && !hasOutcome && page.widget && findFirstText(page.widget);
    // What already has the focus isn't spoken again.
    if (wasSpoken) (activeElement as HTMLElement).blur();
    if (text && page.widget) speakView(page.widget, text.textContent);
    else this.title.focus({ preventScroll: true });
  }
}

/**
 * Says what became of a request, if the page shows that in place of its content. The focus would say it too early: if the
 * next page has failed, the error follows and cuts it off.
 */
function announceOutcome({ widget }: Page): boolean {
  const outcome = widget?.querySelector('.writeOutcome .detailsTitle');
  if (outcome) announce(outcome.textContent);
  return Boolean(outcome);
}

/** Finds the first text that isn't part of a control. */
function findFirstText(view: HTMLElement): HTMLElement | null {
  const texts = document.createTreeWalker(view, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { data, parentElement: parent } = texts.currentNode as Text;
    const isRead = data.trim() && parent?.getClientRects().length;
    if (isRead && !parent.closest(`${CONTROLS}, [aria-hidden=true]`)) return parent;
  }
  return null;
}

function findControl(target: Element): Element | null {
  return target.closest(CONTROLS) ?? target.closest('.rowWrapper')?.querySelector('[role=button]') ?? null;
}
