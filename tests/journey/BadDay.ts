import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import type * as Core from '@/client/main';
import type { PretendPhone } from '../../demo/phone/PretendPhone';
import type { App } from './App';
import { prepareNextStep } from './arrivals';
import { type Errand, getSendButton } from './errands';
import { parametersOf, type Stop, visit } from './tour';
import { ANY_FATE, diceFor, type Exchange, FAILURES, type Fate, Weather } from './Weather';

declare const core: typeof Core;
declare const pretendPhone: PretendPhone;

/** The notice that `BadDay.begin` provokes. */
export const SERVER_ERROR = 'Internal error: Unknown server error';

const LOADING =
  '#refreshContainer, #fetchResultsContainer, .progressBarContainer:not(.progressBarHidden), .reloadPage';
const FAILURE =
  '.errorNotification:visible, .warningNotification:visible, .writeOutcome .waitingCircle:visible';

/** For the requests of a start: "fine" is more frequent than in `ANY_FATE`, so that all succeed now and then. */
const START_FATES: readonly Fate[] = [...ANY_FATE, 'fine', 'fine', 'fine'];
/** After this many tries to reach the home page, all goes well. After twice as many, the test fails. */
const TRIES = 8;

const isWrite = ({ request }: Exchange) => !request.startsWith('GET');
const isFailure = ({ fate }: Exchange) => FAILURES.includes(fate);

/** A hasty user of an Android phone, with a server that can't be relied on. The seed decides what both do. */
export class BadDay {
  private scene = '';

  private constructor(
    private readonly app: App,
    private readonly weather: Weather,
    private readonly seed: number,
  ) {}

  static async begin(app: App, seed: number): Promise<BadDay> {
    // The phone's request for a fingerprint would cover the page.
    await app.page.evaluate(() => core.Configuration.setBiometricType(null));
    const weather = await Weather.over(app.page);
    weather.turn('', ['error']);
    await app.beginToOpen('PUBLIC_REGISTRATION', { group: 'members' });
    await app.seeNotice(SERVER_ERROR);
    return new BadDay(app, weather, seed);
  }

  /** Opens the stop's page, taps at random entries there and on the next page, and goes back now and then. */
  async stroll(stop: Stop): Promise<void> {
    const { app, weather } = this;
    const dice = await this.setScene(stop);
    weather.turn(this.scene, dice.pick([ANY_FATE, ['thin']]));
    await weather.holdDuring(async () => {
      await app.beginToOpen(stop.from ?? stop.anchor, parametersOf(app, stop));
      if (dice.pick([true, false, false, false])) await this.pressBack();
    });
    await this.settle();
    for (let taps = 0; taps < 2; taps++) {
      const targets = await app.content.locator('.rowInfoLeft:visible, .menuList button:visible').all();
      if (targets.length === 0 || (await app.popup.count()) > 0) break;
      await weather.holdDuring(async () => {
        await this.tap(dice.pick(targets.slice(0, 6)), 2);
        if (dice.pick([true, false, false])) await this.pressBack();
      });
      await this.settle();
    }
    await weather.holdDuring(() => this.pressBack());
    await this.settle();
  }

  /** Restarts the application, and keeps trying until the home page is shown. */
  async arrive(username: string): Promise<void> {
    const { app, weather } = this;
    const turnWeather = (tries: number) => {
      this.scene = `Seed ${this.seed}, try ${tries} of ${username}`;
      weather.turn(this.scene, tries < TRIES ? START_FATES : ['fine']);
    };
    turnWeather(0);
    await app.restart();
    await this.settle();
    for (let tries = 1; (await this.getAnchor()) !== 'HOME'; tries++) {
      expect(tries, `The home page isn't reached. ${this.tell()}`).toBeLessThan(2 * TRIES);
      await app.page.evaluate(() => core.Configuration.setBiometricType(null));
      weather.clearUp();
      const button = await prepareNextStep(app, username);
      await this.settle();
      const before = await this.getAnchor();
      turnWeather(tries);
      await weather.holdDuring(async () => {
        await this.tap(button, 2);
        // Some seeds press Back nearly every time, and would never arrive.
        if (tries < TRIES && diceFor(this.scene).pick([true, false, false])) await this.pressBack();
      });
      await this.settle();
      const writes = weather.exchanges.filter(isWrite).map(({ request }) => request);
      expect.soft(writes, `Sent twice. ${this.tell()}`).toEqual([...new Set(writes)]);
      if (weather.exchanges.some(isFailure) && (await this.getAnchor()) === before)
        await this.expectFailure();
    }
  }

