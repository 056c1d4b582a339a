import type {
  DirectoryEntry,
  FileEntry,
  FilePlugin,
  FileWriter,
  StorageLocations,
} from '@/host/device/files';
import { toBytes } from '@/utils/bytes';

export type Platform = 'android' | 'ios';

export type Ask = <T>(
  name: string,
  values: readonly unknown[],
  done: (value: T) => void,
  failed: (error: unknown) => void,
  perform: () => T | Promise<T>,
) => void;

/** The error codes of the file plugin. */
const NOT_FOUND = { code: 1 };
const ENCODING = { code: 5 };
const NO_MODIFICATION_ALLOWED = { code: 6 };
const INVALID_MODIFICATION = { code: 9 };
const QUOTA_EXCEEDED = { code: 10 };

const ANDROID_DATA = 'file:///data/user/0/org.tesmar.mobile/files/';
const ANDROID_CARD = 'file:///storage/emulated/0/';
const IOS_DATA = 'file:///var/mobile/Containers/Data/Application/pretend/';

const LOCATIONS: Record<Platform, StorageLocations & { readonly persistentRoot: string }> = {
  android: {
    persistentRoot: `${ANDROID_DATA}files/`,
    dataDirectory: ANDROID_DATA,
    externalRootDirectory: ANDROID_CARD,
    externalDataDirectory: `${ANDROID_CARD}Android/data/org.tesmar.mobile/files/`,
    documentsDirectory: '',
  },
  ios: {
    persistentRoot: `${IOS_DATA}Documents/`,
    dataDirectory: `${IOS_DATA}Library/NoCloud/`,
    externalRootDirectory: '',
    externalDataDirectory: '',
    documentsDirectory: `${IOS_DATA}Documents/`,
  },
};

interface PretendDirectory extends DirectoryEntry {
  readonly url: string;
}

/** Pretends the file plugin. All files are kept in one object, by their URLs. */
export class PretendFileSystem {
  readonly locations: (typeof LOCATIONS)[Platform];
  /**
   * What goes wrong with the next write. After a write that stops halfway, later changes stay pending, as if the
   * battery were empty.
   */
  nextWrite: 'fails' | 'stops halfway' | null = null;
  /** Only the first half of each write still fits. */
  diskFull = false;
  /** How many more changes are made before the battery is empty. Later changes stay pending. */
  changesLeft = Number.POSITIVE_INFINITY;

  constructor(
    private readonly platform: Platform,
    /** The contents by URL. Each character stands for one byte. */
    private readonly files: Record<string, string>,
    private readonly ask: Ask,
    private readonly save: () => void,
  ) {
    this.locations = LOCATIONS[platform];
  }

  readonly plugin: Omit<FilePlugin, 'cordova'> = {
    requestFileSystem: (type, size, done, failed) =>
      this.ask('file.requestFileSystem', [type, size], done, failed, () => ({
        root: this.directory(this.locations.persistentRoot),
      })),
    resolveLocalFileSystemURL: (url, done, failed) =>
      this.ask('file.resolveLocalFileSystemURL', [url], done, failed, () => {
        if (!url) throw ENCODING;
        return { ...this.directory(url), ...this.file(url) };
      }),
  };

  /** The names of all files. */
  list(): string[] {
    return Object.keys(this.files).map(nameOf);
  }

  /** The content of the file with that name or URL, as text; null when there is no such file. */
  read(file: string): string | null {
    const found = Object.entries(this.files).find(([url]) => url === file || nameOf(url) === file);
    return found ? new TextDecoder().decode(toBytes(found[1])) : null;
  }

  /** Creates a file as another application would. */
  put(url: string, content: string): void {
    this.files[url] = content;
    this.save();
  }

  private change(action: () => void): Promise<void> {
    if (this.changesLeft <= 0) return new Promise(() => {});
    this.changesLeft -= 1;
    action();
    this.save();
    return Promise.resolve();
  }

