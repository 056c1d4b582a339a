import { join } from 'node:path';
import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import type * as Core from '@/client/main';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { CardName } from '../../demo/phone/PretendCardReader';
import type { PretendPhone } from '../../demo/phone/PretendPhone';
import type { Demonstration } from '../../demo/server/Demonstration';
import { Shell } from '../shell/Shell';
import { SCREENSHOTS } from './devices';
import { untilAnswered, untilQuiet } from './quiet';
import { tap } from './taps';

declare const core: typeof Core;
declare const pretendPhone: PretendPhone;

type Text = string | RegExp;

/**
 * Makes the exports of the running application available as `core`. This is a string, because the test runner would
 * rewrite the `import` in a function.
 */
const REACH_CORE = `globalThis.core ?? import(document.querySelector('link[rel=modulepreload]').href)
  .then((core) => { globalThis.core = core; })`;

/** The running application, as its user handles it. Texts are matched whole, unless they are patterns. */
export class App {
  /** The one notice above the page or the popup. */
  readonly notice: Locator;
  readonly snackbar: Locator;
  readonly popup: Locator;
  readonly title: Locator;
  /** The page on screen, without the top bar and notices. */
  readonly content: Locator;
  /** The markers on a map. */
  readonly pins: Locator;
  private lastRequest: Demonstration['seen'][number] | undefined;

  constructor(
    readonly page: Page,
    readonly server: Demonstration,
    private readonly phone?: 'android' | 'ios' | Shell,
  ) {
    this.notice = page.locator('.pageNotificationText:visible');
    this.snackbar = page.locator('#snackbar');
    this.popup = page.getByRole('dialog');
    this.title = page.locator('.topBarTitle');
    this.pins = page.locator('.mapPin:not([aria-label^=Cluster])');
    this.content = page.locator('#scrollableContent > main');
  }

  /** Waits until the first page is shown. */
  async untilStarted(): Promise<void> {
    await this.page.locator('#scrollableContent > main > *').waitFor({ state: 'attached' });
    await this.page.evaluate(`Promise.resolve(${REACH_CORE}).then(() => {})`);
    await this.until();
  }

  /** Ends the application and starts it again. As on a real phone, the session is gone. */
  async restart(): Promise<void> {
    await this.page.evaluate(() =>
      Promise.all([core.Configuration.saveBackupData(), core.Configuration.saveNoBackupData()]),
    );
    await this.page.reload();
    await this.untilStarted();
  }

  /** Logs in from any page. Skips the offers to set up a fingerprint, a PIN or a trusted device. */
  async logIn(principal: string, password = '1234'): Promise<void> {
    let isQuiet = true;
    this.server.bank.views.userData.add(() => (isQuiet ? { pinPrompt: 0, trustedDevicePrompt: 0 } : {}));
    const biometricType = await this.page.evaluate(() => {
      const type = core.Configuration.getBiometricType();
      core.Configuration.setBiometricType(null);
      return type;
    });
    await this.openLogin();
    await this.submitLogin(principal, password);
    await this.untilLoggedIn();
    await this.page.evaluate((type) => core.Configuration.setBiometricType(type), biometricType);
    isQuiet = false;
  }

  /** Logs out whoever is logged in, and opens the login page. */
  async openLogin(): Promise<void> {
    await this.page.evaluate(() => {
      const { Configuration, shell } = core;
      if (Configuration.getAuth()?.user) shell().logout();
      else if (shell().navigation.getCurrentAnchor() !== 'LOGIN') shell().navigation.open('LOGIN');
    });
    await this.until('LOGIN');
  }

  /** Fills the login form on screen and sends it. If it shows another user, chooses "Add new user" first. */
  async submitLogin(principal: string, password = '1234'): Promise<void> {
    const [remembered] = await this.page.locator('.rememberedUser .principal').allTextContents();
    if (remembered !== undefined && remembered !== principal) {
      await this.tap('Select or remove user');
      await this.tap('Add new user');
    }
    const form = this.page.locator('.loginForm');
    if (remembered !== principal) await form.locator('.principalInput input').fill(principal);
    else if (await form.locator('#usePassword').isVisible()) await this.tap(form.locator('#usePassword'));
    const box = form.locator('.passwordWithEye');
    await box.fill(password);
    await box.press('Enter');
  }

  /** Taps "Continue with …" and, on the identity provider's site, an account or "Cancel", which leads back. */
  signInAtProvider(account: string): Promise<void> {
    return this.visitOutside(/^Continue with/, account);
  }

