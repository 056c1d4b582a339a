import type { Content } from '@/client/widgets/core/AbstractWidget';

/** What `createWidget` returns for a page that opens another page in place of being shown. */
export interface PageConfiguration {
  /**
   * True puts the page into the history: if the next page fails to load, the user stays on this one. Otherwise the former
   * page remains the current one until the next page opens.
   */
  readonly becomesCurrent?: boolean;
  /** Opens the next page, at once or after a request. */
  readonly leadOn: () => void;
  /** What the user sees if the page is shown after all. */
  readonly widget?: Content;
}

/** What a page shows, or where it leads when there is nothing to show. */
export type PageContent = Content | PageConfiguration;
