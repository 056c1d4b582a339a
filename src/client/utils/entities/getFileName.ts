import { Configuration } from '@/client/utils/store/Configuration';
import type { Entity } from '@/rest/model/common/Entity';
import { firstPresent } from '@/utils/MobileUtils';

/** The file name, without an extension, under which a document or an operation's result is saved. */
export function getFileName({ label, name, internalName, id }: Entity & { readonly label?: string }): string {
  // Some servers send ids as numbers.
  const names = [firstPresent(label, name), internalName, id].map((text) => toPlainName(String(text ?? '')));
  return names.find((plain) => /[A-Za-z\d]/.test(plain)) ?? 'document';
}

function toPlainName(text: string): string {
  return [Configuration.getRootUrl() ?? '', '/content/images/', '/api/images/']
    .reduce((rest, address) => rest.split(address).join(''), text.trim())
    .replace(/\s/g, '_')
    .replace(/_k=\w+/g, '')
    .replace(/\W/g, '');
}
