import { element } from './element';

/** Screen readers speak only what changes in a region that they know already. In ms. */
const REGION_DELAY = 100;
/** After this time, in ms, the text goes: who reads on to the end of the page must not find an old one. */
const LIFETIME = 3000;

let known: HTMLElement | undefined;
let timer = 0;

/** Lets a screen reader say this after what it says already. */
export function announce(text: string): void {
  known ??= createRegion();
  const region = known;
  // The same text may come twice, as after two searches, so the former one goes first.
  region.textContent = '';
  clearTimeout(timer);
  timer = window.setTimeout(() => {
    region.textContent = text;
    timer = window.setTimeout(() => {
      region.textContent = '';
    }, LIFETIME);
  }, REGION_DELAY);
}

function createRegion(): HTMLElement {
  const created = element('div', 'announcement');
  created.setAttribute('role', 'status');
  document.body.append(created);
  return created;
}
