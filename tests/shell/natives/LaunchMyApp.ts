import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** cordova-plugin-customurlscheme; on iOS the runtime itself brings the links. */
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

  /** The shell is configured to call this, so that the next page doesn't get the link again. */
  clearIntent(): void {
    this.startLink = undefined;
  }

  /** Makes this link begin the next start on Android. */
  startBy(link: string): void {
    this.startLink = link;
  }

  /** Another application opens the link while this one runs. */
  open(link: string): Promise<void> {
    const call = `handleOpenURL(${JSON.stringify(link)})`;
    if (this.platform === 'android') return this.run(call);
    return this.run(`document.addEventListener('deviceready', () => { ${call}; })`);
  }
}
