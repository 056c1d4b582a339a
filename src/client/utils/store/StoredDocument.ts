import { host } from '@/host/HostLibrary';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import { isBlank } from '@/utils/MobileUtils';
import type { DataFile } from './DataFile';
import { toObject } from './values';

type Change = (data: JsonObject) => void;

/** A JSON object in memory and the file that keeps it. */
export class StoredDocument {
  data: JsonObject = {};
  /** What this run changed while the file couldn't be read; null as long as nothing is missing. */
  private missed: Change[] | null = null;

  constructor(
    private readonly file: DataFile,
    /** Members that the file always holds. */
    private readonly unset: JsonObject,
    /** Whether the content has today's form, so that changes of this run fit on it. */
    private readonly isCurrent: (data: JsonObject) => boolean = () => true,
  ) {}

  /** A file that can't be read now stays untouched until it could be read, and the run starts without it. */
  async load(): Promise<void> {
    try {
      this.data = await this.read();
    } catch {
      host.log(`The file ${this.file.name} can't be read now`);
      this.data = {};
      const missed: Change[] = [];
      this.missed = missed;
      this.file.require(() => this.catchUp(missed));
    }
  }

  /** False while nobody knows what the file holds. */
  isRead(): boolean {
    return this.missed === null;
  }

  change(change: Change): void {
    change(this.data);
    this.missed?.push(change);
  }

  /** Answers whether the file holds the newest state. */
  save(): Promise<boolean> {
    return this.file.write(() => JSON.stringify({ ...this.unset, ...this.data }));
  }

  /** For something new that is worth more than what the phone can't decrypt any more. */
  saveSecret(): Promise<boolean> {
    this.file.renewLostKey();
    return this.save();
  }

  /** Whether the last save arrived. */
  isSaved(): boolean {
    return this.file.isWritten();
  }

  /** Another document's file has to hold its newest state first. */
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

  private async catchUp(missed: Change[]): Promise<void> {
    const data = await this.read();
    if (this.missed !== missed) return;
    if (!this.isCurrent(data)) throw new Error('The next start carries these data over');
    for (const change of missed) change(data);
    this.data = data;
    this.missed = null;
  }
}
