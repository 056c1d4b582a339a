import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import type * as Core from '@/client/main';
import type { PretendPhone } from '../../demo/phone/PretendPhone';
import type { App } from './App';
import { type Errand, getSendButton } from './errands';
import { parametersOf, type Stop, visit } from './tour';
import { ANY_FATE, diceFor, type Exchange, FAILURES, type Fate, Weather } from './Weather';

declare const core: typeof Core;
declare const pretendPhone: PretendPhone;

/** Every bad day begins with it. */
export const SERVER_ERROR = 'Internal error: Unknown server error';

const LOADING =
  '#refreshContainer, #fetchResultsContainer, .progressBarContainer:not(.progressBarHidden), .reloadPage';
const FAILURE = '.errorNotification:visible, .warningNotification:visible';

const isWrite = ({ request }: Exchange) => !request.startsWith('GET');

/** A hasty user of an Android phone, with a server that can't be relied on. The seed decides what both do. */
export class BadDay {
  private scene = '';

  private constructor(
    private readonly app: App,
    private readonly weather: Weather,
    private readonly seed: number,
  ) {}

  static async begin(app: App, seed: number): Promise<BadDay> {
    // The phone's question for a finger would stand in the way.
    await app.page.evaluate(() => core.Configuration.setBiometricType(null));
    const weather = await Weather.over(app.page);
    weather.turn('', ['error']);
    await app.beginToOpen('ACCOUNTS');
    await app.seeNotice(SERVER_ERROR);
    return new BadDay(app, weather, seed);
  }

  /** Opens the stop's page and follows its taps as far as they lead, now and then going back. */
  async stroll(stop: Stop): Promise<void> {
    const { app, weather } = this;
    const dice = await this.setScene(stop);
    weather.turn(this.scene, dice.pick([ANY_FATE, ['thin']]));
    await app.beginToOpen(stop.from ?? stop.anchor, parametersOf(app, stop));
    if (dice.pick([true, false, false, false])) await this.pressBack();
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
    await this.pressBack();
    await this.settle();
  }

  /** Fills the form in fine weather, and saves it in bad. */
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
    });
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
      expect.soft(await app.page.locator(FAILURE).count(), `The failure isn't told. ${story}`).toBe(1);
      expect.soft(await app.page.locator('body').innerText(), story).not.toMatch(/successful|has been/);
      if (goesBack) return;
      expect.soft(await this.getAnchor(), story).toBe(errand.anchor);
      // Where money may have moved, the form makes way for what is known.
      if (isFormShown) expect.soft(await this.readInputs(), `Typed in vain. ${story}`).toEqual(typed);
    } else if (isFormShown && (await app.page.locator(FAILURE).count()) > 0) {
      // It looks as if it had failed: anybody would try again.
      weather.clearUp();
      await this.tap(button, 1);
      await this.settle();
      expect.soft(weather.exchanges.filter(isWrite), `Saved again. ${story}`).toEqual([]);
    }
  }

  private async setScene({ anchor, from }: Stop) {
    const { app, weather } = this;
    weather.clearUp();
    await app.open('HOME');
    await this.settle();
    this.scene = `Seed ${this.seed}, ${from ? `${from} to ` : ''}${anchor}`;
    return diceFor(this.scene);
  }

  private tell(): string {
    return `${this.scene}: ${this.weather.exchanges.map(({ request, fate }) => `${request} ${fate}`).join(', ')}`;
  }

  /** Past the loading bar, as a key or a second finger would get. What has gone meanwhile isn't tapped. */
  private tap(target: Locator, times: number): Promise<void> {
    return target.evaluateAll(([button]: HTMLElement[], count) => {
      for (let tap = 0; tap < count; tap++) if (button?.checkVisibility()) button.click();
    }, times);
  }

  /** But not out of the application. */
  private pressBack(): Promise<void> {
    return this.app.page.evaluate(() => {
      if (core.shell().navigation.getPreviousAnchor()) pretendPhone.pressBack();
    });
  }

  private getAnchor() {
    return this.app.page.evaluate(() => core.shell().navigation.getCurrentAnchor());
  }

  /** But for passwords, which are asked anew. */
  private readInputs(): Promise<string[]> {
    return this.app.content
      .locator('input:not([type=password]), textarea, .editor')
      .evaluateAll((inputs: HTMLInputElement[]) => inputs.map((input) => input.value ?? input.innerHTML));
  }

  /** Waits until every request has its answer, and nothing on the screen says that it loads. */
  private async settle(): Promise<void> {
    const { app, weather } = this;
    const findBusy = async () => {
      const asked = weather.exchanges.length;
      if (weather.open > 0) return 'a request';
      const busy = await app.page.evaluate(async (loading) => {
        await new Promise(requestAnimationFrame);
        if (core.shell().navigation.switching) return 'a page switch';
        // The end of a long list waits below the screen.
        const isSeen = (one: Element) =>
          one.checkVisibility() && one.getBoundingClientRect().top < innerHeight;
        return [...document.querySelectorAll(loading)].find(isSeen)?.outerHTML.slice(0, 60);
      }, LOADING);
      return busy ?? (weather.exchanges.length > asked ? 'a request' : null);
    };
    await expect.poll(findBusy, { interval: 20, message: `Stays loading. ${this.tell()}` }).toBeNull();
  }
}
