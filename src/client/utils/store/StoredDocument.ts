import { host } from '@/host/HostLibrary';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import { isFormerServer } from '@/rest/rootAddress';
import { isBlank } from '@/utils/MobileUtils';
import type { DataFile } from './DataFile';
import { pickTabValues, readTabValues, withoutSecrets, writeTabValues } from './tabValues';
import { toObject } from './values';

type Change = (data: JsonObject) => void;

/** A JSON object in memory, and the file in which it is stored. */
export class StoredDocument {
  data: JsonObject = {};
  readonly name: string;
  private wasRead = false;
  /**
   * The changes since the last save. They are applied again to what the file holds by then: it may have been read only
   * after them, and in a browser another tab may have changed it.
   */
  private unsaved: Change[] = [];

  constructor(
    private readonly file: DataFile,
    /** The properties that the file always has, with their values when unset. */
    private readonly unset: JsonObject,
    /** Whether the file's content has the current format, so that changes can be applied to it. */
    private readonly isCurrent: (data: JsonObject) => boolean = () => true,
    /** The document that names the server of these data, if they don't. */
    private readonly main: StoredDocument | null = null,
  ) {
    this.name = file.name;
    file.require(() => this.catchUp());
  }

  /**
   * If the file can't be read now, the application starts without its data. Nothing is written to the file until it
   * has been read.
   */
  async load(): Promise<void> {
    try {
      await this.catchUp(true);
    } catch {
      host.log(`The file ${this.file.name} can't be read now`);
    }
  }

  /** False if the file hasn't been read yet, so that its content is unknown. */
  isRead(): boolean {
    return this.wasRead;
  }

  change(change: Change): void {
    change(this.data);
    this.unsaved.push(change);
  }

  set(members: JsonObject): void {
    this.change((data) => Object.assign(data, members));
  }

  /** Resolves to whether the file holds the newest state. */
  async save(): Promise<boolean> {
    let written: readonly Change[] = [];
    const isSaved = await this.file.write(() => {
      if (!this.catchUpWithTabs()) {
        // The next page in this tab uses the other server.
        writeTabValues(this.name, {});
        return null;
      }
      written = [...this.unsaved];
      return this.splitForTab();
    });
    if (isSaved) this.unsaved = this.unsaved.filter((change) => !written.includes(change));
    return isSaved;
  }

  /** Saves a new secret, even if older data that the phone can't decrypt any more are lost by that. */
  saveSecret(): Promise<boolean> {
    this.file.renewLostKey();
    return this.save();
  }

  /** Whether the last save succeeded. */
  isSaved(): boolean {
    return this.file.isWritten();
  }

  /** The next save first saves the other document, and fails if that can't be saved. */
  saveAfter(other: StoredDocument): void {
    this.file.require(async () => {
      if (!(await other.save())) throw new Error('The other file comes first');
    });
  }

  /** @param first a document that starts anew, too: its old data must be gone before the new ones of this one are stored */
  startAnew(data: JsonObject, first?: StoredDocument): void {
    this.data = data;
    this.wasRead = true;
    this.unsaved = [];
    this.file.startAnew(first?.file);
  }

  /** Called in a browser when another tab has stored something. */
  refresh(): void {
    if (this.wasRead) this.catchUpWithTabs();
  }

  /**
   * Takes over what another tab has stored.
   * @returns false if that tab has changed to another server: this one then goes on with its own data, and stores nothing
   */
  private catchUpWithTabs(): boolean {
    if (this.main && !this.main.catchUpWithTabs()) return false;
    return this.file.catchUpWithTabs((text) => this.adopt(text));
  }

  private adopt(text: string): boolean {
    const data = toObject(JSONUtils.parse<unknown>(text, null));
    if (!data) return true;
    for (const change of this.unsaved) change(data);
    const { rootUrl = null } = this.data;
    if (rootUrl !== null && !isFormerServer(String(data.rootUrl), String(rootUrl))) return false;
    this.data = { ...data, ...pickTabValues({ ...this.unset, ...this.data }) };
    return true;
  }

  /** Returns the text for the file. In a browser, the values of the tab go to the tab's own storage. */
  private splitForTab(): string {
    const data = { ...this.unset, ...this.data };
    if (host.isMobile) return JSON.stringify(data);
    const shared = withoutSecrets(data);
    writeTabValues(this.name, document.hidden ? data : shared);
    return JSON.stringify(shared);
  }

  private async read(): Promise<JsonObject> {
    const text = await this.file.read();
    const value = JSONUtils.parse<unknown>(text, undefined);
    if (value === undefined && !isBlank(text)) this.file.setAside(text);
    return { ...toObject(value), ...(!host.isMobile && readTabValues(this.name)) };
  }

  /** @param converts the caller converts data of an older format, which is impossible once changes have been made */
  private async catchUp(converts = false): Promise<void> {
    if (this.wasRead) return;
    const data = await this.read();
    if (this.wasRead) return;
    if (!this.isCurrent(data) && (!converts || this.unsaved.length > 0)) {
      throw new Error('The next start carries these data over');
    }
    for (const change of this.unsaved) change(data);
    this.data = data;
    this.wasRead = true;
  }
}
