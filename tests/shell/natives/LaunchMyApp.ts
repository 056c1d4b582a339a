import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** Pretends the native side of cordova-plugin-customurlscheme. On iOS, Cordova itself passes the links on. */
export class LaunchMyApp {
  /** The link with which Android started the application. */
  private startLink: string | undefined;

  constructor(
    private readonly platform: Platform,
    private readonly run: (script: string) => Promise<void>,
  ) {}

  checkIntent(): string {
    if (this.startLink) return this.startLink;
    throw 'App was not started via the launchmyapp URL scheme. Ignoring this errorcallback is the best approach.';
  }

  /** Called by the plugin's script when it delivers the link, so that a reloaded page doesn't get the link again. */
  clearIntent(): void {
    this.startLink = undefined;
  }

  /** Makes Android start the application with this link the next time. */
  startBy(link: string): void {
    this.startLink = link;
  }

  /** Opens the link as another application would, while this one runs. */
  open(link: string): Promise<void> {
    const call = `handleOpenURL(${JSON.stringify(link)})`;
    if (this.platform === 'android') return this.run(call);
    return this.run(`document.addEventListener('deviceready', () => { ${call}; })`);
  }
}
