import type { Platform } from '../../../demo/phone/PretendFileSystem';
import { Channel } from '../Channel';

/** The plugin that is built into Cordova. It reports pause and resume, and handles Android's back button. */
export class Application {
  isClosed = false;
  private overridesBack = false;
  /** The result of a plugin, such as the camera, that was in use when Android ended the application. */
  private pendingResult: { readonly service: string; readonly value: unknown } | undefined;
  private readonly events = new Channel(() => this.sendPendingResult());

  constructor(
    private readonly platform: Platform,
    private readonly run: (script: string) => Promise<void>,
  ) {}

  messageChannel(): Channel {
    return this.events;
  }

  show(): void {}

  overrideBackbutton(isOverridden: boolean): void {
    this.overridesBack = isOverridden;
  }

  loadUrl(url: string): Promise<void> {
    return this.run(`setTimeout(() => location.assign(${JSON.stringify(url)}))`);
  }

  exitApp(): void {
    this.isClosed = true;
  }

  // For tests: what the user does with the phone

  pause(): Promise<void> {
    return this.raise('pause');
  }

  resume(): Promise<void> {
    return this.raise('resume');
  }

  async pressBack(): Promise<void> {
    if (this.overridesBack) await this.raise('backbutton');
    else this.exitApp();
  }

  /** Makes the next start deliver this result of a plugin that was in use when Android ended the application. */
  endBehind(service: string, value: unknown): void {
    this.pendingResult = { service, value };
  }

  private async raise(action: string): Promise<void> {
    if (this.platform === 'android') this.events.send({ action });
    else await this.run(`cordova.fireDocumentEvent('${action}')`);
  }

  private sendPendingResult(): void {
    if (!this.pendingResult) return;
    const { service, value } = this.pendingResult;
    this.pendingResult = undefined;
    const pendingResult = { pluginServiceName: service, pluginStatus: 'OK' };
    this.events.send({ action: 'resume', pendingResult }, value);
  }
}