  /** Taps what opens another site, and returns the site's page. */
  async goOutside(target: Text | Locator): Promise<Page> {
    const [site] = await Promise.all([this.page.context().waitForEvent('page'), this.tap(target)]);
    return site;
  }

  /** Taps what opens another site, and there a button that leads back to the application. */
  async visitOutside(target: Text | Locator, choice: string): Promise<void> {
    const site = await this.goOutside(target);
    await Promise.all([site.waitForEvent('close'), site.getByRole('button', { name: choice }).click()]);
  }

  /** Waits for the page that follows the login page. */
  async untilLoggedIn(): Promise<void> {
    await this.page.waitForFunction(() => {
      const { navigation } = core.shell();
      const isRefused = document.querySelector('.pageNotificationContainer:not([hidden]) .errorNotification');
      return !navigation.switching && (navigation.getCurrentAnchor() !== 'LOGIN' || isRefused);
    });
    if (await this.page.evaluate(() => core.Configuration.getAuth()?.user)) return;
    throw new Error(`The login is refused: ${await this.notice.allInnerTexts()}`);
  }

  /** Makes the device a trusted one of this user, who is logged in, without the pages that activate it. */
  async trustDevice(username: string, id = '7'): Promise<void> {
    const key = `key of ${id}`;
    this.server.bank.members.get(username).trustedDevices.set(id, key);
    await this.page.evaluate((activation) => core.Configuration.setDeviceActivation(activation), {
      device: { id },
      key,
    });
  }

  /** Sets the largest text size, as the slider in the settings does. */
  chooseLargestText(): Promise<void> {
    return this.page.evaluate('core.Configuration.setScaleFactor(MAX_SCALE_FACTOR)');
  }

  /** Enters the address of a server on the page that asks for it. */
  async enterServer(address = this.server.address): Promise<void> {
    await this.fill('Server URL', address);
    await this.tap('Submit');
  }

  /** Opens a link through the pretend phone, as another application does. */
  openLink(link: string): Promise<void> {
    return this.onPhone((phone, address) => phone.openLink(address), link);
  }

  /** Makes the device the point of sale with this token. */
  async enterPointOfSale(token: string): Promise<void> {
    await this.page.evaluate((value) => {
      core.Configuration.setAccessClient('1', value.slice(0, 1), value.slice(1), null);
      core.Configuration.setPosMode(true);
      core.shell().navigation.reloadGeneralData();
    }, token);
    await this.until('HOME');
  }

  /** Opens a page as another page would, and waits until it is shown. */
  async open(anchor: MobilePageAnchor, parameters: Record<string, string | string[]> = {}): Promise<void> {
    await this.beginToOpen(anchor, parameters);
    await this.until(anchor);
  }

  /** Opens a page without waiting for it: for a page that is slow, fails, or leads on to another one. */
  beginToOpen(anchor: MobilePageAnchor, parameters: Record<string, string | string[]> = {}): Promise<void> {
    return this.page.evaluate(
      ([wanted, values]) => {
        const given = new core.Parameters();
        for (const [name, value] of Object.entries(values)) given.set(name, ...[value].flat());
        core.shell().navigation.open(wanted, given);
      },
      [anchor, parameters] as const,
    );
  }

  /** Hands a link to the running application directly, so that no pretend phone is needed. */
  followLink(link: string): Promise<unknown> {
    return this.page.evaluate(`handleOpenURL(${JSON.stringify(link)})`);
  }

  /** Opens a page that the journey's fixture has defined with `trialPages`, by its title. */
  openTrial(title: string): Promise<void> {
    return this.open('HELP', { trial: title });
  }

  /** Waits until the page of this anchor is shown; without an anchor, until no page is being opened. */
  async until(anchor?: MobilePageAnchor): Promise<void> {
    try {
      await this.page.waitForFunction((wanted) => {
        const { navigation } = core.shell();
        return !navigation.switching && (!wanted || navigation.getCurrentAnchor() === wanted);
      }, anchor);
    } catch (error) {
      const shown = await this.page.evaluate(() => core.shell().navigation.getCurrentAnchor());
      const notice = await this.notice.allInnerTexts();
      throw new Error(`${anchor ?? 'A page'} isn't shown. On screen: ${shown}. Notice: ${notice}. ${error}`);
    }
  }

  untilQuiet(): Promise<void> {
    return untilQuiet(this.page);
  }

  /** Waits until the user's device receives events: those that the bank sends earlier are lost. */
  async untilListening(username: string): Promise<void> {
    const { push, members } = this.server.bank;
    await expect.poll(() => push.isListening(members.get(username))).toBe(true);
  }

