import type { BrowserContext } from 'playwright-core';

declare function reportProblem(problem: string): void;

/** Runs in each page before the page's own scripts. */
function watchPage(): void {
  const reportUncaught = (error: Error | undefined) => {
    // The application throws its own exceptions on purpose: an uncaught one is shown in a notice.
    if (!error?.name?.endsWith('Exception')) reportProblem(`Uncaught: ${error?.stack ?? error}`);
  };
  addEventListener('error', ({ error }) => error && reportUncaught(error));
  addEventListener('unhandledrejection', ({ reason }) => reportUncaught(reason));

  const read = (text: string | null) => {
    const [found] = /\?\?\?[\w.]+\?\?\?|Internal error: [^<]*/.exec(text ?? '') ?? [];
    if (found) reportProblem(`On screen: ${found}`);
  };
  const attributeFilter = ['aria-label', 'placeholder', 'title', 'alt'];
  new MutationObserver((changes) => {
    for (const { addedNodes, target, type } of changes) {
      for (const node of type === 'childList' ? addedNodes : [target]) {
        if (document.body?.contains(node)) read(node instanceof Element ? node.outerHTML : node.textContent);
      }
    }
  }).observe(document, { subtree: true, childList: true, characterData: true, attributeFilter });
}

/** The problems that fail a journey although its own assertions pass. */
export class Problems {
  private readonly found = new Set<string>();
  private readonly expected: (string | RegExp)[] = [];

  /** Watches every page of the device, also those that open later. */
  async watch(device: BrowserContext): Promise<void> {
    await device.exposeFunction('reportProblem', (problem: string) => this.add(problem));
    await device.addInitScript(watchPage);
  }

  add(problem: string): void {
    this.found.add(problem);
  }

  expect(pattern: string | RegExp): void {
    this.expected.push(pattern);
  }

  /** The unexpected problems, and the expected ones that didn't occur. */
  list(): string[] {
    const found = [...this.found];
    return [
      ...found.filter((problem) => !this.expected.some((pattern) => matches(problem, pattern))),
      ...this.expected
        .filter((pattern) => !found.some((problem) => matches(problem, pattern)))
        .map((pattern) => `Expected in vain: ${pattern}`),
    ];
  }
}

function matches(problem: string, pattern: string | RegExp): boolean {
  return typeof pattern === 'string' ? problem.includes(pattern) : pattern.test(problem);
}
