import type { Call, ResultPage } from '@/rest/ask';
import { DataList } from './DataList';
import type { RowResolver } from './RowResolver';

export interface QueryDataListOptions<Query, T> {
  readonly search: Call<Query, ResultPage<T>>;
  /** The object that the filters change. */
  readonly query: NoInfer<Query>;
  readonly createRow: RowResolver<T>;
  readonly onTap?: ((item: T) => void) | null;
}

/**
 * The results of a search operation. All pages are requested with the query as it was when the search began, even if
 * the user has changed the filters meanwhile.
 */
export class QueryDataList<Query extends object, T> extends DataList<T> {
  private asked: Query | null = null;

  constructor(private readonly options: QueryDataListOptions<Query, T>) {
    super();
    this.setRowResolver(options.createRow);
    if (options.onTap) this.setRowClickHandler(options.onTap);
  }

  override clear(): void {
    super.clear();
    this.asked = null;
  }

  protected override idOf(item: T): string | undefined {
    return (item as { readonly id?: string }).id;
  }

  protected override fetchPage(page: number, pageSize: number | null): Promise<ResultPage<T>> {
    this.asked ??= copyQuery(this.options.query);
    return this.options.search({ ...this.asked, page, pageSize: pageSize ?? undefined });
  }
}

/** Copies the query's arrays, too: they are the only properties that are changed in place. */
export function copyQuery<Query extends object>(query: Query): Query {
  const lists = Object.entries(query).flatMap(([name, value]) =>
    Array.isArray(value) ? [[name, [...value]]] : [],
  );
  return { ...query, ...Object.fromEntries(lists) };
}
