import { HandOver } from '@/client/model/HandOver';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { AdKind } from '@/rest/model/enums';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';
import type { AdDataForSearch, AdQuery } from '@/rest/model/marketplace/AdSearch';

/** The state of one search, which the category browser, the list, the map and their filters share. */
export class AdSearch {
  readonly query: AdQuery;
  /** The categories that were opened, from the top down. Only the last one can be without subcategories. */
  categoryPath: readonly AdCategory[] = [];

  constructor(
    readonly dataForSearch: AdDataForSearch,
    seller: string | null,
    kind: AdKind | null,
  ) {
    this.query = { ...dataForSearch.query, user: seller, kind };
  }

  get currentCategory(): AdCategory | undefined {
    return this.categoryPath[this.categoryPath.length - 1];
  }

  /** How many levels deep the category browser is. A category without subcategories doesn't count. */
  get currentLevel(): number {
    return this.categoryPath.filter(({ children }) => children?.length).length;
  }

  backToLevel(level: number): void {
    this.categoryPath = this.categoryPath.slice(0, level);
  }

  writeCategory(): void {
    this.query.category = EntityHelper.getIdentifier(this.currentCategory);
  }
}

/** Passes the search on to the list and the map. */
export const adSearch = new HandOver<AdSearch>();
