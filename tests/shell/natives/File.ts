/*
 * Keeps a phone's files in memory and answers the file plugin's calls on them, with one folder
 * layout for Android and one for iOS. Contents sit in a map and folders in a set, both keyed by
 * absolute path without a trailing slash. An address first goes through `locate`, which splits it
 * into file system and path, and then through `pathOf`, which joins these into the key. Failures
 * are thrown as numeric codes, and `entry` builds the descriptions of files and folders that
 * scripts receive.
 */
import { type Platform, readNewName } from '../../../demo/phone/PretendFileSystem';

const NOT_FOUND = 1;
const ENCODING = 5;
const TYPE_MISMATCH = 11;
const PATH_EXISTS = 12;

const ANDROID_APP = '/data/user/0/org.tesmar.mobile';
const ANDROID_CARD = '/storage/emulated/0';
const ANDROID_CARD_APP = `${ANDROID_CARD}/Android/data/org.tesmar.mobile`;
const IOS_APP = '/var/mobile/Containers/Data/Application/5E0F3A7C';

/** The file systems, in the same order as in the plugin: scripts request the first two by their index. */
const SYSTEMS: Record<Platform, Record<string, string>> = {
  android: {
    temporary: `${ANDROID_APP}/cache`,
    persistent: `${ANDROID_APP}/files/files`,
    files: `${ANDROID_APP}/files`,
    'files-external': `${ANDROID_CARD_APP}/files`,
    documents: `${ANDROID_APP}/files/Documents`,
    sdcard: ANDROID_CARD,
    'cache-external': `${ANDROID_CARD_APP}/cache`,
    root: '',
  },
  ios: {
    temporary: `${IOS_APP}/tmp`,
    persistent: `${IOS_APP}/Documents`,
    library: `${IOS_APP}/Library`,
    'library-nosync': `${IOS_APP}/Library/NoCloud`,
    root: '',
  },
};

/**
 * The values have no trailing slash, because the constructor registers them as folder keys;
 * `requestAllPaths` adds the slash.
 */
const PATHS: Record<Platform, Record<string, string>> = {
  android: {
    applicationStorageDirectory: ANDROID_APP,
    dataDirectory: `${ANDROID_APP}/files`,
    cacheDirectory: `${ANDROID_APP}/cache`,
    externalApplicationStorageDirectory: ANDROID_CARD_APP,
    externalDataDirectory: `${ANDROID_CARD_APP}/files`,
    externalCacheDirectory: `${ANDROID_CARD_APP}/cache`,
    externalRootDirectory: ANDROID_CARD,
  },
  ios: {
    applicationStorageDirectory: IOS_APP,
    dataDirectory: `${IOS_APP}/Library/NoCloud`,
    documentsDirectory: `${IOS_APP}/Documents`,
    tempDirectory: `${IOS_APP}/tmp`,
  },
};

interface Place {
  readonly system: string;
  /** The path below the root of the file system, with a leading slash. */
  readonly path: string;
}

/** Pretends the native side of cordova-plugin-file. */
export class File {
  /** The contents of all files, by their paths. */
  readonly files = new Map<string, Uint8Array>();
  /**
   * Storing a file doesn't add its parent folders here.
   */
  private readonly folders: Set<string>;

  constructor(private readonly platform: Platform) {
    // The empty root of the `root` system is included, so its path `/`, which `pathOf` turns into
    // an empty key, counts as a folder.
    this.folders = new Set([...Object.values(SYSTEMS[platform]), ...Object.values(PATHS[platform])]);
  }

  /** Stores a temporary file, and returns its address, as other plugins do. */
  putTemporary(name: string, content: Uint8Array): string {
    const path = `${SYSTEMS[this.platform].temporary}/${name}`;
    this.files.set(path, content);
    return `file://${path}`;
  }

  /** What the file of that name holds, as text; null when there is none. */
  read(name: string): string | null {
    // The slash lets `a.txt` match `/x/a.txt` but not `/x/ba.txt`. Among several matches, the path
    // that was added to the map first wins.
    const found = [...this.files].find(([path]) => path.endsWith(`/${name}`));
    return found ? new TextDecoder().decode(found[1]) : null;
  }

