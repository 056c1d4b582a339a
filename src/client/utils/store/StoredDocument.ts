import { host } from '@/host/HostLibrary';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import { isBlank } from '@/utils/MobileUtils';
import type { DataFile } from './DataFile';
import { toObject } from './values';

type Change = (data: JsonObject) => void;

/** A JSON object in memory, and the file in which it is stored. */
export class StoredDocument {
  data: JsonObject = {};
  /** The changes made before the file was read, which are then applied to its data; null once it has been read. */
  private missed: Change[] | null = [];

  constructor(
    private readonly file: DataFile,
    /** The properties that the file always has, with their values when unset. */
    private readonly unset: JsonObject,
    /** Whether the file's content has the current format, so that changes can be applied to it. */
    private readonly isCurrent: (data: JsonObject) => boolean = () => true,
  ) {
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
    return this.missed === null;
  }

  change(change: Change): void {
    change(this.data);
    this.missed?.push(change);
  }

  /** Resolves to whether the file holds the newest state. */
  save(): Promise<boolean> {
    return this.file.write(() => JSON.stringify({ ...this.unset, ...this.data }));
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

  startAnew(data: JsonObject): void {
    this.data = data;
    this.missed = null;
    this.file.startAnew();
  }

  private async read(): Promise<JsonObject> {
    const text = await this.file.read();
    const value = JSONUtils.parse<unknown>(text, undefined);
    if (value === undefined && !isBlank(text)) this.file.setAside(text);
    return toObject(value) ?? {};
  }

  /** @param converts the caller converts data of an older format, which is impossible once changes have been made */
  private async catchUp(converts = false): Promise<void> {
    const { missed } = this;
    if (!missed) return;
    const data = await this.read();
    if (this.missed !== missed) return;
    if (!this.isCurrent(data) && (!converts || missed.length > 0)) {
      throw new Error('The next start carries these data over');
    }
    for (const change of missed) change(data);
    this.data = data;
    this.missed = null;
  }
}
