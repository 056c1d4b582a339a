import type { Page } from 'playwright-core';

declare const running: Set<unknown>;

/** Runs in each page before the page's own scripts, and records the requests and short timers that are pending. */
export function watchActivity(): void {
  // Shorter timers complete a step, such as the scroll after a page switch. Longer ones only hide notices and the like.
  const SHORT_TIME = 400;
  const running = new Set<unknown>();
  const { fetch, setTimeout, clearTimeout } = window;
  const { send } = XMLHttpRequest.prototype;

  XMLHttpRequest.prototype.send = function (body) {
    send.call(this, body);
    running.add(this);
    this.addEventListener('loadend', () => running.delete(this));
  };
  Object.assign(window, {
    running,
    fetch(...request: Parameters<typeof fetch>) {
      const answer = fetch(...request);
      running.add(answer);
      return answer.finally(() => running.delete(answer));
    },
    setTimeout(action: (...values: unknown[]) => void, time = 0, ...values: unknown[]) {
      const timer = setTimeout(() => {
        running.delete(timer);
        action(...values);
      }, time);
      if (time < SHORT_TIME) running.add(timer);
      return timer;
    },
    clearTimeout(timer?: number) {
      running.delete(timer);
      clearTimeout(timer);
    },
  });
}

export async function untilAnswered(page: Page): Promise<void> {
  await page.waitForFunction(() => [...running].every((timer) => typeof timer === 'number'));
}

/** Lets time pass in steps that the server keeps up with. A clock that runs ahead of it looks like a slow network. */
export async function passTime(page: Page, time: number): Promise<void> {
  const STEP = 1000;
  for (let passed = 0; passed < time; passed += STEP) {
    await page.clock.runFor(STEP);
    await untilAnswered(page);
  }
}

/** Waits until all requests and what follows from them are complete. Only then can a test say "nothing happened". */
export async function untilQuiet(page: Page): Promise<void> {
  await page.waitForFunction(() => running.size === 0);
}