  private contentOf(url: string): string {
    const content = this.files[url];
    if (content === undefined) throw NOT_FOUND;
    return content;
  }

  private directory(address: string): PretendDirectory {
    const url = address.replace(/\/?$/, '/');
    return {
      url,
      getFile: (name, flags, done, failed) =>
        this.ask('file.getFile', [url + name, flags], done, failed, async () => {
          if (/[:/\\]/.test(name)) throw ENCODING;
          if (new TextEncoder().encode(name).length > 255) throw INVALID_MODIFICATION;
          if (this.files[url + name] === undefined) {
            if (!flags.create) throw NOT_FOUND;
            await this.change(() => {
              this.files[url + name] = '';
            });
          }
          return this.file(url + name);
        }),
      getDirectory: (name, flags, done, failed) =>
        this.ask('file.getDirectory', [url + name, flags], done, failed, () => this.directory(url + name)),
    };
  }

  private file(url: string): FileEntry {
    const name = nameOf(url);
    return {
      name,
      file: (done, failed) =>
        this.ask('file.file', [url], done, failed, () => new File([toBytes(this.contentOf(url))], name)),
      createWriter: (done, failed) =>
        this.ask('file.createWriter', [url], done, failed, () => {
          this.contentOf(url);
          return this.writer(url);
        }),
      moveTo: (folder, newName, done, failed) => {
        const target = (folder as PretendDirectory).url + readNewName(this.platform, newName);
        this.ask('file.moveTo', [url, target], done, failed, async () => {
          const content = this.contentOf(url);
          // iOS can't replace a file by moving another: the old one is deleted first, and may be lost if the power
          // fails.
          if (this.platform === 'ios' && target in this.files)
            await this.change(() => delete this.files[target]);
          await this.change(() => {
            delete this.files[url];
            this.files[target] = content;
          });
        });
      },
      remove: (done, failed) =>
        this.ask('file.remove', [url], done, failed, async () => {
          this.contentOf(url);
          await this.change(() => delete this.files[url]);
        }),
    };
  }

  private writer(url: string): FileWriter {
    let position = 0;
    const writer = { onwriteend: null, onerror: null, error: null } as {
      -readonly [K in 'onwriteend' | 'onerror' | 'error']: FileWriter[K];
    };
    const work = (name: string, value: unknown, perform: () => Promise<void>) =>
      this.ask(
        name,
        [url, value],
        () => writer.onwriteend?.(),
        (error) => {
          writer.error = error;
          writer.onerror?.();
          writer.onwriteend?.();
        },
        perform,
      );
    return Object.assign(writer, {
      seek(offset: number) {
        position = offset;
      },
      truncate: (length: number) =>
        work('file.truncate', length, () =>
          this.change(() => {
            this.files[url] = this.contentOf(url).slice(0, length);
          }),
        ),
      write: (content: Blob) =>
        work('file.write', content, async () => {
          const fault = this.nextWrite;
          this.nextWrite = null;
          if (fault === 'fails') throw NO_MODIFICATION_ALLOWED;
          if (fault === 'stops halfway') this.changesLeft = 1;
          const text = toText(new Uint8Array(await content.arrayBuffer()));
          const old = this.contentOf(url);
          const put = (part: string) => {
            this.files[url] = old.slice(0, position) + part + old.slice(position + part.length);
          };
          await this.change(() => put(text.slice(0, text.length / 2)));
          if (this.diskFull) throw QUOTA_EXCEEDED;
          await this.change(() => put(text));
        }),
    });
  }
}

/** Reads the name to which a file is moved. Android's plugin takes it for a part of an address. */
export function readNewName(platform: Platform, name: string): string {
  return platform === 'android' ? decodeURIComponent(name.replace(/#.*/, '')) : name;
}

function nameOf(url: string): string {
  return url.replace(/.*\//, '');
}

function toText(bytes: Uint8Array): string {
  return Array.from(bytes, (byte) => String.fromCharCode(byte)).join('');
}
