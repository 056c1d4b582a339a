import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** cordova-plugin-customurlscheme; on iOS the runtime itself brings the links. */
export class LaunchMyApp {
  /** That Android started the application with. */
  private startLink: string | undefined;

  constructor(
    private readonly platform: Platform,
    private readonly run: (script: string) => Promise<void>,
  ) {}

  checkIntent(): string {
    if (this.startLink) return this.startLink;
    throw 'App was not started via the launchmyapp URL scheme. Ignoring this errorcallback is the best approach.';
  }

  /** As the shell's setting wants it, the next page doesn't get the link again. */
  clearIntent(): void {
    this.startLink = undefined;
  }

  /** Before the next start on Android. */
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
