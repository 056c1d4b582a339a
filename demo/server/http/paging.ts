import { json, type Reply } from './Reply';

export interface Paging {
  readonly page?: number | null;
  readonly pageSize?: number | null;
}

const DEFAULT_SIZE = 40;

/** The rows of the requested page, and the headers that the application reads with them. */
export function cutPage<Row>(all: readonly Row[], paging: Paging) {
  const page = Math.max(0, paging.page ?? 0);
  const size = Math.max(1, paging.pageSize ?? DEFAULT_SIZE);
  const headers = {
    'X-Current-Page': String(page),
    'X-Page-Size': String(size),
    'X-Has-Next-Page': String((page + 1) * size < all.length),
    'X-Total-Count': String(all.length),
  };
  return { rows: all.slice(page * size, (page + 1) * size), headers };
}

/** Responds with the requested page of a list. Only the rows of that page are passed to `view`. */
export function paged<Row, View>(
  all: readonly Row[],
  paging: Paging,
  view: (row: Row) => View,
): Reply<View[]> {
  const { rows, headers } = cutPage(all, paging);
  return json(
    rows.map((row) => view(row)),
    200,
    headers,
  );
}
