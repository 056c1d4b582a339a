/**
 * What happens when a page is opened. A page without a configuration becomes the current one and shows its widget. A
 * page that only opens another one doesn't show its widget, and may not become the current one either.
 */
export interface PageConfiguration {
  /** The page becomes the current one, and gets an entry in the history. */
  readonly becomesCurrent: boolean;
  readonly showsWidget: boolean;
}

/** The page gets its entry in the history, and opens another one without being shown. */
export const LEADS_ON: PageConfiguration = { becomesCurrent: true, showsWidget: false };
