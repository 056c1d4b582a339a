/** The query of a link: what follows "?" or, in links of older servers, "pay/" or "pay/#/". */
const QUERY = /(?:pay\/(?:#\/)?(?=[^?]*=)|\?)(.*)$/s;

/** The parameters of a link by their names, in their order. If a name occurs twice, the last value counts. */
export function parseParameters(link: string): Map<string, string> {
  return new Map(listParameters(link));
}

/** The names and values in a link. A name can occur twice. */
export function listParameters(link: string): (readonly [name: string, value: string])[] {
  const query = QUERY.exec(link)?.[1] ?? link;
  return query.split('&').flatMap((part) => {
    const [, name = '', value = ''] = /^([^=]*)=?(.*)$/s.exec(part) ?? [];
    return part === '' ? [] : [[decode(name), decode(value)] as const];
  });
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
