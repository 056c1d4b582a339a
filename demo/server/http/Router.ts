import { isOlderThan } from '@/rest/isOlderThan';

/** The version of a server, like "4.13" or "4.12.1". */
export type Version = `4.${number}` | `4.${number}.${number}`;

/** The versions of the server that have a route. */
export interface Versions {
  readonly since?: Version;
  readonly before?: Version;
}

interface Route<Target> extends Versions {
  /** The method, followed by the parts of the path. */
  readonly segments: readonly string[];
  /** A digit for each segment: 0 for a literal one, 1 for a name in braces. */
  readonly rank: string;
  readonly target: Target;
}

export function isBefore(version: string, limit: Version): boolean {
  const [, minor = 0, patch = 0] = limit.split('.').map(Number);
  return isOlderThan(minor, patch, version);
}

const isName = (segment: string) => segment.startsWith('{');
const shapeOf = (segments: readonly string[]) => segments.map((one) => (isName(one) ? '{}' : one)).join('/');
const beginsBeforeEnd = ({ since }: Versions, { before }: Versions) =>
  !since || !before || isBefore(since, before);

/** Finds the target of a request by templates like "GET /files/{id}/content". */
export class Router<Target> {
  private readonly routes: Route<Target>[] = [];

  add(template: string, versions: Versions, target: Target): void {
    const segments = template.split(/ ?\//);
    const rank = segments.map((segment) => Number(isName(segment))).join('');
    const isDoubled = this.routes.some(
      (other) =>
        other.rank === rank &&
        shapeOf(other.segments) === shapeOf(segments) &&
        beginsBeforeEnd(other, versions) &&
        beginsBeforeEnd(versions, other),
    );
    if (isDoubled) throw new Error(`Two routes for ${template}`);
    this.routes.push({ ...versions, segments, rank, target });
  }

  /** If several routes match, a literal segment wins over a name in braces, compared from left to right. */
  find(
    method: string,
    path: string,
    version: string,
  ): { target: Target; names: Record<string, string> } | null {
    const given = `${method}${path}`.split('/');
    const [route] = this.routes
      .filter(({ segments }) => matches(segments, given))
      .filter(
        ({ since, before }) => !(since && isBefore(version, since)) && (!before || isBefore(version, before)),
      )
      .sort((a, b) => a.rank.localeCompare(b.rank));
    if (!route) return null;
    const names = route.segments.flatMap((segment, index) =>
      isName(segment) ? [[segment.slice(1, -1), decodeURIComponent(given[index] ?? '')]] : [],
    );
    return { target: route.target, names: Object.fromEntries(names) };
  }
}

function matches(segments: readonly string[], given: readonly string[]): boolean {
  return (
    segments.length === given.length &&
    segments.every((segment, index) => (isName(segment) ? given[index] !== '' : segment === given[index]))
  );
}
