import axe from 'axe-core';
import type { App } from './App';
import { untilQuiet } from './quiet';

declare global {
  interface Window {
    axe?: typeof axe;
  }
}

const OPTIONS = {
  runOnly: { type: 'tag' as const, values: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'] },
  rules: {
    // This rule demands zooming with two fingers. Here, users change the text size in the settings instead.
    'meta-viewport': { enabled: false },
    // This rule mistakes the letters of the icon font for words.
    'label-content-name-mismatch': { enabled: false },
  },
  checks: {
    // Large texts and icons need the same contrast as other texts. An icon is a single letter of the icon font.
    'color-contrast': { options: { ignoreLength: true, contrastRatio: { large: { expected: 4.5 } } } },
  },
  resultTypes: ['violations' as const],
  preload: false,
};

/** Waits until nothing loads, fades or slides any more. */
export async function untilStill({ page }: App): Promise<void> {
  await untilQuiet(page);
  await page.waitForFunction(() => {
    const isLoading = [...document.querySelectorAll('.loadingPanel')].some(
      (panel) => panel.checkVisibility() && !panel.closest('.rowWrapper-waiting'),
    );
    const moving = document
      .getAnimations()
      .filter(
        ({ playState, effect }) =>
          playState !== 'finished' && effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY,
      );
    for (const animation of moving) animation.finish();
    // On a busy machine, a page may begin to appear only in the next frame.
    return !isLoading && moving.length === 0;
  });
}

export async function findBarriers({ page }: App): Promise<string[]> {
  if (await page.evaluate(() => !window.axe)) await page.evaluate(axe.source);
  return page.evaluate(async (options) => {
    const results = await window.axe?.run(
      // Pins on a map, and clusters of them, are not checked: they overlap if their places are close to each other.
      { exclude: ['#pretendPhone', '.mapPin'] },
      options,
    );
    if (!results) throw new Error('axe-core is missing');
    // `#mainContent` scrolls, but must not get the focus: the focused element counts as the field that is typed into.
    const barriers = results.violations.filter(
      ({ id, nodes }) =>
        id !== 'scrollable-region-focusable' || nodes.some(({ target }) => target[0] !== '#mainContent'),
    );
    return barriers.map(
      ({ id, nodes: [node] }) => `${id}: ${node?.html.slice(0, 120)} ${node?.any[0]?.message ?? ''}`,
    );
  }, OPTIONS);
}

/** Elements that reach beyond the sides of the screen, and titles or dialling codes that are cut off. */
export function findOverflow({ page }: App): Promise<string[]> {
  return page.evaluate(() => {
    const found: string[] = [];
    const isOutside = ({ left, right, width }: DOMRect) => width > 1 && (left < -1 || right > innerWidth + 1);
    const range = document.createRange();
    const walk = (parent: Element) => {
      for (const node of parent.childNodes) {
        if (node instanceof Element && !node.checkVisibility({ visibilityProperty: true })) continue;
        range.selectNode(node);
        if (isOutside((node instanceof Element ? node : range).getBoundingClientRect())) {
          found.push(`too wide: .${parent.className} > ${node.nodeName} ${node.textContent?.slice(0, 30)}`);
        } else if (node instanceof HTMLElement && getComputedStyle(node).overflowX === 'visible') walk(node);
      }
    };
    for (const root of document.querySelectorAll('#topBar, #scrollableContent > main, [role=dialog]'))
      walk(root);
    for (const text of document.querySelectorAll('.topBarTitle, .phoneNumberField .countryPanel')) {
      const isCut = text.scrollHeight > text.clientHeight + 3 || text.scrollWidth > text.clientWidth + 1;
      if (isCut) found.push(`cut: ${text.textContent}`);
    }
    return found;
  });
}

/**
 * The password boxes, also unseen ones, each with what browsers that save passwords are told of it: the kind of password,
 * and the box for its login name, or the text in that box if no user meets it.
 */
export function findPasswordBoxes({ page }: App): Promise<string[]> {
  return page.evaluate(() => {
    const labelOf = ({ labels, ariaLabel, placeholder }: HTMLInputElement) =>
      labels?.[0]?.textContent || ariaLabel || placeholder;
    const inputs = [...document.querySelectorAll<HTMLInputElement>('input:enabled')];
    return inputs
      .filter(({ type }) => type === 'password')
      .map((box) => {
        const former = inputs.slice(0, inputs.indexOf(box));
        const name = former.filter(({ autocomplete }) => autocomplete === 'username').at(-1);
        const login = name && (name.ariaHidden ? `"${name.value}"` : labelOf(name));
        return `${labelOf(box)}: ${box.autocomplete} of ${login}`;
      });
  });
}

/** Controls without a name. A placeholder is none: it's gone once something is typed. */
export function findNameless({ page }: App): Promise<string[]> {
  return page.evaluate(() => {
    const read = (part: Element | null): string => {
      const copy = part?.cloneNode(true) as Element | undefined;
      for (const unread of copy?.querySelectorAll('[hidden], [aria-hidden=true]') ?? []) unread.remove();
      return copy?.textContent.trim() ?? '';
    };
    const getName = (control: Element) => {
      const ids = control.getAttribute('aria-labelledby')?.split(' ') ?? [];
      const labels = [
        ...ids.map((id) => document.getElementById(id)),
        ...((control as HTMLInputElement).labels ?? []),
      ];
      const picture = control.querySelector('img[alt]')?.getAttribute('alt');
      const isField = control.matches('input, select, textarea, [contenteditable], [role=combobox]');
      return (
        control.getAttribute('aria-label') ||
        labels.map(read).join('') ||
        (!isField && (read(control) || picture))
      );
    };
    const controls = 'a[href], button, input, select, textarea, [contenteditable], [tabindex="0"]';
    const isReached = (control: Element) =>
      control.checkVisibility({ visibilityProperty: true }) &&
      !control.closest('#pretendPhone, [inert], [aria-hidden=true]');
    return [...document.querySelectorAll(controls)]
      .filter((control) => isReached(control) && !getName(control))
      .map((control) => `no name: ${control.parentElement?.className} > ${control.outerHTML.slice(0, 120)}`);
  });
}