  requestAllPaths(): object {
    const urls = Object.entries(PATHS[this.platform]).map(([name, path]) => [name, `file://${path}/`]);
    return Object.fromEntries(urls);
  }

  requestAllFileSystems(): object[] {
    return Object.keys(SYSTEMS[this.platform]).map((system) => this.entry({ system, path: '/' }, true));
  }

  requestFileSystem(type: number): object {
    // Depends on the key order of `SYSTEMS`: 0 gives `temporary`, 1 gives `persistent`, and an
    // index past the end ends in `NOT_FOUND`.
    const name = Object.keys(SYSTEMS[this.platform])[type];
    if (!name) throw NOT_FOUND;
    return { name, root: this.entry({ system: name, path: '/' }, true) };
  }

  resolveLocalFileSystemURI(url: string): object {
    const place = this.locate(url);
    return this.entry(place, this.isFolder(this.pathOf(place)));
  }

  getFile(folder: string, name: string, options?: { create?: boolean; exclusive?: boolean }): object {
    return this.request(folder, name, options ?? {}, false);
  }

  getDirectory(folder: string, name: string, options?: { create?: boolean; exclusive?: boolean }): object {
    return this.request(folder, name, options ?? {}, true);
  }

  getFileMetadata(url: string): object {
    const place = this.locate(url);
    const path = this.pathOf(place);
    // Folders are tested first, because `contentOf` throws for a path that holds no file.
    const size = this.isFolder(path) ? 0 : this.contentOf(path).length;
    return {
      name: nameOf(path),
      fullPath: place.path,
      size,
      type: 'text/plain',
      lastModifiedDate: Date.now(),
    };
  }

  readAsText(url: string, _encoding: string, start: number, end: number): string {
    // This stays outside the `try`, so that a missing file is reported as `NOT_FOUND` and not as
    // `ENCODING`.
    const bytes = this.contentOf(this.pathOf(this.locate(url))).subarray(start, end);
    try {
      // Invalid UTF-8 throws on iOS, even when only the range cuts a character in two; on Android
      // it becomes U+FFFD. `ignoreBOM: true` keeps a leading byte order mark in the text.
      return new TextDecoder('utf-8', { fatal: this.platform === 'ios', ignoreBOM: true }).decode(bytes);
    } catch {
      throw ENCODING;
    }
  }

  /**
   * Returns a view of the stored bytes, not a copy, so changing the result would change the file.
   */
  readAsArrayBuffer(url: string, start: number, end: number): Uint8Array {
    return this.contentOf(this.pathOf(this.locate(url))).subarray(start, end);
  }

  /**
   * Needs an existing file, and returns the number of bytes written, not the new length. With 10
   * bytes stored, 3 bytes written at position 4 leave 4 + 3 = 7 bytes, and the result is 3.
   */
  write(url: string, data: string | { data: string }, position: number, isBinary: boolean): number {
    const path = this.pathOf(this.locate(url));
    const text = typeof data === 'string' ? data : data.data;
    const bytes = Buffer.from(text, isBinary ? 'base64' : 'utf8');
    // The plugin cuts off what the file held after the position.
    const kept = this.contentOf(path).subarray(0, position);
    this.files.set(path, Buffer.concat([kept, bytes]));
    return bytes.length;
  }

  truncate(url: string, size: number): number {
    const path = this.pathOf(this.locate(url));
    // A size beyond the end doesn't pad the file: 10 bytes truncated to 20 stay 10, and 10 is
    // returned.
    const kept = this.contentOf(path).subarray(0, size);
    this.files.set(path, kept);
    return kept.length;
  }

  moveTo(url: string, folder: string, name: string): object {
    const from = this.pathOf(this.locate(url));
    const parent = this.locate(folder);
    if (!this.isFolder(this.pathOf(parent))) throw NOT_FOUND;
    const target = { ...parent, path: join(parent.path, readNewName(this.platform, name)) };
    // `contentOf` runs before the map changes, so a missing source throws `NOT_FOUND` and leaves
    // the target untouched. A file already stored at the target is replaced.
    this.files.set(this.pathOf(target), this.contentOf(from));
    this.files.delete(from);
    return this.entry(target, false);
  }

