import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { Content } from '../http/Reply';
import { found, unprocessable } from '../http/refusals';
import type { Bank } from './Bank';
import type { Member } from './Members';

export const MAX_UPLOAD_SIZE = 5_242_880;

export interface StoredContent extends Content {
  readonly id: string;
  readonly name: string;
  /** Absent for the system's files, and for those that a guest uploaded. */
  readonly owner?: Member;
  readonly isOfGuest: boolean;
  /** The file as responses describe it. */
  readonly view: StoredFile;
}

/** Keeps uploaded files. A bank has one store for pictures, and one for other files. */
export class FileStore {
  private readonly stored = new Map<string, StoredContent>();

  constructor(
    private readonly bank: Bank,
    private readonly entityType: string,
    private readonly urlOf?: (id: string) => string,
  ) {}

  add(name: string, { contentType, content }: Content, owner?: Member, isOfGuest = false): StoredContent {
    const id = this.bank.nextId();
    const view = { id, name, contentType, length: Buffer.byteLength(content), url: this.urlOf?.(id) };
    const file = { id, name, contentType, content, owner, isOfGuest, view };
    this.stored.set(id, file);
    return file;
  }

  /** Stores an uploaded file; refuses a missing one and one that is too large. */
  async upload(file: File | null, owner?: Member): Promise<StoredContent> {
    if (!file) throw unprocessable('missingParameter');
    if (file.size > MAX_UPLOAD_SIZE) throw unprocessable('fileUploadSize', { maxFileSize: MAX_UPLOAD_SIZE });
    const content = Buffer.from(await file.arrayBuffer());
    return this.add(
      file.name,
      { contentType: file.type || 'application/octet-stream', content },
      owner,
      !owner,
    );
  }

  find(id: string): StoredContent | undefined {
    return this.stored.get(id);
  }

  get(id: string): StoredContent {
    return found(this.find(id), this.entityType);
  }

  /** Describes the files with these ids for a response. Deleted files are left out. */
  views(ids: readonly string[]): StoredFile[] {
    return ids.flatMap((id) => this.find(id)?.view ?? []);
  }

  remove(id: string): void {
    this.stored.delete(id);
  }
}