  /** Fills the form while all requests succeed, and saves it while they may fail. */
  async run(errand: Errand): Promise<void> {
    const { app, weather } = this;
    const dice = await this.setScene(errand);
    await visit(app, errand);
    await this.settle();
    const typed = await this.readInputs();
    const button = getSendButton(app, errand);
    const label = await button.innerText();
    const fate = dice.pick<Fate>([...FAILURES, 'fine', 'fine', 'late', 'thin']);
    const goesBack = dice.pick([true, false, false]);
    weather.turn(this.scene, dice.pick([ANY_FATE, FAILURES]), [fate]);
    await weather.holdDuring(async () => {
      await this.tap(button, 2);
      await expect.poll(() => weather.exchanges.some(isWrite), { message: this.scene }).toBe(true);
      await this.tap(button, 1);
      if (goesBack) await this.pressBack();
    }, true);
    await this.settle();

    const story = `${this.tell()}${goesBack ? ', Back' : ''}`;
    const [write, ...others] = weather.exchanges.filter(isWrite);
    expect
      .soft(
        others.filter((one) => one.request === write?.request),
        `Sent twice. ${story}`,
      )
      .toEqual([]);
    const isFormShown = (await app.button(label).count()) > 0 && (await this.getAnchor()) === errand.anchor;
    if (FAILURES.includes(fate)) {
      // A wizard whose response is lost shows the step at which the server is. Then nothing has failed for the user.
      const isMadeUpFor = errand.anchor === 'RUN_CUSTOM_WIZARD' && fate === 'lost';
      if (!isMadeUpFor || weather.exchanges.filter(isFailure).length > 1) await this.expectFailure();
      // The outcome of an earlier payment may still be there. It begins with its amount.
      const text = (await app.page.locator('body > :not(.announcement)').allInnerTexts()).join('\n');
      expect.soft(text, story).not.toMatch(/^(?!€ ).*(successful|has been)/m);
      if (goesBack) return;
      expect.soft(await this.getAnchor(), story).toBe(errand.anchor);
      // While the outcome of a payment is unknown, a message replaces the form, and there is no input to compare.
      if (isFormShown) expect.soft(await this.readInputs(), `The input is lost. ${story}`).toEqual(typed);
    } else if (isFormShown && (await app.page.locator(FAILURE).count()) > 0) {
      // The save has succeeded, but the page shows a failure. A user would tap again, which must not save a second
      // time.
      weather.clearUp();
      await this.tap(button, 1);
      await this.settle();
      expect.soft(weather.exchanges.filter(isWrite), `Saved again. ${story}`).toEqual([]);
    }
  }

  private async setScene({ anchor, from }: Stop) {
    const { app, weather } = this;
    weather.clearUp();
    await app.open(
      await app.page.evaluate(() => {
        // The menu may have been loaded again in bad weather, which leaves out permissions.
        core.Configuration.isMenuOutdated = true;
        return core.Configuration.getAuth()?.user ? 'HOME' : 'LOGIN';
      }),
    );
    await this.settle();
    this.scene = `Seed ${this.seed}, ${from ? `${from} to ` : ''}${anchor}`;
    return diceFor(this.scene);
  }

  /** A doubt about a write stays beside the message about what has failed after it. */
  private async expectFailure(): Promise<void> {
    const shown = await this.app.page.locator(FAILURE).count();
    const failures = this.weather.exchanges.filter(isFailure).length;
    expect.soft(shown, `The failure isn't shown. ${this.tell()}`).toBeGreaterThan(0);
    expect.soft(shown, `A failure is shown twice. ${this.tell()}`).toBeLessThanOrEqual(Math.min(failures, 2));
  }

  private tell(): string {
    return `${this.scene}: ${this.weather.exchanges.map(({ request, fate }) => `${request} ${fate}`).join(', ')}`;
  }

  /** Taps in spite of the loading bar, as a key can. A button that has disappeared meanwhile isn't tapped. */
  private tap(target: Locator, times: number): Promise<void> {
    return target.evaluateAll(([button]: HTMLElement[], count) => {
      for (let tap = 0; tap < count; tap++) {
        if (button?.checkVisibility()) button.click();
      }
    }, times);
  }

  /**
   * Presses Back once the page is idle or waits for a response. So the same page is open on a slow machine as on a fast
   * one.
   */
  private async pressBack(): Promise<void> {
    const isWaiting = async () => this.weather.open > 0 || (await this.findBusy()) === null;
    await expect.poll(isWaiting, { interval: 20, message: `Stays loading. ${this.tell()}` }).toBe(true);
    // On the first page, Back would leave the application.
    await this.app.page.evaluate(() => {
      if (core.shell().navigation.getPreviousAnchor()) pretendPhone.pressBack();
    });
  }

  private getAnchor() {
    return this.app.page.evaluate(() => core.shell().navigation.getCurrentAnchor());
  }

  /** What the user has typed, except for passwords: these have to be typed again after a failure. */
  private readInputs(): Promise<string[]> {
    return this.app.content
      .locator('input:not([type=password]), textarea, .editor')
      .evaluateAll((inputs: HTMLInputElement[]) => inputs.map((input) => input.value ?? input.innerHTML));
  }

  /** Waits until every request has its response, and no loading sign is on the screen. */
  private async settle(): Promise<void> {
    await expect
      .poll(() => this.findBusy(), { interval: 20, message: `Stays loading. ${this.tell()}` })
      .toBeNull();
  }

  private async findBusy(): Promise<string | null> {
    const { app, weather } = this;
    const asked = weather.exchanges.length;
    if (weather.open > 0) return 'a request';
    const busy = await app.page.evaluate(async (loading) => {
      await new Promise(requestAnimationFrame);
      if (core.shell().navigation.switching) return 'a page switch';
      // A long list keeps a loading sign at its end, which counts only when it is on the screen.
      const isSeen = (one: Element) => one.checkVisibility() && one.getBoundingClientRect().top < innerHeight;
      return [...document.querySelectorAll(loading)].find(isSeen)?.outerHTML.slice(0, 60);
    }, LOADING);
    return busy ?? (weather.exchanges.length > asked || weather.scripts.size > 0 ? 'a request' : null);
  }
}
