import { safeFileName } from '@/utils/safeFileName';
import type { DeviceCallback } from '../HostLibrary';
import { isAndroid } from '../platform';
import { state } from '../state';
import { answerWith, NOT_SUPPORTED } from './answerWith';
import {
  besideName,
  type DirectoryEntry,
  type FileEntry,
  findFile,
  getContent,
  getFile,
  getLocations,
  getPersistentRoot,
  moveFile,
  readWith,
  resolveAddress,
  writeOver,
} from './files';

/** On iOS, files that must not be part of a backup have a folder of their own. */
async function getDataFolder(backup: boolean): Promise<DirectoryEntry> {
  return isAndroid() || backup ? getPersistentRoot() : resolveAddress(getLocations().dataDirectory);
}

/**
 * Opens the file, or creates it. A write first completes a temporary file, and then moves it over the old one. If only
 * the temporary file exists, the application ended during the move, which is repeated here.
 */
async function openFile(folder: DirectoryEntry, name: string): Promise<FileEntry> {
  const file = await findFile(folder, name);
  if (file) return file;
  const beside = await findFile(folder, besideName(name));
  if (beside) await moveFile(beside, folder, name);
  return getFile(folder, name);
}

async function read(backup: boolean, name: string): Promise<string> {
  const file = await openFile(await getDataFolder(backup), name);
  const content = await getContent(file);
  // Not `readAsText`: the plugin would decode the file in slices, which may end in the middle of a character.
  const reader = await readWith((reader) => reader.readAsArrayBuffer(content));
  return new TextDecoder().decode(reader.result as ArrayBuffer);
}

async function write(backup: boolean, name: string, text: string): Promise<string> {
  const folder = await getDataFolder(backup);
  await openFile(folder, name);
  const beside = await getFile(folder, besideName(name));
  await writeOver(beside, folder, name, new Blob([text], { type: 'text/plain' }));
  return '';
}

export function requestFile(
  backup: boolean,
  fileName: string,
  success: (file: FileEntry) => void,
  error: (error: unknown) => void,
): void {
  const file = getDataFolder(backup).then((folder) => openFile(folder, safeFileName(fileName)));
  answerWith(file, { success, error });
}

export function readFile(
  backup: boolean,
  fileName: string,
  success: (text: string) => void,
  error: (error: unknown) => void,
): void {
  answerWith(read(backup, safeFileName(fileName)), { success, error });
}

export function writeFile(
  backup: boolean,
  fileName: string,
  content: string,
  success: (text: string) => void,
  error: (error: unknown) => void,
): void {
  answerWith(write(backup, safeFileName(fileName), content), { success, error });
}

export function loadFileData(backup: boolean, fileName: string, callback: DeviceCallback): void {
  if (state.isMobile) answerWith(read(backup, safeFileName(fileName)), callback);
  else callback.error(NOT_SUPPORTED);
}

export function setFileData(
  backup: boolean,
  fileName: string,
  content: string,
  callback: DeviceCallback,
): void {
  if (state.isMobile) answerWith(write(backup, safeFileName(fileName), content), callback);
  else callback.error(NOT_SUPPORTED);
}