  remove(url: string): void {
    const path = this.pathOf(this.locate(url));
    // Called only for its check, since `Map.delete` accepts a missing key silently.
    this.contentOf(path);
    this.files.delete(path);
  }

  private request(
    folder: string,
    name: string,
    { create, exclusive }: { create?: boolean; exclusive?: boolean },
    isFolder: boolean,
  ): object {
    if (name.includes(':')) throw ENCODING;
    const parent = this.locate(folder);
    const place = { ...parent, path: join(parent.path, name) };
    const path = this.pathOf(place);
    const exists = this.files.has(path) || this.isFolder(path);
    // Without `create`, a missing entry or one of the wrong kind is an error. With `create`, an
    // existing entry is an error only if `exclusive` is set too.
    if (!exists && !create) throw NOT_FOUND;
    if (exists && create && exclusive) throw PATH_EXISTS;
    if (exists && !create && this.isFolder(path) !== isFolder) throw TYPE_MISMATCH;
    if (!exists && isFolder) this.folders.add(path);
    else if (!exists) this.files.set(path, new Uint8Array());
    return this.entry(place, isFolder);
  }

  /**
   * Finds the file system and the path of an address. The plugin's own addresses name the file system. An address with
   * "file:" belongs to the innermost file system that contains its path.
   */
  private locate(url: string): Place {
    // On Android, an address ending in `/__cdvfile_files__/a%20b.txt` gives the system `files` and
    // the path `/a b.txt`.
    const pattern =
      this.platform === 'android' ? /\/__cdvfile_(.+?)__(\/.*)/ : /^cdvfile:\/\/localhost\/(.+?)(\/.*)/;
    const [, system, path] = pattern.exec(url) ?? [];
    if (system && path) return { system, path: decodeURIComponent(path) };
    if (!url.startsWith('file://')) throw ENCODING;
    const wanted = decodeURIComponent(url.slice('file://'.length)).replace(/\/$/, '');
    const [nearest = ['root', '']] = Object.entries(SYSTEMS[this.platform])
      .filter(([, root]) => `${wanted}/`.startsWith(`${root}/`))
      .sort(([, one], [, other]) => other.length - one.length);
    const place = { system: nearest[0], path: wanted.slice(nearest[1].length) || '/' };
    if (!this.files.has(wanted) && !this.isFolder(wanted)) throw NOT_FOUND;
    return place;
  }

  /**
   * Dropping the trailing slash makes a system's path `/` yield the same key as its root in
   * `folders`.
   */
  private pathOf({ system, path }: Place): string {
    return `${SYSTEMS[this.platform][system]}${path}`.replace(/\/$/, '');
  }

  private isFolder(path: string): boolean {
    return this.folders.has(path);
  }

  private contentOf(path: string): Uint8Array {
    const content = this.files.get(path);
    // An empty file passes, because an empty `Uint8Array` is truthy; only a path without a file
    // throws.
    if (!content) throw NOT_FOUND;
    return content;
  }

  private entry(place: Place, isDirectory: boolean): object {
    // The root's path already ends with a slash and must not get a second one.
    const end = isDirectory && !place.path.endsWith('/') ? '/' : '';
    return {
      isFile: !isDirectory,
      isDirectory,
      name: nameOf(place.path),
      fullPath: place.path + end,
      filesystemName: place.system,
      nativeURL: `file://${encodeURI(this.pathOf(place))}${isDirectory ? '/' : ''}`,
    };
  }
}

/**
 * Gives `b` for `/a/b/`, and an empty name for `/`.
 */
function nameOf(path: string): string {
  return path.replace(/\/$/, '').replace(/.*\//, '');
}

/**
 * Strips one slash at the seam and one at the end: `/` and `a.txt` give `/a.txt`, and `/docs` and
 * `/a/` give `/docs/a`.
 */
function join(folder: string, name: string): string {
  return `${folder.replace(/\/$/, '')}/${name.replace(/^\/|\/$/g, '')}`;
}
