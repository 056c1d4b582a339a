import { PageNotAvailableException } from './model/errors/exceptions';

type Value = string | number | boolean;

export type PathParameters = ReadonlyMap<string, Value>;

/** A map, because an object would move names that look like numbers to the front. */
export type QueryParameters = ReadonlyMap<string, Value | readonly Value[] | null | undefined>;

/** Fills the path's parameters ("/files/{id}/content") and appends the query. */
export function buildPath(
  template: string,
  pathParameters: PathParameters = new Map(),
  queryParameters: QueryParameters = new Map(),
): string {
  const path = template.replace(/{(\w+)}/g, (placeholder, name: string) =>
    pathParameters.has(name) ? encodeSegment(String(pathParameters.get(name))) : placeholder,
  );
  const query = [...queryParameters]
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => `${encode(name)}=${encode(String(value))}`)
    .join('&');
  const start = path.startsWith('/') ? path : `/${path}`;
  return query ? `${start}${start.includes('?') ? '&' : '?'}${query}` : start;
}

/** Encodes a part of the path, and refuses "." and "..", which would lead the request to another path. */
function encodeSegment(value: string): string {
  if (value === '.' || value === '..')
    throw new PageNotAvailableException(`"${value}" can't be a part of a path`);
  return encode(value);
}

/** Encodes a text. Half a character, which is left when a text is cut at its maximum length, is replaced. */
function encode(value: string): string {
  return encodeURIComponent(value.replace(/\p{Surrogate}/gu, '\uFFFD'));
}
