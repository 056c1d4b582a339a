import type { RestResponse } from '@/rest/ApiCallback';
import { getRootAddress } from '@/rest/rootAddress';
import { trimToEmpty } from '@/utils/MobileUtils';
import { safeFileName } from '@/utils/safeFileName';
import { RequestHeader } from '../RequestHeader';

/** Makes a file name from a label or an address, without extension: that depends on the response's type. */
export function toFileName(text: string): string {
  return text
    .replaceAll(getRootAddress() ?? '', '')
    .replace(/\/content\/images\//g, '')
    .replace(/\/api\/images\//g, '')
    .replace(/\s/g, '_')
    .replace(/_k=\w+/g, '')
    .replace(/\W/g, '');
}

/** The name that the server gives to a download, or the base name with the extension for the response's type. */
export function getDownloadFileName(baseName: string, answer: RestResponse): string {
  const disposition = trimToEmpty(answer.getHeader('Content-Disposition'));
  const given = readFullName(disposition) || readPlainName(disposition);
  if (given) return safeFileName(given);

  const type = trimToEmpty(answer.getHeader(RequestHeader.CONTENT_TYPE));
  const extension = type === 'application/octet-stream' ? '' : /\/([^;]*)/.exec(type)?.[1]?.trim();
  const isNamed = !extension || baseName.toLowerCase().endsWith(`.${extension.toLowerCase()}`);
  return safeFileName(isNamed ? baseName : `${baseName}.${extension}`);
}

/** The name with all its letters. Servers send it beside one for old browsers, in which only ASCII letters are left. */
function readFullName(disposition: string): string | null {
  const encoded = /.filename\*=UTF-8'[^']*'([^;\s]+)/i.exec(disposition)?.[1];
  try {
    return encoded ? decodeURIComponent(encoded) : null;
  } catch {
    return null;
  }
}

function readPlainName(disposition: string): string | undefined {
  const [, quoted, bare] = /.filename=(?:"((?:\\"|[^"])*)"|([^;]*))/i.exec(disposition) ?? [];
  return quoted?.replaceAll('\\"', '"') ?? bare?.trim();
}
