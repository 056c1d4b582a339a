/**
 * What happens when a page is opened. Pages without a configuration become current and show their widget; redirects
 * don't do both.
 */
export interface PageConfiguration {
  /** The page becomes the current one, and gets an entry in the history. */
  readonly becomesCurrent: boolean;
  readonly showsWidget: boolean;
}
