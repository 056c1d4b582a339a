/** The parameters of a link by their names, in their order. If a name occurs twice, the last value counts. */
export function parseParameters(link: string): Map<string, string> {
  return new Map(listParameters(link));
}

/** The names and values in a link. A name can occur twice. */
export function listParameters(link: string): (readonly [name: string, value: string])[] {
  return findQuery(link)
    .split('&')
    .flatMap((part) => {
      const [, name = '', value = ''] = /^([^=]*)=?(.*)$/s.exec(part) ?? [];
      return part === '' ? [] : [[decode(name), decode(value)] as const];
    });
}

/** What follows "?" or, in links of older servers, "pay/" or "pay/#/". Without any of them, the whole link. */
function findQuery(link: string): string {
  const [path = ''] = link.split('?', 1);
  const pay = /pay\/(?:#\/)?/.exec(path);
  const start = pay ? pay.index + pay[0].length : 0;
  return link.slice(pay && path.includes('=', start) ? start : link.indexOf('?') + 1);
}

/** Invalid escapes stay as they are. */
export function decode(text: string): string {
  return text.replace(/\+/g, ' ').replace(/(?:%[0-9a-f]{2})+/gi, (escapes) => {
    try {
      return decodeURIComponent(escapes);
    } catch {
      return escapes;
    }
  });
}
