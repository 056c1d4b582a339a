import { readFile } from 'node:fs/promises';
import { extname, join, posix } from 'node:path';
import { Reply } from './Reply';

const TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html;charset=UTF-8',
  '.js': 'text/javascript;charset=UTF-8',
  '.css': 'text/css;charset=UTF-8',
  '.less': 'text/plain;charset=UTF-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.ttf': 'font/ttf',
};

export interface Folders {
  /** The built package. */
  readonly www: string;
  /** What isn't part of the package: the pretend phone, and the stand-in for the maps service. */
  readonly demo: string;
}

/** What isn't asked for under a new address by each build. Browsers may keep all other files for ever. */
const FIXED = /^\/(img|demo)\/|\.html$|^\/js\/(properties|print-settings|customizations)\.js$/;

/**
 * Serves a file of the package or, below "/demo/", of the demonstration. `options` are added to "properties.js", the
 * file in which each installation sets its build options.
 */
export async function serveFile(url: URL, folders: Folders, options: object): Promise<Reply> {
  const path = posix.normalize(decodeURIComponent(url.pathname).replaceAll('\\', '/'));
  const isPage = path === '/' || path === '/index.html';
  const type = TYPES[isPage ? '.html' : extname(path)] ?? 'application/octet-stream';
  const caching = isPage || FIXED.test(path) ? 'no-cache' : 'max-age=31536000, immutable';
  const reply = (body: string | Buffer) =>
    new Reply(200, { 'Content-Type': type, 'Cache-Control': caching }, body);

  // On a real phone, this script connects the plugins. Here it is empty, and the pretend phone connects its own.
  if (path === '/cordova.js') return reply('');
  const [folder, name] = path.startsWith('/demo/') ? [folders.demo, path.slice(5)] : [folders.www, path];
  const content = await readFile(join(folder, isPage ? 'index.html' : name)).catch(() => null);
  if (!content) return new Reply(404);
  if (path === '/js/properties.js') {
    return reply(`${content}\nObject.assign(options, ${JSON.stringify(options)});\n`);
  }
  return isPage && url.searchParams.get('phone')
    ? reply(content.toString().replace('<head>', `<head><script src="/demo/phone.js"></script>`))
    : reply(content);
}
