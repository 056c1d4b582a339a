import { expect } from 'vitest';
import type { App } from './App';

/** Presses of the tab key after which an element counts as out of reach. */
const MANY_TABS = 80;

/**
 * A user who sees nothing: works by keyboard, and hears which control, heading or dialog gets the focus, and what live
 * regions announce. Focusing a plain text isn't enough: where the text has replaced what had the focus, the reader has
 * moved to it without a word.
 */
export class ScreenReader {
  /** Announcements that the test hasn't asked for yet. */
  private announced: string[] = [];

  private constructor(private readonly app: App) {}

  static async start(app: App): Promise<ScreenReader> {
    const reader = new ScreenReader(app);
    await app.page.exposeFunction('announce', (text: string) => reader.announced.push(text));
    await app.page.evaluate(() => {
      const read = (region: Element) => {
        if (!region.checkVisibility() || region.closest('[inert], [aria-hidden=true]')) return '';
        const copy = region.cloneNode(true) as Element;
        // An alert in another region speaks for itself.
        for (const unread of copy.querySelectorAll('[hidden], [aria-hidden=true], [role=alert]'))
          unread.remove();
        return copy.textContent.trim();
      };
      const readAlerts = () =>
        new Map([...document.querySelectorAll('[role=alert]')].map((alert) => [alert, read(alert)]));
      let alerts = readAlerts();
      new MutationObserver((changes) => {
        const regions = changes.map(
          ({ target }) =>
            target instanceof Element && target.closest('[aria-live], [role=alert], [role=status]'),
        );
        const spoken = [...new Set(regions)].map(
          (region) => region && region.role !== 'alert' && read(region),
        );
        // Unlike other regions, an alert is spoken even if it is new on screen.
        const known = alerts;
        alerts = readAlerts();
        for (const [alert, text] of alerts) spoken.push(text !== known.get(alert) && text);
        for (const text of spoken) if (text) Reflect.get(window, 'announce')(text);
      }).observe(document.body, {
        childList: true,
        subtree: true,
        attributeFilter: ['hidden', 'inert', 'aria-hidden', 'role'],
      });
    });
    return reader;
  }

  /** The role and name of what has the focus, like `button "Next"`. */
  async getFocus(): Promise<string> {
    const focus = this.app.page.locator('*:focus');
    if ((await focus.count()) === 0) return '';
    const [line = ''] = (await focus.ariaSnapshot()).split('\n');
    return line.replace(/^- /, '');
  }

  /** Waits until this was announced, or has the focus. */
  async hear(text: string | RegExp): Promise<void> {
    await expect.poll(async () => [...this.announced, await this.hearFocus()].join('\n')).toMatch(text);
    this.announced = [];
  }

  /** Once nothing new comes, returns each announcement with this text and, if it has this text, what has the focus. */
  async hearAll(text: string): Promise<string[]> {
    await this.app.untilQuiet();
    // Results are announced a moment after they appear.
    await this.app.page.waitForTimeout(500);
    return [...this.announced.splice(0), await this.hearFocus()].filter((spoken) => spoken.includes(text));
  }

  /** What is spoken has a name, like `heading "Login"`. A plain text looks like `text: Gifts`. */
  private async hearFocus(): Promise<string> {
    const focus = await this.getFocus();
    return /^\w+ "/.test(focus) ? focus : '';
  }

  async moveTo(target: string | RegExp): Promise<void> {
    const passed: string[] = [];
    for (let tabs = 0; tabs < MANY_TABS; tabs++) {
      await this.app.page.keyboard.press('Tab');
      const focus = await this.getFocus();
      if (typeof target === 'string' ? focus.startsWith(target) : target.test(focus)) return;
      if (passed.includes(focus) && focus === passed[0]) break;
      passed.push(focus);
    }
    throw new Error(`The tab key doesn't reach ${target}, only:\n${passed.join('\n')}`);
  }

  async press(target: string | RegExp): Promise<void> {
    await this.moveTo(target);
    await this.app.page.keyboard.press('Enter');
  }

  async type(target: string | RegExp, text: string): Promise<void> {
    await this.moveTo(target);
    await this.app.page.keyboard.type(text);
  }
}