  /** A button of the popup if one is open, otherwise of the page. */
  button(name: Text): Locator {
    return this.inFront().getByRole('button', { name, exact: true });
  }

  /** A field of the popup if one is open, otherwise of the page. */
  field(label: Text): Locator {
    const labeled = this.inFront().getByLabel(label, { exact: true }).filter({ visible: true });
    // While a new view has the focus, it is named after its first text, which may be the label of its first field.
    return labeled.and(this.page.locator(':not(main > [role=group])'));
  }

  /** The first visible element with this text. */
  text(text: Text): Locator {
    const shown = this.page.getByText(text, { exact: true }).filter({ visible: true });
    return shown.and(this.page.locator(':not(.announcement)')).first();
  }

  /** Taps the button of this name, or else whatever shows this text: a row, a link, an option. */
  async tap(target: Text | Locator): Promise<void> {
    await tap(typeof target === 'string' || target instanceof RegExp ? await this.find(target) : target);
  }

  /** Taps these buttons one after the other, such as the keys of a keypad. */
  async press(...keys: Text[]): Promise<void> {
    for (const key of keys) await this.tap(key);
  }

  /** The texts of the page's buttons, from the top down. */
  buttons(): Promise<string[]> {
    return this.content.getByRole('button').allInnerTexts();
  }

  /** Opens a selection, taps these of its options and confirms them. */
  async choose(field: Text | Locator, ...options: Text[]): Promise<void> {
    // If a selection is part of a composite field, the group around it has the same label, and is found first.
    await this.tap(typeof field === 'string' || field instanceof RegExp ? this.field(field).last() : field);
    for (const option of options) await this.tap(option);
    await this.tap('Confirm');
  }

  /** The query of the last request to this path. */
  lastQuery(path: string): Record<string, string> {
    const url = this.server.seen.filter(({ url }) => url.startsWith(`/api${path}?`)).at(-1)?.url ?? '';
    return Object.fromEntries(new URLSearchParams(url.split('?')[1]));
  }

  /** Where a tap leads, like "MAKE_PAYMENT?id=7", without going there. */
  async destinationOf(target: Text | Locator): Promise<string> {
    const trap = await this.trapNextPage();
    await this.tap(target);
    return trap.evaluate(({ destination }) => destination);
  }

  /** Where the taps of this action lead without any request, without going there; null if they open no page. */
  async destinationAfter(action: () => Promise<unknown>): Promise<string | null> {
    const trap = await this.trapNextPage();
    await action();
    return trap.evaluate(({ destination, release }) => {
      release();
      return Promise.race([destination, null]);
    });
  }

  fill(label: Text, value: string): Promise<void> {
    return this.field(label).fill(value);
  }

  /** The labels of the inputs that are marked as invalid. */
  markedFields(): Promise<(string | null | undefined)[]> {
    const inputs = this.content.locator('input[aria-invalid=true]:visible');
    return inputs.evaluateAll((all) =>
      all.map((input) => input.closest('.hasTitle')?.querySelector('.fieldLabel')?.textContent),
    );
  }

  /** Taps "Add image" and chooses this file. */
  async addImage(name: string, buffer: Buffer): Promise<void> {
    const [chooser] = await Promise.all([this.page.waitForEvent('filechooser'), this.tap('Add image')]);
    await chooser.setFiles({ name, buffer, mimeType: name.endsWith('png') ? 'image/png' : 'image/jpeg' });
  }

  /** Uploads a picture of the screen, and waits until the server has it. */
  async chooseImage(): Promise<void> {
    const buffer = await this.page.screenshot({ clip: { x: 0, y: 0, width: 64, height: 64 } });
    await Promise.all([
      this.page.waitForResponse((answer) => answer.url().includes('/images/temp') && answer.status() === 201),
      this.addImage('picture.png', buffer),
    ]);
  }

  /** Waits until all these texts are on the screen. */
  async see(...texts: Text[]): Promise<void> {
    for (const text of texts) await this.text(text).waitFor();
  }

  /** Waits for a notice that holds this text, and for what the page loads behind it. */
  async seeNotice(text: Text): Promise<void> {
    await expect.poll(async () => (await this.notice.allInnerTexts()).join()).toMatch(text);
    await untilAnswered(this.page);
  }

  /** Presses Android's own back button, or else the one in the top bar, and waits for the page that it leads to. */
  async back(): Promise<void> {
    await this.until();
    if (this.phone instanceof Shell && this.isAndroid) await this.phone.application.pressBack();
    else if (this.isAndroid) await this.page.evaluate(() => pretendPhone.pressBack());
    else await tap(this.page.locator('#topBar').getByRole('button', { name: 'Back', exact: true }));
    await this.until();
  }

