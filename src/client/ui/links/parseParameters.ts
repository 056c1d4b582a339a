/** What follows the "?", or what begins behind "pay/" and "pay/#/" in links of older servers. */
const QUERY = /(?:pay\/(?:#\/)?(?=[^?]*=)|\?)(.*)$/s;

/** The query of a link by its names, in their order. Of equal names the last value counts. */
export function parseParameters(link: string): Map<string, string> {
  const query = QUERY.exec(link)?.[1] ?? link;
  const parameters = new Map<string, string>();
  for (const part of query.split('&')) {
    const [, name = '', value = ''] = /^([^=]*)=?(.*)$/s.exec(part) ?? [];
    if (part !== '') parameters.set(decode(name), decode(value));
  }
  return parameters;
}

/** An escape that stands for nothing stays as it is. */
function decode(text: string): string {
  return text.replace(/\+/g, ' ').replace(/(?:%[0-9a-f]{2})+/gi, (escapes) => {
    try {
      return decodeURIComponent(escapes);
    } catch {
      return escapes;
    }
  });
}
