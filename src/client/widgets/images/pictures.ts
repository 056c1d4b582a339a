import { ROW_BLOCK } from '@/client/widgets/lists/rowTaps';
import { fetchBlob } from '@/rest/fetchBlob';
import { ResponseCallback } from '@/rest/ResponseCallback';

/** How far from the screen pictures begin to load, as a share of the area that scrolls. Old web views ignore it. */
const OPTIONS: IntersectionObserverInit & { scrollMargin: string } = { scrollMargin: '25%' };
const WAITING = '[data-picture]';

/** Ends the wait of an element near the screen for its picture. */
const requests = new WeakMap<Element, () => void>();

const observer = new IntersectionObserver((changes) => {
  for (const { target, isIntersecting } of changes) {
    const waiting = target.matches(WAITING) ? [target] : [...target.querySelectorAll(WAITING)];
    if (waiting.length === 0) observer.unobserve(target);
    for (const element of waiting) {
      if (!isIntersecting) leave(element);
      else if (!requests.has(element)) request(element as HTMLElement);
    }
  }
}, OPTIONS);

/**
 * Fetches the picture of an element each time it comes near the screen, until the picture is there. The request ends when
 * the user scrolls on or leaves the page.
 */
export function awaitPicture(element: HTMLElement, address: string): void {
  forgetPicture(element);
  // A page that is built anew still stands on screen with its pictures.
  const same = document.querySelector<HTMLElement>(`[data-shown=${JSON.stringify(address)}]`);
  if (same) {
    showPicture(element, address, same.style.backgroundImage);
    return;
  }
  element.dataset.picture = address;
  queueMicrotask(() => {
    // By now the row stands in its block. Thousands of watched elements would slow down scrolling.
    const place = element.closest(`.${ROW_BLOCK}`) ?? element;
    observer.unobserve(place);
    observer.observe(place);
  });
}

/** Removes the picture, or ends the wait for it. */
export function forgetPicture(element: HTMLElement): void {
  const { dataset, style } = element;
  delete dataset.picture;
  delete dataset.shown;
  style.backgroundImage = '';
  style.backgroundColor = '';
  observer.unobserve(element);
  leave(element);
}

function showPicture(element: HTMLElement, address: string, image: string): void {
  forgetPicture(element);
  element.replaceChildren();
  element.dataset.shown = address;
  element.style.backgroundImage = image;
  element.style.backgroundColor = 'transparent';
}

function leave(element: Element): void {
  requests.get(element)?.();
  requests.delete(element);
}

function request(element: HTMLElement): void {
  const { picture: address = '' } = element.dataset;
  // Rows further down often show the same picture.
  const onImage = (data: string) => {
    for (const waiting of [element, ...document.querySelectorAll<HTMLElement>(WAITING)]) {
      if (waiting.dataset.picture === address) showPicture(waiting, address, `url(${JSON.stringify(data)})`);
    }
  };
  const onFailure = () => element.replaceChildren();
  requests.set(element, fetchBlob(address, ResponseCallback.of(onImage, onFailure)));
}
