import { host } from '@/host/HostLibrary';
import { askHost } from './askHost';
import { canKeepSecrets, dropLostKey, isSealed, seal, UnreadableText, unseal } from './cipher';

/** The item of the local storage in which old versions kept all data together. */
export const OLD_ITEM = 'fileData';

/** The suffix of the file that keeps a text which couldn't be read. */
const UNREADABLE = '-unreadable';

export interface DataFileOptions {
  /** Whether the phone's backups may include the file. If not, the file is encrypted. */
  readonly backup: boolean;
}

/** Reads and replaces the text of a data file: a real file on a phone, an item of the local storage in a browser. */
export class DataFile {
  private readonly backup: boolean;
  /** The text that the file is known to hold, so that the same text isn't written again, and one of another tab is seen. */
  private held: string | null = null;
  /** Whether an old version has stored a text that must be encrypted as it is. */
  private isExposed = false;
  private next: (() => string | null) | null = null;
  private writing: Promise<boolean> | null = null;
  private hasFailed = false;
  private steps: (() => Promise<void>)[] = [];

  constructor(
    readonly name: string,
    options: DataFileOptions,
  ) {
    this.backup = options.backup;
  }

  /** Throws if the text can't be read now. A text that can never be read again is set aside, and counts as empty. */
  async read(): Promise<string> {
    const text = await this.load();
    try {
      return this.backup ? text : await unseal(text);
    } catch (error) {
      if (!(error instanceof UnreadableText)) throw error;
      this.setAside(text);
      return '';
    }
  }

  /**
   * Replaces the text, unless `getText` returns null. While a write is in progress, only the newest text waits: older
   * ones are skipped. Resolves to whether the newest text was written.
   */
  write(getText: () => string | null): Promise<boolean> {
    this.next = getText;
    this.writing ??= this.writeAll();
    return this.writing;
  }

  /** Whether the last write succeeded. */
  isWritten(): boolean {
    return !this.hasFailed;
  }

  /** Adds a step that must succeed before the file is written again. Each write retries the step until it does. */
  require(step: () => Promise<void>): void {
    this.steps.push(step);
  }

  /**
   * Before the next write, removes the encryption key if the phone can't read it any more. The write then creates a new
   * key. All data that were encrypted with the old one are lost.
   */
  renewLostKey(): void {
    this.steps.unshift(async () => {
      if (await dropLostKey().catch(() => false)) this.held = null;
    });
  }

  /**
   * Calls `adopt` if another tab of the browser has replaced the text since this one read or wrote it.
   * @returns false if `adopt` has refused that text, which this tab then must not replace
   */
  catchUpWithTabs(adopt: (text: string) => boolean): boolean {
    const text = this.readItem();
    if (text === null || text === this.held) return true;
    if (!adopt(text)) return false;
    this.held = text;
    return true;
  }

  /**
   * Makes the next write replace the file's old text, even if that couldn't be read. On a phone, the write first empties an
   * encrypted file, and the second file, in which `setAside` saves an old text.
   * @param first on a phone, this other file must have been emptied by then
   */
  startAnew(first?: DataFile): void {
    this.held = this.readItem();
    this.steps = [];
    this.isExposed = false;
    if (!host.isMobile) return;
    for (const suffix of this.backup ? [UNREADABLE] : ['', UNREADABLE])
      this.require(() => this.store('', suffix));
    this.require(async () => {
      await first?.writing;
      if (first?.steps.length) throw new Error('The other file comes first');
    });
  }

  /** Saves the file's old text under a second name before the next write replaces it. */
  setAside(text: string): void {
    this.require(() => this.store(text, UNREADABLE));
  }

  private async writeAll(): Promise<boolean> {
    // Wait until the running event handler has made all its changes, to write them together. A timer would be too late:
    // the page could be closed before it runs.
    await Promise.resolve();
    while (this.next) {
      const getText = this.next;
      this.next = null;
      try {
        while (this.steps[0]) {
          const step = this.steps[0];
          await step();
          if (this.steps[0] === step) this.steps.shift();
        }
        const text = getText();
        if (text !== null) await this.replace(text);
        this.hasFailed = false;
      } catch {
        this.hasFailed = true;
        host.log(`The file ${this.name} couldn't be written`);
      }
    }
    this.writing = null;
    return this.isWritten();
  }

  private async replace(text: string): Promise<void> {
    if (text === this.held) return;
    // A browser that refuses the text goes on holding the old one.
    if (host.isMobile) this.held = null;
    await this.store(text);
    // A browser that keeps the text in a cookie may have cut it.
    this.held = host.isMobile ? text : this.readItem();
  }

  /** Null on a phone. */
  private readItem(): string | null {
    return host.isMobile ? null : host.getLocalStorage().getItem(this.name);
  }

  private async load(): Promise<string> {
    if (host.isMobile) {
      const text = await askHost((callback) => host.loadFileData(this.backup, `${this.name}.txt`, callback));
      // An old version may have stored the text of the encrypted file unencrypted. With `held` unset, the first write
      // replaces it even if the text is the same.
      if (this.backup) this.held = text;
      else this.isExposed = text !== '' && !isSealed(text);
      return text;
    }
    this.held = this.readItem();
    return this.held || host.getLocalStorage().getItem(OLD_ITEM) || '';
  }

  private async store(text: string, suffix = ''): Promise<void> {
    const name = this.name + suffix;
    if (!host.isMobile) {
      const storage = host.getLocalStorage();
      const former = storage.getItem(name);
      if (storage.setItem(name, text)) return;
      // Otherwise, `getItem` would return the refused text, and never what another tab stores.
      if (former === null) storage.removeItem(name);
      else storage.setItem(name, former);
      throw new Error('The local storage is full');
    }
    // A file can be emptied even while the phone's key store refuses.
    const content = this.backup || text === '' ? text : await this.protect(text);
    await askHost((callback) => host.setFileData(this.backup, `${name}.txt`, content, callback));
    if (isSealed(content)) this.isExposed = false;
  }

  /**
   * Encrypts the text. If a phone without a screen lock holds the former text unencrypted, the new one replaces it
   * unencrypted, too: otherwise the secrets that were removed since then would stay there.
   */
  private async protect(text: string): Promise<string> {
    try {
      return await seal(text);
    } catch (error) {
      if (this.isExposed && !(await canKeepSecrets())) return text;
      throw error;
    }
  }
}