  /**
   * The requests since the start or the last call, like "GET /self/accounts". Waits until those in flight have their
   * responses.
   */
  async requests({ withQuery = false, withCredentials = false } = {}): Promise<string[]> {
    await this.untilQuiet();
    const { seen } = this.server;
    const fresh = seen.slice(this.lastRequest ? seen.indexOf(this.lastRequest) + 1 : 0);
    this.lastRequest = seen[seen.length - 1];
    // Leave out the requests that come at varying times: for a phone's push token, and for pictures.
    return fresh
      .filter(
        ({ method, url }) => /^\/api\/(?!firebase\/|images\/content\/)/.test(url) && method !== 'OPTIONS',
      )
      .map(({ method, url, headers }) => {
        const request = `${method} ${(withQuery ? url : url.replace(/\?.*/, '')).slice(4)}`;
        const asker = headers['session-token'] ? 'as member' : (headers['access-client-token'] ?? 'as guest');
        return withCredentials ? `${request} ${asker}` : request;
      });
  }

  /** The bodies of all requests with this method and path, such as "POST /self/payments". JSON is parsed. */
  sent(request: string): unknown[] {
    return this.server.seen
      .filter(({ method, url }) => `${method} ${url.slice(4).replace(/\?.*/, '')}` === request)
      .map(({ body }) => (/^[[{]/.test(body) ? JSON.parse(body) : body));
  }

  /** Calls a function with the pretend phone. It runs in the browser, so it can't use variables of the test. */
  async onPhone<Result>(action: (phone: PretendPhone, value: string) => Result, value = ''): Promise<Result> {
    const phone = await this.page.evaluateHandle(() => pretendPhone);
    return phone.evaluate(action, value);
  }

  /** The calls to the phone's plugins that contain this name, as text. */
  phoneCalls(name = ''): Promise<string> {
    return this.onPhone(
      ({ calls }, part) => JSON.stringify(calls.filter((call) => JSON.stringify(call).includes(part))),
      name,
    );
  }

  /** Taps a button of the phone's own dialogs, such as those for a fingerprint, for Bluetooth or for a text to scan. */
  async tapOnPhone(name: string): Promise<void> {
    await this.tap(this.page.locator('#pretendPhone').getByRole('button', { name, exact: true }));
  }

  /** Makes the open scanner of the pretend phone find a code with this text. */
  async scan(text: string): Promise<void> {
    await this.page.getByLabel('Text of the code').fill(text);
    await this.tapOnPhone('Scan');
  }

  /**
   * Waits until the application listens for a card, and holds this one to the pretend phone.
   * @param commands how many commands the card answers before it is taken away
   */
  async holdCard(name: CardName, commands?: number): Promise<void> {
    await this.page.locator('#pretendPhone .listening').waitFor({ state: 'attached' });
    await this.page.evaluate(([card, count]) => void pretendPhone.holdCard(card, count), [
      name,
      commands,
    ] as const);
  }

  /** Takes a screenshot, but only when the environment variable SCREENSHOTS names a folder. */
  async screenshot(name: string): Promise<void> {
    if (!SCREENSHOTS) return;
    await this.page.screenshot({ path: join(SCREENSHOTS, `${name}.png`), animations: 'disabled' });
  }

  private get isAndroid(): boolean {
    return (this.phone instanceof Shell ? this.phone.platform : this.phone) === 'android';
  }

  /** Keeps the next page from being opened, and tells which it is. */
  private trapNextPage() {
    return this.page.evaluateHandle(() => {
      const { navigation } = core.shell();
      const { openWithParameters } = navigation;
      const release = () => Object.assign(navigation, { openWithParameters });
      const destination = new Promise<string>((resolve) => {
        navigation.openWithParameters = (anchor, parameters) => {
          release();
          resolve([anchor, parameters?.toQueryString()].filter(Boolean).join('?'));
        };
      });
      return { destination, release };
    });
  }

  private async find(text: Text): Promise<Locator> {
    const button = this.button(text);
    const shown = this.inFront().getByText(text, { exact: true }).filter({ visible: true });
    // A title often says the same as the button below it.
    const other = shown.and(this.page.locator(':not(.topBarTitle)'));
    await button.or(other).first().waitFor();
    return ((await button.count()) > 0 ? button : other).first();
  }

  private inFront(): Locator {
    return this.popup.or(this.page.locator('body:not(:has([role=dialog]:visible))'));
  }
}
