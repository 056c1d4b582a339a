import type { BrowserContext, Page } from 'playwright-core';
import { MODELS } from '../../demo/phone/models';
import type { Platform } from '../../demo/phone/PretendFileSystem';
import type { Demonstration } from '../../demo/server/Demonstration';
import { TOWN_CENTRE } from '../../demo/server/town/people';
import { answerPage, connectBridge } from './bridge';
import { Channel } from './Channel';
import { Application } from './natives/Application';
import { BarcodeScanner } from './natives/BarcodeScanner';
import { BluetoothSerial } from './natives/BluetoothSerial';
import { Camera } from './natives/Camera';
import { Device } from './natives/Device';
import { File } from './natives/File';
import { FirebaseMessaging } from './natives/FirebaseMessaging';
import { Geolocation } from './natives/Geolocation';
import { InAppBrowser } from './natives/InAppBrowser';
import { Keyboard } from './natives/Keyboard';
import { LaunchMyApp } from './natives/LaunchMyApp';
import { MobilePlugin } from './natives/MobilePlugin';
import { NetworkStatus } from './natives/NetworkStatus';
import { NfcPlugin } from './natives/NfcPlugin';
import { PdfService } from './natives/PdfService';
import { SecureStorage } from './natives/SecureStorage';
import { SocialSharing } from './natives/SocialSharing';
import { SplashScreen } from './natives/SplashScreen';
import { TouchId } from './natives/TouchId';
import { readScripts } from './scripts';

type Action = (...values: unknown[]) => unknown;

/**
 * A phone that runs the real scripts of Cordova and of the published plugins. Only their native side is pretended: each
 * class of `natives/` responds as the native code of its plugin does, and holds the phone's state. Reloading the page
 * doesn't reset this state, as restarting an application doesn't reset a phone.
 */
export class Shell {
  readonly userAgent: string;
  readonly calls: { readonly service: string; readonly action: string; readonly values: unknown[] }[] = [];
  readonly application = new Application(this.platform, (script) => this.run(script));
  readonly bluetooth = new BluetoothSerial();
  readonly browser = new InAppBrowser();
  readonly file = new File(this.platform);
  readonly camera = new Camera(this.platform, this.file);
  readonly keyboard = new Keyboard();
  readonly links = new LaunchMyApp(this.platform, (script) => this.run(script));
  readonly messaging = new FirebaseMessaging(this.platform);
  readonly mobilePlugin = new MobilePlugin(this.platform);
  readonly network = new NetworkStatus();
  readonly nfc = new NfcPlugin(this.mobilePlugin.reader);
  readonly pdf = new PdfService(this.platform);
  readonly position = new Geolocation();
  readonly scanner = new BarcodeScanner();
  readonly secureStorage = new SecureStorage(this.platform);
  readonly sharing = new SocialSharing();
  readonly splashScreen = new SplashScreen();
  /** The native sides of the plugins, by the names that the scripts call. */
  private readonly services: Readonly<Record<string, object>>;
  private page: Page | undefined;

  constructor(
    readonly platform: Platform,
    version?: string,
  ) {
    const model = MODELS[platform](version);
    this.userAgent = model.userAgent;
    this.services = {
      BarcodeScanner: this.scanner,
      BluetoothSerial: this.bluetooth,
      Camera: this.camera,
      CDVIonicKeyboard: this.keyboard,
      CordovaSplashScreenPlugin: this.splashScreen,
      Console: { logLevel: () => {} },
      CoreAndroid: this.application,
      Device: new Device(model),
      File: this.file,
      FirebaseMessaging: this.messaging,
      Geolocation: this.position,
      InAppBrowser: this.browser,
      LaunchMyApp: this.links,
      LaunchScreen: this.splashScreen,
      MobilePlugin: this.mobilePlugin,
      NetworkStatus: this.network,
      NfcPlugin: this.nfc,
      PDFService: this.pdf,
      SecureStorage: this.secureStorage,
      SocialSharing: this.sharing,
      TouchID: new TouchId(platform),
    };
  }

  /** Gives all pages of the device the scripts of Cordova and its plugins, and connects these to the native side. */
  async install(device: BrowserContext, { faults }: Demonstration): Promise<void> {
    await device.exposeBinding('callNative', ({ page }, ...call: [string, string, string, string]) => {
      this.page = page;
      return this.call(...call);
    });
    await device.addInitScript(connectBridge, this.platform);
    // On Android the geolocation plugin leaves it to the web view to find the position, so the browser must know one.
    await device.grantPermissions(['geolocation']);
    await device.setGeolocation(TOWN_CENTRE);
    const body = readScripts(this.platform);
    faults.add({ path: '/cordova.js', times: 0, status: 200, contentType: 'text/javascript', body });
  }

  private async call(service: string, action: string, callbackId: string, given: string): Promise<void> {
    const values: unknown[] = JSON.parse(given);
    this.calls.push({ service, action, values });
    const native = this.services[service];
    const perform = native && (Reflect.get(native, action) as Action | undefined);
    if (!perform) throw new Error(`The shell's native side has no ${service}.${action}`);
    const answer = (isDone: boolean, staysOpen: boolean, ...values: unknown[]) =>
      this.run(answerPage, {
        callbackId,
        isDone,
        staysOpen,
        values: values.map((value) => this.pack(value)),
      });
    try {
      const value = await perform.apply(native, values);
      if (value instanceof Channel) value.open((...values) => answer(true, true, ...values));
      else await answer(true, false, value);
    } catch (error) {
      if (error instanceof Error) throw error;
      await answer(false, false, error);
    }
  }

  private pack(value: unknown): unknown {
    if (value instanceof Uint8Array) {
      return { CDVType: 'ArrayBuffer', data: Buffer.from(value).toString('base64') };
    }
    // Without a result, the native side of Cordova sends this value to the page.
    return value ?? (this.platform === 'android' ? 'OK' : null);
  }

  /** Runs a script in the page. If the page was closed or left meanwhile, this is no error. */
  private async run<Value>(script: string | ((value: Value) => void), value?: Value): Promise<void> {
    await this.page?.evaluate(script as string, value).catch((error) => {
      if (!/closed|destroyed|navigat/i.test(String(error))) throw error;
    });
  }
}
