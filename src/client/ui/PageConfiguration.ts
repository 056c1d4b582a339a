/**
 * What happens when a page is opened. A page without a configuration becomes the current one and shows its widget.
 * Pages that only open another page have a configuration.
 */
export interface PageConfiguration {
  /** The page becomes the current one, and gets an entry in the history. */
  readonly becomesCurrent: boolean;
  readonly showsWidget: boolean;
}

/** For a page that opens another page without being shown, but gets an entry in the history. */
export const LEADS_ON: PageConfiguration = { becomesCurrent: true, showsWidget: false };
