import { fromBase64 } from '@/utils/bytes';
import { joinFileName, safeFileName } from '@/utils/safeFileName';
import type { DeviceCallback } from '../HostLibrary';
import { log } from '../logging';
import { getAndroidVersion } from '../platform';
import { state } from '../state';
import { answerWith } from './answerWith';
import {
  besideName,
  type DirectoryEntry,
  findFile,
  getDirectory,
  getFile,
  getLocations,
  readWith,
  resolveAddress,
  writeOver,
} from './files';

/** How long the address of a downloaded content stays valid, in ms: every web view has fetched it by then. */
const ADDRESS_LIFETIME = 60_000;

/** The address of the phone's storage; empty in a browser. */
export function getStorageLocation(): string {
  switch (state.device?.platform) {
    case 'Android':
      return getLocations().externalRootDirectory;
    case 'iOS':
      return getLocations().documentsDirectory;
    default:
      return '';
  }
}

/**
 * The folder that contains the "Download" folder. Android 10 lets an application write only into its own folders, of
 * which file managers show only the media folder.
 */
export function getDownloadLocation(): string {
  if (Math.trunc(getAndroidVersion()) !== 10) return getStorageLocation();
  return getLocations().externalDataDirectory.replace('/data', '/media').replace('/files', '');
}

async function getDownloadsFolder(): Promise<DirectoryEntry> {
  return getDirectory(await resolveAddress(getDownloadLocation()), 'Download');
}

export function ensureDownloadsFolder(
  success: (folder: unknown) => void,
  error: (error: unknown) => void,
): void {
  if (state.isMobile) answerWith<unknown>(getDownloadsFolder(), { success, error });
  else success('');
}

/** As browsers do, numbers a name that another file has already: "results (1).csv". */
async function findFreeName(folder: DirectoryEntry, name: string): Promise<string> {
  const [, title = '', ending = ''] = /^(.+?)(\.[^.]{0,30})?$/.exec(name) ?? [];
  let free = name;
  for (let count = 1; await findFile(folder, free); count++)
    free = joinFileName(title, ` (${count})${ending}`);
  return free;
}

export async function saveDownload(content: Blob, fileName: string, writeError?: string): Promise<null> {
  const folder = await getDownloadsFolder();
  const name = await findFreeName(folder, safeFileName(fileName));
  const beside = await getFile(folder, besideName(name));
  await writeOver(beside, folder, name, content).catch((error) => {
    throw writeError ?? error;
  });
  return null;
}

/** Saves a file in the phone's download folder. Folders in its name are ignored. */
export function download(content: Blob, fileName: string, callback: DeviceCallback<null>): void {
  if (state.isMobile) {
    answerWith(saveDownload(content, fileName), callback);
  } else {
    html5FileDownload(content, fileName);
    callback.success(null);
  }
}

export function html5FileDownload(
  data: BlobPart,
  fileName: string,
  mediaType = 'application/octet-stream',
): void {
  const content = data instanceof Blob ? data : new Blob([data], { type: mediaType });
  const address = URL.createObjectURL(content);
  const link = document.createElement('a');
  link.href = address;
  link.hidden = true;
  if ('download' in link) link.download = safeFileName(fileName);
  else (link as HTMLAnchorElement).target = '_blank';
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(address), ADDRESS_LIFETIME);
}

/** For developers: downloads what would have been sent to the printer. */
export function downloadPrinterData(data: Uint8Array<ArrayBuffer>): void {
  download(new Blob([data]), 'print.bin', {
    success: () => log('Printer binary data downloaded successfully.'),
    error: (error) => log(`Printer binary data not downloaded: ${error}`),
  });
}

export function b64toBlob(base64: string, mediaType = ''): Blob {
  return new Blob([fromBase64(base64)], { type: mediaType });
}

/** Passes the content to the callback as a `data:` URL. */
export function blobToB64(content: Blob, callback: DeviceCallback): void {
  const reading = readWith((reader) => reader.readAsDataURL(content)).then(
    (reader) => reader.result as string,
  );
  answerWith(reading, {
    success: (address) => callback.success(address),
    error(error) {
      log('error converting blob to base64');
      callback.error(error);
    },
  });
}
