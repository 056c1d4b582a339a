/** The query of a link: what follows "?" or, in links of older servers, "pay/" or "pay/#/". */
const QUERY = /(?:pay\/(?:#\/)?(?=[^?]*=)|\?)(.*)$/s;

/** The parameters of a link by their names, in their order. If a name occurs twice, the last value counts. */
export function parseParameters(link: string): Map<string, string> {
  const query = QUERY.exec(link)?.[1] ?? link;
  const parameters = new Map<string, string>();
  for (const part of query.split('&')) {
    const [, name = '', value = ''] = /^([^=]*)=?(.*)$/s.exec(part) ?? [];
    if (part !== '') parameters.set(decode(name), decode(value));
  }
  return parameters;
}

/** Invalid escapes stay as they are. */
function decode(text: string): string {
  return text.replace(/\+/g, ' ').replace(/(?:%[0-9a-f]{2})+/gi, (escapes) => {
    try {
      return decodeURIComponent(escapes);
    } catch {
      return escapes;
    }
  });
}
