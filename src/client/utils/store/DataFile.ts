import { host } from '@/host/HostLibrary';
import { askHost } from './askHost';
import { dropLostKey, seal, UnreadableText, unseal } from './cipher';

/** The one file of versions that kept everything together. */
export const OLD_ITEM = 'fileData';

/** Ends the name under which texts are kept that nobody could read. */
const UNREADABLE = '-unreadable';

export interface DataFileOptions {
  /** Whether the phone's backups may take the file along; the other one is encrypted. */
  readonly backup: boolean;
}

/** Reads and replaces the text of a data file: on a phone a real one, in a browser an item of the local storage. */
export class DataFile {
  private readonly backup: boolean;
  /** The text that the file is known to hold: it isn't written again. */
  private held: string | null = null;
  private next: (() => string) | null = null;
  private writing: Promise<boolean> | null = null;
  private hasFailed = false;
  private steps: (() => Promise<void>)[] = [];

  constructor(
    readonly name: string,
    options: DataFileOptions,
  ) {
    this.backup = options.backup;
  }

  /** Fails when the text can't be read now. What nobody will ever read is set aside and counts as empty. */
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
   * Replaces the text. While a write runs, only the newest text waits: older ones are skipped.
   * Answers whether the last text of the row arrived.
   */
  write(getText: () => string): Promise<boolean> {
    this.next = getText;
    this.writing ??= this.writeAll();
    return this.writing;
  }

  /** Whether the last write arrived. */
  isWritten(): boolean {
    return !this.hasFailed;
  }

  /** Something that must have succeeded before the file is written again; each write tries until it has. */
  require(step: () => Promise<void>): void {
    this.steps.push(step);
  }

  /** Before the next write, a key that can't be read any more gives way to a new one, and what it encrypted is lost. */
  renewLostKey(): void {
    this.steps.unshift(async () => {
      if (await dropLostKey().catch(() => false)) this.held = null;
    });
  }

  /** Nothing of the old text matters any more, whether it could be read or not. */
  startAnew(): void {
    this.held = null;
    this.steps = host.isMobile ? [() => this.store('', UNREADABLE)] : [];
  }

  /** Keeps a text under a second name before the first write replaces it. */
  setAside(text: string): void {
    this.require(() => this.store(text, UNREADABLE));
  }

  private async writeAll(): Promise<boolean> {
    // What changes in one go is written once, and before the page could go.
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
        await this.replace(getText());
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
    this.held = null;
    await this.store(text);
    this.held = text;
  }

  private async load(): Promise<string> {
    if (host.isMobile) {
      const text = await askHost((callback) => host.loadFileData(this.backup, `${this.name}.txt`, callback));
      // The other file may still be a plain text, which the first write encrypts.
      if (this.backup) this.held = text;
      return text;
    }
    const items = host.getLocalStorage();
    this.held = items.getItem(this.name);
    return this.held || items.getItem(OLD_ITEM) || '';
  }

  private async store(text: string, suffix = ''): Promise<void> {
    const name = this.name + suffix;
    if (!host.isMobile) return host.getLocalStorage().setItem(name, text);
    const content = this.backup ? text : await seal(text);
    await askHost((callback) => host.setFileData(this.backup, `${name}.txt`, content, callback));
  }
}
