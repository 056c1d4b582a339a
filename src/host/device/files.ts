import { joinFileName } from '@/utils/safeFileName';
import { isAndroid } from '../platform';

/** The addresses of the phone's folders for files, as the file plugin reports them. */
export interface StorageLocations {
  readonly dataDirectory: string;
  readonly documentsDirectory: string;
  readonly externalRootDirectory: string;
  readonly externalDataDirectory: string;
}

type Done<T> = (value: T) => void;
type Failed = (error: unknown) => void;
interface CreateFlags {
  readonly create: boolean;
  readonly exclusive: boolean;
}

export interface FileEntry {
  readonly name: string;
  file(done: Done<File>, failed: Failed): void;
  createWriter(done: Done<FileWriter>, failed: Failed): void;
  moveTo(folder: DirectoryEntry, name: string, done: Done<unknown>, failed: Failed): void;
  remove(done: Done<void>, failed: Failed): void;
}

export interface DirectoryEntry {
  getFile(name: string, flags: CreateFlags, done: Done<FileEntry>, failed: Failed): void;
  getDirectory(name: string, flags: CreateFlags, done: Done<DirectoryEntry>, failed: Failed): void;
}

export interface FileWriter {
  /** Called after an error, too. */
  onwriteend: (() => void) | null;
  onerror: (() => void) | null;
  readonly error: unknown;
  truncate(length: number): void;
  seek(position: number): void;
  write(content: Blob): void;
}

export interface FilePlugin {
  readonly cordova: { readonly file: StorageLocations };
  requestFileSystem(
    type: number,
    size: number,
    done: Done<{ readonly root: DirectoryEntry }>,
    failed: Failed,
  ): void;
  resolveLocalFileSystemURL(url: string, done: Done<DirectoryEntry & FileEntry>, failed: Failed): void;
}

const PERSISTENT = 1;
const NOT_FOUND = 1;
const CREATE = { create: true, exclusive: false };

const plugin = globalThis as unknown as FilePlugin;

function answer<T>(ask: (done: Done<T>, failed: Failed) => void): Promise<T> {
  return new Promise(ask);
}

export function getLocations(): StorageLocations {
  return plugin.cordova.file;
}

export async function getPersistentRoot(): Promise<DirectoryEntry> {
  const system = await answer<{ readonly root: DirectoryEntry }>((done, failed) =>
    plugin.requestFileSystem(PERSISTENT, 0, done, failed),
  );
  return system.root;
}

export function resolveAddress(url: string): Promise<DirectoryEntry & FileEntry> {
  return answer((done, failed) => plugin.resolveLocalFileSystemURL(url, done, failed));
}

/** Opens the file, or creates it. */
export function getFile(folder: DirectoryEntry, name: string): Promise<FileEntry> {
  return answer((done, failed) => folder.getFile(name, CREATE, done, failed));
}

export function getDirectory(folder: DirectoryEntry, name: string): Promise<DirectoryEntry> {
  return answer((done, failed) => folder.getDirectory(name, CREATE, done, failed));
}

export async function findFile(folder: DirectoryEntry, name: string): Promise<FileEntry | null> {
  try {
    return await answer((done, failed) =>
      folder.getFile(name, { create: false, exclusive: false }, done, failed),
    );
  } catch (error) {
    if ((error as { readonly code?: number } | null)?.code === NOT_FOUND) return null;
    throw error;
  }
}

export function moveFile(file: FileEntry, folder: DirectoryEntry, name: string): Promise<unknown> {
  // On Android, the plugin takes the name for a part of an address, and would end it at a "#".
  const newName = isAndroid() ? encodeURIComponent(name) : name;
  return answer((done, failed) => file.moveTo(folder, newName, done, failed));
}

export function removeFile(file: FileEntry): Promise<void> {
  return answer((done, failed) => file.remove(done, failed));
}

export function getContent(file: FileEntry): Promise<File> {
  return answer((done, failed) => file.file(done, failed));
}

/**
 * Uses `onload` and `onerror`, because the file plugin replaces the web view's `FileReader` by one without
 * `addEventListener`.
 */
export function readWith(read: (reader: FileReader) => void): Promise<FileReader> {
  return new Promise((done, failed) => {
    const reader = new FileReader();
    reader.onload = () => done(reader);
    reader.onerror = () => failed(reader.error);
    read(reader);
  });
}

/** The name of the temporary file that holds the new content of a file until it is complete. */
export function besideName(name: string): string {
  return joinFileName(name, '.part');
}

/**
 * Writes the new content into a temporary file, and moves that over the old file. Whenever this is interrupted, either
 * the old or the new content is complete: in the file itself or, on phones that remove the old file before they move
 * the new one, in the temporary file.
 */
export async function writeOver(
  beside: FileEntry,
  folder: DirectoryEntry,
  name: string,
  content: Blob,
): Promise<void> {
  try {
    const writer = await answer<FileWriter>((done, failed) => beside.createWriter(done, failed));
    await writerStep(writer, () => writer.truncate(0));
    writer.seek(0);
    await writerStep(writer, () => writer.write(content));
  } catch (error) {
    // Remove the temporary file to free space on a full phone. If that fails, too, the error of the write still counts.
    await removeFile(beside).catch(() => {});
    throw error;
  }
  await moveFile(beside, folder, name);
}

function writerStep(writer: FileWriter, start: () => void): Promise<void> {
  return new Promise((done, failed) => {
    writer.onerror = () => failed(writer.error);
    writer.onwriteend = () => done();
    start();
  });
}
